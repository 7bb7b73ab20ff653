#include "Jednotky.h"

void TJednotka::SpoctiHmotnost() {}

void TJednotka::SpoctiCenu() {}
