#pragma once

class TFHlavni;

void ExportDoDXF(TFHlavni &AHlavni); // the active device
