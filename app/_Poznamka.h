#pragma once

#include "qrv_Forms.h"

class Tqrv_FrameTextEdit;
class QVBoxLayout;

// The editor of a note for printed documents, with a button for each template, which inserts its text.
class TFPoznamka : public Tqrv_Form {
public:
    explicit TFPoznamka(const QString &AText);

    Tqrv_FrameTextEdit *FrameEditor;
    std::vector<TButtonNew *> TlacitkaVzoru;
    TButtonNew *ButUlozitVzor, *ButEditovatVzory, *ButOK, *ButZpet;

private:
    void SestavVzory();
    void VlozVzor(const QString &AObsah);
    void UlozVzor();

    QVBoxLayout *FVzory;
};

bool EditujPoznamku(const QString &ACaption, QString &AText); // with format codes; False: the text stays
