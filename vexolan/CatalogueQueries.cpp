/*
 * Answers catalogue queries by filling memory that the caller supplies. Text grows through a
 * moving end pointer and gets its NUL last, while plate data goes into slots of an array of
 * doubles. No length is passed, so the caller must provide enough room.
 */
#include "Products.h"
#include "Vexolan.h"

#include <algorithm>
#include <cstring>

#define MAKER "DORVATEK"

// Writes the text without its NUL and returns the place behind it.
static char *Write(char *Place, const char *Text)
{
    return std::copy_n(Text, std::strlen(Text), Place);
}

char *GET_PRODUCTS(char *Buffer)
{
    if (!Buffer)
        return nullptr;
    char *Place = Write(Buffer, MAKER "\r\n");
    for (const vexolan::Product &Model : vexolan::Products()) {
        Place = Write(Place, Model.Name);
        Place = Write(Place, ", " MAKER ", Counterflow heat exchanger\r\n");
    }
    *Place = 0;
    return Buffer;
}

void GET_STANDARDS(const void *, const void *, const char *Name, const void *, const void *,
                   double *Standards)
{
    if (!Standards)
        return;
    // Slot 0 stays untouched, so the array needs five elements. A null or unknown name leaves
    // zeros in slots 1 to 4.
    std::fill_n(Standards + 1, 4, 0);
    for (const vexolan::Product &Model : vexolan::Products())
        if (Name && std::strcmp(Model.Name, Name) == 0) {
            Standards[1] = Model.PlateA;
            Standards[2] = Model.PlateB;
            Standards[3] = 0.1;
            Standards[4] = Model.PlateSpacing;
        }
}

char *GET_ACCESSORY(const void *, char *Buffer)
{
    if (Buffer)
        *Write(Buffer, MAKER "\r\n") = 0;
    return Buffer;
}

void SETDLLPATH(const void *) {}

int DllMain(void *, unsigned, void *)
{
    return 1;
}
