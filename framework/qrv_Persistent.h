#pragma once

#include "Stream.h"

#include <atomic>
#include <memory>
#include <QString>
#include <typeinfo>

class Tqrv_Persistent;

// What the program knows of a stored class. Lists store objects with the class's name, and find the class
// by it again; copies are made through its factory.
struct Tqrv_ClassRecord {
    QString Name;
    std::unique_ptr<Tqrv_Persistent> (*New)(Tqrv_Persistent *AOwner); // null if it needs arguments
    bool (*IsClassOf)(const Tqrv_Persistent *AObject);                // of the class or a subclass
};
using Tqrv_PersistentClass = const Tqrv_ClassRecord *;

// Root of every stored object: knows its owner, copies, loads and saves itself.
//
// Objects are made by Create<T>(AOwner), never on the stack: only then do InitData and ClearContent of the
// most derived class run.
class Tqrv_Persistent {
public:
    Tqrv_Persistent() = default;
    virtual ~Tqrv_Persistent() = default;
    Tqrv_Persistent(const Tqrv_Persistent &) = delete;
    Tqrv_Persistent &operator=(const Tqrv_Persistent &) = delete;

    virtual void InitData() {}     // makes the owned members
    virtual void ClearContent() {} // for classes that are emptied in use; runs after InitData too

    // Every subclass calls the inherited Assign and then copies its own fields: the plain ones as below
    // (Tqrv_WithValues), owned members with AssignPersistentField.
    virtual void Assign(const Tqrv_Persistent *ASource) { static_cast<void>(ASource); }
    // True for an object of this one's class or a subclass; with AssignPartial for every object.
    bool IsSourceCorrect(const Tqrv_Persistent *ASource) const;
    template<class T>
    const T *CorrectSource(const Tqrv_Persistent *ASource) const // null when T has nothing to copy
    {
        return IsSourceCorrect(ASource) ? dynamic_cast<const T *>(ASource) : nullptr;
    }
    virtual void AssignWithNewOwner(const Tqrv_Persistent *ASource, Tqrv_Persistent *ANewOwner);

    virtual bool Load(TReader &AReader);
    virtual bool Save(TWriter &AWriter) const;

    Tqrv_PersistentClass ClassRecord() const; // that of the most derived class
    QString ClassName() const;

    // References of interfaces. The owner holds one, so they never bring the count to zero while it lives.
    int AddRef() { return ++FRefCount; }
    int Release();
    int RefCount() const { return FRefCount; }

    // These accept null.
    static Tqrv_Persistent *_Owner(const Tqrv_Persistent *AObject)
    {
        return AObject ? AObject->Owner : nullptr;
    }
    static QString _ClassNameToStr(const Tqrv_Persistent *AObject);
    static void _ClearContent(Tqrv_Persistent *AObject);

    bool AssignPartial = false; // take over what fits from an object of any class
    bool IsDataIniting = false;
    bool IsDataClearing = false;
    Tqrv_Persistent *Owner = nullptr; // only looks

private:
    friend void InitNewObject(Tqrv_Persistent &, Tqrv_PersistentClass, Tqrv_Persistent *);

    Tqrv_PersistentClass FClass = nullptr;
    std::atomic<int> FRefCount = 1;
};

// The class's record; RegisterClass makes it known by name too, for lists that are read from the stream.
template<class T>
Tqrv_PersistentClass ClassOf();
template<class T>
void RegisterClass();
void RegisterClass(Tqrv_PersistentClass AClass);
Tqrv_PersistentClass FindClass(const QString &AName); // null for a name that is not registered

// Runs the second step of the construction; for Create only.
void InitNewObject(Tqrv_Persistent &AObject, Tqrv_PersistentClass AClass, Tqrv_Persistent *AOwner);

// The one way to make a stored object. The arguments go to its constructor, so before InitData and
// ClearContent.
template<class T, class... TArgs>
std::unique_ptr<T> Create(Tqrv_Persistent *AOwner = nullptr, TArgs &&...AArgs)
{
    auto Object = std::make_unique<T>(std::forward<TArgs>(AArgs)...);
    InitNewObject(*Object, ClassOf<T>(), AOwner);
    return Object;
}

