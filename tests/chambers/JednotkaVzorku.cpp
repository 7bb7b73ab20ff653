/*
 * Builds a complete unit from the sample catalogue for chamber tests and gives them shared checks.
 * SetUp loads parameters, catalogues and texts into the global context and makes a default unit; a
 * test then replaces it through NovaJednotka and adds chambers with Vloz. The checks look at the
 * finished unit from three sides: geometry of linked chambers, drawings, and stored bytes.
 * Chambers, drawings and checks work on the one unit held in Jednotka, so a test must build before
 * it checks.
 */
#include "JednotkaVzorku.h"

#include "Kontext.h"
#include "ParametryKresleni.h"
#include "Picture.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_CAD_TextCommands.h"
#include "qrv_LangStore.h"
#include "TovarnaKomor.h"

#include <QCoreApplication>

void JednotkaVzorku::SetUp()
{
    TKontext &K = Kontext();
    K.DataPath = QCoreApplication::applicationDirPath() + "/Data/";
    K.VypoctyDataPath = K.DataPath;
    K.PicturePath = K.DataPath + "Pictures/";
    QStringList Neprectene;
    // A failed ASSERT leaves SetUp at once and gtest then skips the test body, so no test runs on
    // half loaded data.
    ASSERT_TRUE(ParametryInit());
    ASSERT_TRUE(DataInit(skVse, Neprectene)) << qPrintable(Neprectene.join(' '));
    ASSERT_TRUE(GlobalLangVersions().Load(K.DataPath + "Texty.xls"));
    NovaJednotka(_radaGURAN, 10);
}

void JednotkaVzorku::TearDown()
{
    // The unit is destroyed while the context still holds the catalogues it was built from; the
    // context is reset last.
    Jednotka = nullptr;
    GlobalLangVersions().ClearData();
    Kontext() = TKontext();
}

void JednotkaVzorku::NovaJednotka(TRada ARada, int AVelikost, TDruhZarizeni ADruh, double APrutok,
                                  double AExterniTlak)
{
    // The assignment destroys the previous unit, so chamber pointers taken from it must not be
    // used after this call.
    Jednotka = Create<TJednotka>();
    Jednotka->Rada = ARada;
    Jednotka->Velikost = AVelikost;
    Jednotka->Zaloz();
    Jednotka->PrepniNaDruhZarizeni(ADruh);
    // Supply and exhaust, winter and summer get the same air, so a result does not depend on which
    // of the four points a calculation reads.
    for (const bool Privod : {true, false})
        for (const bool Letni : {false, true}) {
            TPracovniBodJednotka *Bod = Jednotka->DejPracovniBod(Privod, Letni);
            Bod->PozadovanyPrutokVzduchu = Bod->PrutokVzduchu = APrutok;
            Bod->PozadovanyExterniTlak = AExterniTlak;
        }
}

TKomora *JednotkaVzorku::Vloz(TDruhElementu ADruh, TKomora *ASoused, TMistoPripojeni AMisto, int AProvedeni)
{
    const TVysledekUpravy Vysledek =
        Jednotka->VlozKomoru(ADruh, AProvedeni, ASoused, AMisto, /*ADialog=*/false);
    // The inserted chamber is expected to be the active one afterwards, which is how its pointer
    // is found.
    return Vysledek == TVysledekUpravy::Hotovo ? Jednotka->DejAktivniKomoru() : nullptr;
}

