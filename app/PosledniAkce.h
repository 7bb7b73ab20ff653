#pragma once

class TFHlavni;
class TMenu;

// The projects that the user opened last, at the end of the menu. When the program names the files, they show
// by number and name, as the register has them.
void NastavPosledniAkce(TFHlavni &AHlavni, TMenu &AMenu);
