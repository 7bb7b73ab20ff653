/*
 * Builds the editing window of a rotary heat exchanger unit and keeps it in step with the unit.
 * NastavParametry copies the unit's state into the widgets. In the other direction, a click on the
 * checkbox or the choice of a type changes the unit and then has UrciTyp determine the type again.
 */
#include "_Kom_012_RekuperatorRotacni.h"

#include "qrv_LangVersions.h"
#include "qrv_vcl_Check.h"
#include "Rady.h"

TFKomoraRekuperatorRotacni::TFKomoraRekuperatorRotacni()
{
    setWindowTitle("Rotační rekuperátor");
    PridejSeznamTypu();
    PridejFrame(FrameGrafy, Vlevo);
    PridejFrame(FrameCesty, Vlevo);
    FrameCesty->ButSmerOdvodu->hide(); // through a wheel, the streams flow against each other

    auto *Obdobi = new QHBoxLayout;
    Obdobi->setSpacing(16);
    PridejFrame(FrameRekuperacePrutokTeplotyZimni, Obdobi, /*ALetni=*/false);
    PridejFrame(FrameRekuperacePrutokTeplotyLetni, Obdobi, /*ALetni=*/true);
    Vpravo->addLayout(Obdobi);
    auto *Radky = new TRadky;
    Radky->Pridej(CheckUpravaProMontazFrekvencnihoMenice, "CheckUpravaProMontazFrekvencnihoMenice",
                  "úprava pro montáž frekvenčního měniče");
    Vpravo->addLayout(Radky);

    CheckUpravaProMontazFrekvencnihoMenice->OnUserClick = [this] {
        Uprav([&] {
            // Stored before UrciTyp runs, so that the type is determined with the new state of the
            // box.
            Komora->OsazenFrekvencniMenic = CheckUpravaProMontazFrekvencnihoMenice->isChecked();
            Komora->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        });
    };
}

void TFKomoraRekuperatorRotacni::NastavParametry()
{
    TFKomora::NastavParametry();
    FrameCesty->ButSmerPrivodu->SetCaption(GetLangText("TextZmenitSmerVzduchu", "změnit směr vzduchu"));
    // Decided at each refresh, because it depends on the series of the unit being shown.
    CheckUpravaProMontazFrekvencnihoMenice->setVisible(Komora->DejRaduJednotky() != _radaDAVLA);
    CheckUpravaProMontazFrekvencnihoMenice->setChecked(Komora->OsazenFrekvencniMenic);
}

// The button stands for a filling; the box says which of its types it is.
void TFKomoraRekuperatorRotacni::ZmenTyp(const QString &ATypID)
{
    TFKomora::ZmenTyp(ATypID);
    // Follows the base call, or the type would be determined before the new choice is in.
    Komora->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
}
