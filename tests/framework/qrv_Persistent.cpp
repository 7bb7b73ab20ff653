/*
 * Tests how persistent objects are created, assigned, copied, owned and loaded, using the sample
 * part and the motor derived from it. The Log of a sample object shows which steps of its creation
 * ran and in what order, and Described shows its content. Owner is a plain pointer that the tests
 * set through Create, CreateCopy or AssignPersistentField and follow with FindOwnerOfClass.
 */
#include "SampleObjects.h"

#include <gtest/gtest.h>

class Persistent : public testing::Test {
protected:
    // Needed by FindClass, which finds classes by their registered names.
    static void SetUpTestSuite() { RegisterSampleClasses(); }
};

TEST_F(Persistent, IsMadeInTwoStepsThatReachTheMostDerivedClass)
{
    // A virtual call from a base constructor does not reach the derived class, so these steps have
    // to run after construction. The motor's own entry in the log below proves that they reach it.
    EXPECT_EQ(Create<TSamplePart>()->Log, "init clear");

    const auto Owner = Create<TSamplePart>();
    const auto Motor = Create<TSampleMotor>(Owner.get());
    EXPECT_EQ(Motor->Log, "init owned motor clear");
    EXPECT_EQ(Motor->Owner, Owner.get());
    EXPECT_FALSE(Motor->IsDataIniting || Motor->IsDataClearing || Motor->AssignPartial);

    // Classes found by name and copies take the same way.
    const auto ByName = FindClass("TSampleMotor")->New(Owner.get());
    EXPECT_EQ(dynamic_cast<TSampleMotor &>(*ByName).Log, "init owned motor clear");
    // The copy has no owner, so "owned" is absent. This also shows that the copy runs its own
    // creation and does not take over the log of its source.
    EXPECT_EQ(CreateCopy(Motor.get(), nullptr)->Log, "init motor clear");
    EXPECT_EQ(FindClass("TSampleGhost"), nullptr);
}

TEST_F(Persistent, AssignsOnlyFromItsOwnClassAndSubclasses)
{
    const auto Part = SamplePart("bolt", 2);
    const auto Motor = SampleMotor("fan", 6);

    // A motor is also a part, so a part can take what it knows from it. The other way round the
    // source lacks the motor's fields, and Assign leaves the target untouched.
    EXPECT_TRUE(Part->IsSourceCorrect(Motor.get()));
    Part->Assign(Motor.get());
    EXPECT_EQ(Part->Name, "fan");

    Part->Name = "bolt";
    EXPECT_FALSE(Motor->IsSourceCorrect(Part.get()));
    EXPECT_FALSE(Motor->IsSourceCorrect(nullptr));
    Motor->Assign(Part.get());
    EXPECT_EQ(Described(Motor.get()), "fan:6");

    // The name comes from the part, and the 6 poles stay because the part has none.
    Motor->AssignPartial = true; // takes what the part has
    Motor->Assign(Part.get());
    EXPECT_EQ(Described(Motor.get()), "bolt:6");
}

TEST_F(Persistent, CopiesKeepClassAndContentAndGetANewOwner)
{
    const auto Owner = Create<TSamplePart>();
    const auto Motor = SampleMotor("fan", 6);
    Motor->Accessories.Add(SamplePart("guard"));

    // Through a pointer to the base class, so the class of the copy has to come from the object
    // itself.
    const Tqrv_Persistent *Source = Motor.get();
    const auto Copy = CreateCopy(Source, Owner.get());
    EXPECT_EQ(Copy->ClassName(), "TSampleMotor");
    EXPECT_EQ(Copy->Owner, Owner.get());
    const auto &Accessories = dynamic_cast<TSampleMotor &>(*Copy).Accessories;
    EXPECT_EQ(Described(Copy.get()) + ", " + Described(Accessories), "fan:6, guard");
    // The accessories are copied too and not shared, and their owner is the new motor.
    EXPECT_NE(Accessories.GetObjectAt(0), Motor->Accessories.GetObjectAt(0));
    EXPECT_EQ(Accessories.GetObjectAt(0)->Owner, Copy.get());

    EXPECT_EQ(CreateCopy<TSamplePart>(nullptr, Owner.get()), nullptr);
}

