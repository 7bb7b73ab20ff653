/*
 * Carries the run-time side of stored objects: a table from class names to records, the second
 * step of construction, class checks and reference counting. InitNewObject puts the record into
 * the object, and ClassRecord later hands it out for names, checks and copies. A class must be
 * registered before FindClass can return it.
 */
#include "qrv_Persistent.h"

#include "Ensure.h"

#include <cxxabi.h>
#include <QHash>

// Filled at start-up, only read afterwards.
static QHash<QString, Tqrv_PersistentClass> ClassesByName;

void RegisterClass(Tqrv_PersistentClass AClass)
{
    // Only the pointer is kept, so the record must outlive the table. A second record of the same
    // name replaces the first.
    ClassesByName[AClass->Name] = AClass;
}

Tqrv_PersistentClass FindClass(const QString &AName)
{
    return ClassesByName.value(AName);
}

QString ClassNameOf(const std::type_info &AType)
{
    int Status = 0;
    // The demangled name is allocated with malloc, hence free as the deleter; on failure it is
    // null and the raw name serves.
    const std::unique_ptr<char, decltype(&std::free)> Name(
        abi::__cxa_demangle(AType.name(), nullptr, nullptr, &Status), &std::free);
    return QString::fromLatin1(Name ? Name.get() : AType.name());
}

void InitNewObject(Tqrv_Persistent &AObject, Tqrv_PersistentClass AClass, Tqrv_Persistent *AOwner)
{
    // Class and owner are set first, so that InitData and ClearContent can already use them.
    AObject.FClass = AClass;
    AObject.Owner = AOwner;
    AObject.IsDataIniting = true;
    AObject.InitData();
    AObject.IsDataIniting = false;
    AObject.AssignPartial = false;
    AObject.IsDataClearing = true;
    AObject.ClearContent();
    AObject.IsDataClearing = false;
}

std::unique_ptr<Tqrv_Persistent> NewObject(Tqrv_PersistentClass AClass, Tqrv_Persistent *AOwner)
{
    Ensure(AClass->New, "A class needs a constructor without arguments: " + AClass->Name);
    return AClass->New(AOwner);
}

bool ObjectIsOfClass(const Tqrv_Persistent *AObject, Tqrv_PersistentClass AClass)
{
    return AObject && AClass && AClass->IsClassOf(AObject);
}

bool Tqrv_Persistent::IsSourceCorrect(const Tqrv_Persistent *ASource) const
{
    if (!ASource)
        return false;
    // The record is needed only when the types differ, so equal types pass even before FClass is
    // set.
    return AssignPartial || typeid(*this) == typeid(*ASource) || ClassRecord()->IsClassOf(ASource);
}

void Tqrv_Persistent::AssignWithNewOwner(const Tqrv_Persistent *ASource, Tqrv_Persistent *ANewOwner)
{
    Assign(ASource);
    Owner = ANewOwner;
}

bool Tqrv_Persistent::Load(TReader &)
{
    return true;
}

bool Tqrv_Persistent::Save(TWriter &) const
{
    return true;
}

Tqrv_PersistentClass Tqrv_Persistent::ClassRecord() const
{
    Ensure(FClass, "An object was not made by Create: " + ClassNameOf(typeid(*this)));
    return FClass;
}

QString Tqrv_Persistent::ClassName() const
{
    return ClassRecord()->Name;
}

int Tqrv_Persistent::Release()
{
    // The result is kept in a local, because FRefCount is gone after the delete.
    const int Count = --FRefCount;
    if (Count == 0)
        delete this;
    return Count;
}

QString Tqrv_Persistent::_ClassNameToStr(const Tqrv_Persistent *AObject)
{
    return AObject ? AObject->ClassName() : "nil";
}

void Tqrv_Persistent::_ClearContent(Tqrv_Persistent *AObject)
{
    if (AObject)
        AObject->ClearContent();
}
