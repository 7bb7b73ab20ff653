#pragma once

#include <QApplication>

// The application object of the program and of its tests: how Qt behaves everywhere.
class TApplication : public QApplication {
public:
    TApplication(int &argc, char **argv);

    // Ends what event overrides throw: exceptions must not cross Qt's event loop.
    bool notify(QObject *AReceiver, QEvent *AEvent) override;
    bool eventFilter(QObject *AReceiver, QEvent *AEvent) override;
};
