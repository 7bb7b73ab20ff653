#pragma once

class TFHlavni;

// Mails about the project. The user's mail program opens them, and the user sends them.

void OdesliAkciEmailem(TFHlavni &AHlavni);
void OdesliHlaseniChyby(TFHlavni &AHlavni); // with the project and the last steps that led to the fault
bool ZobrazHlaseniChyby(TFHlavni &AHlavni); // of such a report; False when the project carries none
