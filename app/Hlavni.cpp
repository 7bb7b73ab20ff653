#include "Hlavni.h"

TFHlavni::TFHlavni()
{
    setWindowFlags(Qt::Window);
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    setWindowTitle("Návrhový program Navrhar-S");
    resize(1024, 700);
}
