#pragma once

// Lets the desktop open project files with this program, for this user.
void ZaregistrujPriponuAkce();
