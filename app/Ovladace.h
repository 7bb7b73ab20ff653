#pragma once

#include "Event.h"

class TButtonNew;
class TFirma;
class Tqrv_vcl_Edit;
class TRadky;

// What several windows and pages show in the same way.

void ZobrazAdresuFirmy(Tqrv_vcl_Edit &AEdit, const TFirma &AFirma); // in one line; in several in the hint
// The button "---" beside an edit, which opens what the edit shows.
TButtonNew *PridejTlacitkoKEditu(TRadky &ARadky, const Tqrv_vcl_Edit &AEdit, const QString &AName,
                                 const TEvent<> &AOnClick);
// That of a company, by which the user chooses another one.
TButtonNew *PridejVyberFirmy(TRadky &ARadky, Tqrv_vcl_Edit &AEdit, const QString &AName,
                             const TEvent<> &AOnClick);