TEST_F(Persistent, ReplacesAMemberOnlyWhenTheClassDiffers)
{
    const auto Owner = Create<TSamplePart>();
    std::unique_ptr<TSamplePart> Field;
    const auto Motor = SampleMotor("fan", 6);
    // The field is empty, so it gets a new object of the source's class, a motor, although the
    // field is declared as a part.
    AssignPersistentField<TSamplePart>(Field, Motor.get(), Owner.get());
    EXPECT_EQ(Described(Field.get()), "fan:6");

    const TSamplePart *Kept = Field.get();
    Motor->Poles = 8;
    // Same class, so the object is assigned in place: pointers to it stay valid, and its owner is
    // replaced, here by none.
    AssignPersistentField<TSamplePart>(Field, Motor.get(), nullptr);
    EXPECT_EQ(Field.get(), Kept);
    EXPECT_EQ(Described(Kept), "fan:8");
    EXPECT_EQ(Kept->Owner, nullptr);

    // A plain part replaces the motor, and Kept must not be used from here on. The source is a
    // temporary that dies at the end of the statement, so the field has to hold a copy.
    AssignPersistentField<TSamplePart>(Field, SamplePart("bolt").get(), nullptr);
    EXPECT_EQ(Described(Field.get()), "bolt");
    AssignPersistentField<TSamplePart>(Field, nullptr, nullptr);
    EXPECT_EQ(Field, nullptr);
}

TEST_F(Persistent, FindsTheNearestOwnerOfAClass)
{
    const auto Motor = Create<TSampleMotor>();
    const auto Part = Create<TSamplePart>(Motor.get());
    const auto Number = Create<Tqrv_ClassInteger>(Part.get(), 7);

    EXPECT_EQ(FindOwnerOfClass<TSampleMotor>(Number.get()), Motor.get());
    // The search goes from the object outwards and starts with the object itself. The motor is a
    // part as well, but the part is nearer.
    EXPECT_EQ(FindOwnerOfClass<TSamplePart>(Number.get()), Part.get());
    EXPECT_EQ(FindOwnerOfClass<TSamplePart>(Part.get()), Part.get());
    EXPECT_EQ(FindOwnerOfClass<Tqrv_ClassString>(Number.get()), nullptr);
    EXPECT_TRUE(ObjectIsOfClass(Motor.get(), ClassOf<TSamplePart>()));
    EXPECT_FALSE(ObjectIsOfClass(Part.get(), ClassOf<TSampleMotor>()));
}

TEST_F(Persistent, LoadsEveryFileVersion)
{
    const auto Saved = SampleMotor("fan", 6);
    Saved->Weight = 12.5;
    Saved->Brake = true;
    Saved->Accessories.Add(SamplePart("guard"));
    TWriter Current;
    ASSERT_TRUE(Saved->Save(Current));

    TWriter Flat; // the fields one after another
    // The old layout has just name, weight and poles, so the brake stays off and the accessories
    // stay empty.
    Flat.WriteString("fan");
    Flat.WriteInteger(12); // a whole number in place of a real
    Flat.WriteInteger(6);

    struct {
        int Version;
        QByteArray Bytes;
        const char *Content;
    } const Cases[] = {{600, Current.Bytes(), "fan:6 12.5 1 guard"}, {499, Flat.Bytes(), "fan:6 12 0 "}};
    for (const auto &[Version, Bytes, Content] : Cases) {
        // The version holds as long as the scope object lives, so both loads of the round must
        // happen before it ends.
        const TVerzeSouboruScope Scope(Version);
        const auto Loaded = Create<TSampleMotor>();
        TReader Reader(Bytes);
        EXPECT_TRUE(Loaded->Load(Reader)) << Version;
        // A load that succeeds but leaves bytes unread would put the next object in a file out of
        // step.
        EXPECT_EQ(Reader.Position(), Bytes.size());
        EXPECT_EQ(QString("%1 %2 %3 %4")
                      .arg(Described(Loaded.get()))
                      .arg(Loaded->Weight)
                      .arg(Loaded->Brake)
                      .arg(Described(Loaded->Accessories)),
                  Content);

        // One byte less has to make the load fail in both layouts.
        TReader Cut(Bytes.chopped(1));
        EXPECT_FALSE(Loaded->Load(Cut)) << Version;
    }
}
