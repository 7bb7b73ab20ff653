#pragma once

#include "qrv_Lists.h"

// Two stored classes, made like those of the program, for the tests of objects, lists and history.

class TSamplePart : public Tqrv_Persistent {
public:
    void InitData() override { Log += IsDataIniting && Owner ? "init owned " : "init "; }
    void ClearContent() override { Log += IsDataClearing ? "clear" : "cleared later"; }
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    QString Name;
    double Weight = 0; // kg

    QString Log; // not stored
};

class TSampleMotor : public TSamplePart {
public:
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    int Poles = 4;
    bool Brake = false;
    TListObjects Accessories;
};

void RegisterSampleClasses();

std::unique_ptr<TSamplePart> SamplePart(const QString &AName, double AWeight = 1);
std::unique_ptr<TSampleMotor> SampleMotor(const QString &AName, int APoles);

// Name and, for a motor, poles of each object: "bolt, -, fan:6".
QString Described(const Tqrv_ListBase &AList);
QString Described(const Tqrv_Persistent *AObject);
