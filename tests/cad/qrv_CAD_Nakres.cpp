#include "qrv_CAD_Nakres.h"

#include "Sestava.h"

#include <gtest/gtest.h>

using enum Tqrv_CAD_ViewDirection;

// For looking at, when PICTURES names a folder.
TEST(Nakres, Sestava)
{
    for (auto Pohled : {_qrv_ViewFront, _qrv_ViewTop, _qrv_ViewLeft, _qrv_ViewAxonometry})
        for (int Zvetseni : {1, 2}) {
            TCAD_Nakres Nakres;
            NaplnSestavu(Nakres);
            Nakres.SetVzhled({.BarvaPodklad = clWhite, .FontTextu = {.Name = "Arial", .Size = 8}});
            Nakres.SetPohled(Pohled);
            Nakres.NastavNazevPohledu(Pohled, "Pohled");
            Nakres.SetVelikost(QSize(900, 500) * Zvetseni, 96 * Zvetseni);
            QImage Obraz(QSize(900, 500) * Zvetseni, QImage::Format_RGB32);
            TCanvas Canvas(&Obraz, 96 * Zvetseni);
            Tqrv_CAD_PaintInfo PI;
            PI.Assign(Nakres.PaintInfo());
            PI.Canvas = &Canvas;
            Nakres.NakresliPlochu(PI);
            EXPECT_EQ(Nakres.ErrorElementName(), "") << Nakres.GetError().TextChyba().toStdString();
            Obraz.save(QString("/tmp/scene_%1_%2.png").arg(int(Pohled)).arg(Zvetseni));
        }
}
