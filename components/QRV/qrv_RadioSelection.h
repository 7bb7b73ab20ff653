#pragma once

#include "qrv_Component.h"

// One of the radio buttons that stand directly in a control, by its position among them. Other controls
// between them do not count. -1 is none.
int GetRadioButtonIndex(const QWidget *AParent);
void SetRadioButtonIndex(QWidget *AParent, int AIndex);

// For containers: the same by the Tag or TagString of the radio buttons. Without a match none is checked.
class Tqrv_RadioSelection : public Tqrv_Component {
public:
    int GetTagRadioItemIndex() const; // -1 when none is checked
    void SetTagRadioItemIndex(int ATag);
    QString GetTagStringRadioItemIndex() const;
    void SetTagStringRadioItemIndex(const QString &ATagString);
};