void JednotkaVzorku::ZkontrolujPripojeni() const
{
    const auto Komory = Jednotka->SeznamKomor.Items<TKomora>();
    for (const TKomora *A : Komory) {
        for (const TMistoPripojeni Misto : MistaPripojeni)
            if (const TKomora *B = A->DejSousedniKomoru(Misto)) {
                const TMistoPripojeni Protejsi = A->DejMistoPripojeniSouseda(Misto);
                // The neighbour's connection must exist before its VzduchVen is read below. ASSERT
                // leaves this method only; the calling test goes on.
                ASSERT_TRUE(B->DejPropojku(Protejsi)) << A->ID << " at " << Misto;
                EXPECT_EQ(B->DejSousedniKomoru(Protejsi), A) << A->ID << " at " << Misto;
                // Air that leaves one chamber enters the other, so the two flags must differ.
                EXPECT_NE(B->DejPropojku(Protejsi)->VzduchVen, A->DejPropojku(Misto)->VzduchVen)
                    << A->ID << " at " << Misto;
                const auto PA = A->DejSouradnicePropojky(Misto), PB = B->DejSouradnicePropojky(Protejsi);
                EXPECT_NEAR(PA.X, PB.X, 0.01) << A->ID << " at " << Misto;
                EXPECT_NEAR(PA.Y, PB.Y, 0.01) << A->ID << " at " << Misto;
                EXPECT_NEAR(PA.Z, PB.Z, 0.01) << A->ID << " at " << Misto;
            }
        for (const TKomora *B : Komory)
            if (A->ID < B->ID) {
                // Boxes overlap when their ranges cross on all three axes by more than 0.01. With
                // X from 0 to 600 and from 600 to 1200, 600 < 599.99 is false, so touching
                // chambers pass.
                EXPECT_FALSE(A->X1 < B->X2 - 0.01 && B->X1 < A->X2 - 0.01 && A->Y1 < B->Y2 - 0.01 &&
                             B->Y1 < A->Y2 - 0.01 && A->Z1 < B->Z2 - 0.01 && B->Z1 < A->Z2 - 0.01)
                    << A->ID << " and " << B->ID << " overlap";
            }
    }
}

const TKnihovnaElementu &JednotkaVzorku::DejKnihovnu()
{
    // Loaded on the first call and kept for the whole process, so later drawings share it.
    static const std::unique_ptr<TKnihovnaElementu> Knihovna = [] {
        auto K = std::make_unique<TKnihovnaElementu>();
        K->NactiSouborLexikalnichSymbolu(BitmapResourcePath() + "../nakresy.ppl");
        return K;
    }();
    return *Knihovna;
}

// No dimension line lies on another one.
static void ZkontrolujKoty(const TListObjects &ASeznamKot)
{
    const auto Dej = [](const TJednotkaKota &K, TOsa AOsa) {
        return AOsa == _osaX   ? std::pair(K.KotaX1, K.KotaX2)
               : AOsa == _osaY ? std::pair(K.KotaY1, K.KotaY2)
                               : std::pair(K.KotaZ1, K.KotaZ2);
    };
    for (const TJednotkaKota *A : ASeznamKot.Items<TJednotkaKota>())
        for (const TJednotkaKota *B : ASeznamKot.Items<TJednotkaKota>()) {
            if (A == B || !A->Viditelna || !B->Viditelna || A->Duplicitni || B->Duplicitni ||
                A->Pohled != B->Pohled || A->StranaKoty != B->StranaKoty || A->Odstup != B->Odstup)
                continue;
            const TOsa Napric = DejOsuMista(A->StranaKoty);
            const auto [A1, A2] = Dej(*A, A->OsaRozmeru);
            const auto [B1, B2] = Dej(*B, B->OsaRozmeru);
            // Two lines collide when they run at the same place across and their ranges cross. A
            // chain of 0 to 900 and 900 to 1050 shares an end point and passes, since 900 < 900 is
            // false.
            EXPECT_FALSE(A1 < B2 && B1 < A2 && Dej(*A, Napric) == Dej(*B, Napric))
                << A->Text.toStdString() << " and " << B->Text.toStdString() << " in view " << A->Pohled;
        }
}

// No text lies on another one.
static void ZkontrolujTexty(const Tqrv_CAD_PaintInfo &PI)
{
    for (const auto &Popis : PI.VystupniPrikazy) {
        const auto *Text = dynamic_cast<const TTextOutD *>(Popis.get());
        if (!Text)
            continue;
        Tqrv_Bounds2D Meze;
        Text->ZjistiOkraje(PI, Meze);
        // The middle of the text is tested against other texts and dimensions, so neighbours may
        // come close at their edges.
        const Tqrv_Point2D Stred =
            PI.Umisteni.ToDots({(Meze.MinX + Meze.MaxX) / 2, (Meze.MinY + Meze.MaxY) / 2});
        for (const auto &Jiny : PI.VystupniPrikazy) {
            const auto *Kota = dynamic_cast<const TDimensionD *>(Jiny.get());
            if (Jiny == Popis || (!Kota && !dynamic_cast<const TTextOutD *>(Jiny.get())))
                continue;
            EXPECT_FALSE(Jiny->PatriXY(int(Stred.X), int(Stred.Y)))
                << Text->SText.toStdString() << " " << (Kota ? Kota->TextKoty.toStdString() : "");
        }
    }
}

