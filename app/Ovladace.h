#pragma once

class TFirma;
class Tqrv_vcl_Edit;

// What several windows and pages show in the same way.

void ZobrazAdresuFirmy(Tqrv_vcl_Edit &AEdit, const TFirma &AFirma); // in one line; in several in the hint