// An object of a class that is known only now.
std::unique_ptr<Tqrv_Persistent> NewObject(Tqrv_PersistentClass AClass, Tqrv_Persistent *AOwner);

// A new object of the same class with the content of this one; null for null.
template<class T>
std::unique_ptr<T> CreateCopy(const T *AObject, Tqrv_Persistent *ANewOwner)
{
    if (!AObject)
        return nullptr;
    std::unique_ptr<Tqrv_Persistent> Copy = NewObject(AObject->ClassRecord(), ANewOwner);
    Copy->Assign(AObject);
    return std::unique_ptr<T>(static_cast<T *>(Copy.release()));
}

bool ObjectIsOfClass(const Tqrv_Persistent *AObject, Tqrv_PersistentClass AClass);

// The object as a T, or null when it is none.
template<class T>
T *ObjectAsClassOrNil(Tqrv_Persistent *AObject)
{
    return dynamic_cast<T *>(AObject);
}
template<class T>
const T *ObjectAsClassOrNil(const Tqrv_Persistent *AObject)
{
    return dynamic_cast<const T *>(AObject);
}

// The nearest T on the way from the object itself along its owners.
template<class T>
T *FindOwnerOfClass(Tqrv_Persistent *AObject)
{
    for (; AObject; AObject = AObject->Owner)
        if (T *Found = dynamic_cast<T *>(AObject))
            return Found;
    return nullptr;
}

// Gives an owned member the content of another object, or none for null. A member of the same class stays
// the same object.
template<class T>
void AssignPersistentField(std::unique_ptr<T> &AField, const T *ASource, Tqrv_Persistent *ANewOwner)
{
    if (!ASource) {
        AField = nullptr;
    } else if (AField && typeid(*AField) == typeid(*ASource)) {
        AField->Owner = ANewOwner;
        AField->Assign(ASource);
    } else {
        AField = CreateCopy(ASource, ANewOwner);
    }
}

// A stored class whose plain fields stand in a struct of their own, which Assign copies whole:
//
//     struct TServoHodnoty {
//         double Napeti = 230; // V
//     };
//
//     class TServo : public Tqrv_WithValues<TElement, TServoHodnoty> {
//
// One that owns members as well overrides Assign, calls Tqrv_WithValues::Assign and copies those.
template<class TBase, class TValues>
class Tqrv_WithValues : public TBase, public TValues {
public:
    using TBase::TBase;

    void Assign(const Tqrv_Persistent *ASource) override
    {
        TBase::Assign(ASource);
        if (const auto *Source = this->template CorrectSource<Tqrv_WithValues>(ASource))
            TValues::operator=(*Source);
    }
};

// Let a plain value ride as the object of a string list.
class Tqrv_ClassString : public Tqrv_Persistent {
public:
    explicit Tqrv_ClassString(QString S = {}) : ValueString(std::move(S)) {}
    QString ValueString;
};

class Tqrv_ClassInteger : public Tqrv_Persistent {
public:
    explicit Tqrv_ClassInteger(int I = 0) : ValueInteger(I) {}
    int ValueInteger;
};

QString ClassNameOf(const std::type_info &AType);

template<class T>
Tqrv_PersistentClass ClassOf()
{
    static const Tqrv_ClassRecord Record = [] {
        Tqrv_ClassRecord R{ClassNameOf(typeid(T)), nullptr, [](const Tqrv_Persistent *AObject) {
                               return dynamic_cast<const T *>(AObject) != nullptr;
                           }};
        if constexpr (std::is_default_constructible_v<T>)
            R.New = [](Tqrv_Persistent *AOwner) -> std::unique_ptr<Tqrv_Persistent> {
                return Create<T>(AOwner);
            };
        return R;
    }();
    return &Record;
}

template<class T>
void RegisterClass()
{
    static_assert(std::is_abstract_v<T> || std::is_default_constructible_v<T>,
                  "Copies and the object stream make objects without arguments");
    RegisterClass(ClassOf<T>());
}
