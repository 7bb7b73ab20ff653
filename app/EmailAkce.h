#pragma once

class TFHlavni;
class TParametryAkce;

// Mails about the project. The user's mail program opens them, and the user sends them.

void OdesliAkciEmailem(TFHlavni &AHlavni);
// The mail that a project keeps for its customer. Another one gets neither its addresses nor its words.
void PrevezmiEmail(TParametryAkce &AParametry, const TParametryAkce &APuvodni);
void OdesliHlaseniChyby(TFHlavni &AHlavni); // with the project and the last steps that led to the fault
bool ZobrazHlaseniChyby(TFHlavni &AHlavni); // of such a report; False when the project carries none
