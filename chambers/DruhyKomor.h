#pragma once

// Enters every kind of chamber into the factory, and registers the radial fans. The program calls it at its
// start.
void RegistrujDruhyKomor();
