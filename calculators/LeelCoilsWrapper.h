#pragma once

#include <QString>

class TSpolehlivost;

// The calculator of LEEL coils in the folder LLCPath. It runs as long as this program and takes one request
// at a time.

void SpustLeelCoilsWrapper();  // for the start-up
bool UkonciLeelCoilsWrapper(); // False when it could not be told

class TLeelCoilsWrapper {
public:
    // True when there is an answer. Otherwise the error is that of the calculator, or -1 when it is silent.
    // Requests are made and answers read by TLeelCoilObject.
    static bool Calculate(const QString &AInputJson, QString &AOutputJson, int &OError);
    static TSpolehlivost &DejSpolehlivost();
};

// What a reply says, as Calculate returns it.
bool RozeberOdpovedLeelCoils(const QStringList &ARadky, QString &AOutputJson, int &OError);
