#pragma once

#include <QWidget>

// The main window: stays open for the whole run of the program.
class TFHlavni : public QWidget
{
public:
    TFHlavni();

protected:
    void closeEvent(QCloseEvent *Event) override;
};
