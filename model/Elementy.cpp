#include "Elementy.h"
#include "Navrhar_S_Ceny.h"
