/*
 * Copies, compares, loads and saves a company and a contact person. A company is saved as a record
 * of numbered blocks: 10 with the version and the address, 11 with the same address again, 12 with
 * the two IDs. Loading looks at the next value in the stream: a list means these blocks, anything
 * else the older plain run of texts. The texts carry no names, so reading and writing must keep
 * the same order.
 */
#include "Firmy.h"

// Contacts number their blocks by versions of their own, not by those of the project file.
constexpr int FirmaVerze = 12;
constexpr int OsobaVerze = 1;

// --- TFirma

void TFirma::Clear()
{
    TFirmaAdresa::operator=({});
    IntID.clear();
    ExtID.clear();
}

void TFirma::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    if (const auto *Source = CorrectSource<TFirma>(ASource)) {
        TFirmaAdresa::operator=(*Source);
        IntID = Source->IntID;
        ExtID = Source->ExtID;
    }
}

void TFirma::NactiAdresu(TReader &R)
{
    for (QString *Text :
         {&Nazev, &Oddeleni, &Ulice, &PSC, &Mesto, &Stat, &ICO, &DIC, &Tel, &Fax, &Email, &WWW})
        *Text = R.ReadString();
}

void TFirma::ZapisAdresu(TWriter &W) const
{
    for (const QString &Text : {Nazev, Oddeleni, Ulice, PSC, Mesto, Stat, ICO, DIC, Tel, Fax, Email, WWW})
        W.WriteString(Text);
}

// The texts alone, in the first version without a number before them.
void TFirma::NactiStarouAdresu(TReader &R)
{
    // Looking ahead consumes nothing, so a text found here is still read as Nazev. Fields newer
    // than the version are emptied: version 1 fills WWW and clears Stat.
    const int Verze = R.NextValue() == vaInt8 ? R.ReadInteger() : 0;
    for (QString *Text : {&Nazev, &Oddeleni, &Ulice, &PSC, &Mesto})
        *Text = R.ReadString();
    Stat = Verze >= 2 ? R.ReadString() : QString();
    for (QString *Text : {&ICO, &DIC, &Tel, &Fax, &Email})
        *Text = R.ReadString();
    WWW = Verze >= 1 ? R.ReadString() : QString();
}

void TFirma::NactiBloky(TReader &R)
{
    int Verze = 0;
    // The version stands inside block 10, so that block is read under a fixed number and the later
    // ones under the number just found.
    const TVerzeSouboruScope PrvniBlok(10);
    R.Block(10, [&] {
        Verze = R.ReadInteger();
        NactiAdresu(R);
    });
    const TVerzeSouboruScope DalsiBloky(Verze);
    // Fills the same fields as block 10, so these texts win.
    R.Block(11, [&] { NactiAdresu(R); });
    R.Block(12, [&] {
        IntID = R.ReadString();
        ExtID = R.ReadString();
    });
}

bool TFirma::Load(TReader &R)
{
    if (!Tqrv_Persistent::Load(R))
        return false;
    return R.Guarded([&] {
        if (R.NextValue() != vaList)
            return NactiStarouAdresu(R);
        R.List([&] {
            NactiBloky(R);
            R.SkipListRest();
        });
    });
}

bool TFirma::Save(TWriter &W) const
{
    return Tqrv_Persistent::Save(W) && W.Record([&] {
        W.Block(10, [&] {
            W.WriteInteger(FirmaVerze);
            ZapisAdresu(W);
        });
        W.Block(11, [&] { ZapisAdresu(W); });
        W.Block(12, [&] {
            W.WriteString(IntID);
            W.WriteString(ExtID);
        });
    });
}

bool JsouFirmyStejne(const TFirma &A, const TFirma &B)
{
    return static_cast<const TFirmaAdresa &>(A) == B;
}

// --- TFirmaOsoba

void TFirmaOsoba::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    if (const auto *Source = CorrectSource<TFirmaOsoba>(ASource))
        TFirmaOsobaUdaje::operator=(*Source);
}

bool TFirmaOsoba::Load(TReader &R)
{
    // Opened before the base loads, so it covers that too. Loading leaves IntID and ExtID as they
    // were.
    const TVerzeSouboruScope VerzeSouboru(OsobaVerze);
    return Tqrv_Persistent::Load(R) && R.Record([&] {
        R.Block(1, [&] {
            R.ReadInteger(); // the version, which nothing depends on
            for (QString *Text : {&Jmeno, &Tel, &Fax, &Email})
                *Text = R.ReadString();
        });
    });
}

bool TFirmaOsoba::Save(TWriter &W) const
{
    return Tqrv_Persistent::Save(W) && W.Record([&] {
        W.Block(1, [&] {
            W.WriteInteger(OsobaVerze);
            for (const QString &Text : {Jmeno, Tel, Fax, Email})
                W.WriteString(Text);
        });
    });
}
