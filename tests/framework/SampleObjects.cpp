/*
 * Implements two small stored classes, a part and a motor derived from it, with helpers that make
 * and describe them. Each override calls its base class first, so a stored motor holds the record
 * of the part before its own. Load must read blocks and fields in the order in which Save writes
 * them.
 */
#include "SampleObjects.h"

void TSamplePart::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    if (const auto *Source = CorrectSource<TSamplePart>(ASource)) {
        Name = Source->Name;
        Weight = Source->Weight;
    }
}

bool TSamplePart::Load(TReader &R)
{
    // Record gets two readers, one for fields inside the block 501 and one for the bare fields.
    const auto Fields = [&] { R.Fields(Name, Weight); };
    return Tqrv_Persistent::Load(R) && R.Record([&] { R.Block(501, Fields); }, Fields);
}

bool TSamplePart::Save(TWriter &W) const
{
    return Tqrv_Persistent::Save(W) && W.Record([&] {
        W.Block(501, [&] {
            W.WriteString(Name);
            W.WriteFloat(Weight);
        });
    });
}

void TSampleMotor::InitData()
{
    TSamplePart::InitData();
    Log += "motor ";
}

void TSampleMotor::Assign(const Tqrv_Persistent *ASource)
{
    TSamplePart::Assign(ASource);
    if (const auto *Source = CorrectSource<TSampleMotor>(ASource)) {
        Poles = Source->Poles;
        Brake = Source->Brake;
        // The motor gets new accessories with itself as owner, so it shares none with the source.
        Accessories.AssignWithNewObjects(&Source->Accessories, this);
    }
}

bool TSampleMotor::Load(TReader &R)
{
    const auto Fields = [&] { R.Fields(Poles); };
    const auto Blocks = [&] {
        R.Block(501, Fields);
        R.Block(580, [&] {
            R.Fields(Brake);
            R.ReadObject(Accessories, TListLoadOptions{.Owner = this});
        });
    };
    // The bare form holds only Poles; Brake and Accessories exist only in the block 580.
    return TSamplePart::Load(R) && R.Record(Blocks, Fields);
}

bool TSampleMotor::Save(TWriter &W) const
{
    return TSamplePart::Save(W) && W.Record([&] {
        W.Block(501, [&] { W.WriteInteger(Poles); });
        W.Block(580, [&] {
            W.WriteBoolean(Brake);
            W.WriteObject(Accessories);
        });
    });
}

void RegisterSampleClasses()
{
    RegisterClass<TSamplePart>();
    RegisterClass<TSampleMotor>();
}

std::unique_ptr<TSamplePart> SamplePart(const QString &AName, double AWeight)
{
    auto Part = Create<TSamplePart>();
    Part->Name = AName;
    Part->Weight = AWeight;
    return Part;
}

std::unique_ptr<TSampleMotor> SampleMotor(const QString &AName, int APoles)
{
    auto Motor = Create<TSampleMotor>();
    Motor->Name = AName;
    Motor->Poles = APoles;
    return Motor;
}

QString Described(const Tqrv_Persistent *AObject)
{
    const auto *Part = dynamic_cast<const TSamplePart *>(AObject);
    const auto *Motor = dynamic_cast<const TSampleMotor *>(AObject);
    // A motor is also a part, so both casts succeed for it. A null object or another class gives
    // "-".
    return !Part ? "-" : !Motor ? Part->Name : Part->Name + ":" + QString::number(Motor->Poles);
}

QString Described(const Tqrv_ListBase &AList)
{
    QStringList Items;
    for (int I = 0; I < AList.Count(); ++I)
        Items += Described(AList.GetObjectAt(I));
    return Items.join(", ");
}
