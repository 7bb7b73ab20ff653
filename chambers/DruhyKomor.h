#pragma once

// Enters every kind of chamber into the factory. The program calls it at its start.
void RegistrujDruhyKomor();