QStringList JednotkaVzorku::Nakresli(const QString &ANazev, const QString &ALangVersionID) const
{
    TCAD_Nakres Nakres(&DejKnihovnu());
    Nakres.SetVelikost({1200, 800});
    Nakres.SetSirkaOkraje(20);
    const auto Parametry = [&](TPohled APohled) {
        auto P = Create<TParametryKresleni>();
        P->PohledCelkovy = P->PohledDilci = APohled;
        P->Obsah = _obsahKoty | _obsahNazevPohledu | _obsahVnitrniSipky;
        P->LangVersionID = ALangVersionID;
        return P;
    };
    const auto Narys = Parametry(_pohledZpredu), Pudorys = Parametry(_pohledShora);
    // NastavNakres_2 gets raw pointers; Narys and Pudorys own the parameters until this method
    // ends.
    Jednotka->NastavNakres_2(Nakres, Nakres.PaintInfo(), {.Narys = Narys.get(), .Pudorys = Pudorys.get()});
    Nakres.ProvedKompletniPreklad();
    EXPECT_EQ(Nakres.GetError().TextChyba().toStdString(), "");

    QStringList Texty;
    // Elements of the scene are numbered from 1, and they are read after the translation above.
    for (int I = 1; I <= Nakres.DejPocetElementuSceny(); ++I)
        if (const auto *Text = dynamic_cast<const TText *>(Nakres.DejElementSceny(I)))
            Texty += Text->SText;
    const QString Slozka = qEnvironmentVariable("PICTURES");
    QImage Obraz(Nakres.PaintInfo().Width, Nakres.PaintInfo().Height, QImage::Format_RGB32);
    TCanvas Canvas(&Obraz, 96);
    Tqrv_CAD_PaintInfo PI;
    PI.Assign(Nakres.PaintInfo());
    PI.Canvas = &Canvas;
    // Painted even when no picture is saved, because ZkontrolujTexty goes through the commands in
    // PI.
    Nakres.NakresliPlochu(PI);
    ZkontrolujTexty(PI);
    ZkontrolujKoty(Jednotka->SeznamKot);
    EXPECT_TRUE(Slozka.isEmpty() || Obraz.save(Slozka + "/" + ANazev + ".png"));
    return Texty;
}

void JednotkaVzorku::ZkontrolujUlozeniJednotky() const
{
    const auto Uloz = [](const TJednotka &AJednotka) {
        TWriter W;
        EXPECT_TRUE(AJednotka.Save(W));
        return W.Bytes();
    };
    const QByteArray Ulozena = Uloz(*Jednotka);
    // Comparing stored bytes covers whatever Save writes, so a new stored field is checked without
    // a change here.
    EXPECT_EQ(Uloz(*CreateCopy(Jednotka.get(), nullptr)), Ulozena);
    const auto Nactena = Create<TJednotka>();
    TReader R(Ulozena);
    EXPECT_TRUE(Nactena->Load(R));
    EXPECT_EQ(Uloz(*Nactena), Ulozena);
}

void ZapisNejstarsiKomoru(TWriter &W, TDruhElementu ADruh, const QString &ATypID)
{
    // The order of the writes is the format itself. GlobalVerzeSouboru must be set before the
    // call, as it decides about one field below.
    W.Fields(1, ADruh, ATypID);
    for (int I = 0; I < 4; ++I)
        W.WriteString({});
    W.Fields(1.0, QString(), 2.0, 3.0, 4.0, 5.0, 6.0, true, QString(), true, false, false, true);
    for (int I = 0; I < 6; ++I)
        W.WriteFloat(0);
    W.Fields(1200.0, 750.0, 600.0);
    for (int I = 0; I < 6; ++I)
        W.WriteFloat(0);
    for (int I = 0; I < PocetMistPripojeni; ++I)
        W.WriteBoolean(false);
    // Rising values 0, 1, 2 and so on make a swapped or skipped field visible after loading.
    for (int I = 0; I < 2 * (9 + PocetPasem + 1); ++I) // two working points
        W.WriteFloat(I);
    W.Fields(true, true);
    if (GlobalVerzeSouboru <= 7)
        W.WriteFloat(0);
    W.Fields(THluk(), _stKS);
    W.List([] {});
    W.Fields(0, 0, 0, 0);
}
