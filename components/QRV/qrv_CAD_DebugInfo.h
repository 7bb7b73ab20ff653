#pragma once

class QPoint;
class TCAD_Nakres;

// For the framework's developers alone: the parameters of the element at that place, or of all when there is
// none. They are shown and copied to the clipboard, or handed to the element editor.
void ShowDebugInfo(TCAD_Nakres &ANakres, const QPoint &AMisto, bool AShowInfo, bool AShowEditor);
