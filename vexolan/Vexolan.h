#pragma once

/* Plate heat exchangers: the calls of the library, for C and C++.
 *
 * A request and a result are arrays of doubles that the caller owns. The library keeps nothing between
 * calls, and its calls may run on several threads at once. "Ignored" arguments keep
 * the published form of the calls. */

/* Elements of a request */
enum VexolanRequest {
    RequestRekWidth = 0,       /* stack width, mm; in the doubled stack that of one pack */
    RequestAltitudeGiven = 1,  /* 0: the air pressure is given, otherwise the altitude */
    RequestAirPressure = 2,    /* Pa */
    RequestAltitude = 3,       /* m */
    RequestStream1 = 4,        /* the first of the elements below, for stream 1 */
    RequestStream2 = 11,       /* the same for stream 2 */
    RequestProductNumber = 19, /* chooses a model as its name does; 0: none */

    /* Inputs of a stream, counted from RequestStream1 or RequestStream2 */
    InputActualFlowGiven = 0,   /* 0: the standard flow is given, otherwise the actual one */
    InputStandardFlow,          /* m3/h at 20 degC and 101325 Pa */
    InputActualFlow,            /* m3/h */
    InputRelativeHumidityGiven, /* 0: the humidity ratio is given, otherwise the relative humidity */
    InputHumidityRatio,         /* g/kg */
    InputRelativeHumidity,      /* % */
    InputTemperature            /* degC */
};

/* Elements of a result */
enum VexolanResult {
    ResultCode = 0,
    ResultAirPressure = 1, /* Pa */
    ResultAltitude = 2,    /* m */
    ResultRekWidth = 3,    /* mm */
    ResultPlateA = 4,      /* mm */
    ResultPlateB = 5,      /* mm */
    ResultWeight = 6,      /* kg */
    ResultInlet1 = 7,      /* the first of the inlet elements below, for stream 1 */
    ResultInlet2 = 16,
    ResultOutlet1 = 25, /* the first of the outlet elements below, for stream 1 */
    ResultOutlet2 = 37,
    FlagCondensation = 49,
    FlagFrostRisk = 50,
    FlagEqualTemperatures = 51,
    FlagTemperature1 = 52, /* beyond -40 to 80 degC */
    FlagTemperature2 = 53,
    FlagPressureDrop = 54, /* above 400 Pa */
    FlagRekWidth = 55,     /* stack wider than 1000 mm, or a model without a doubled stack */
    ResultSize = 56,       /* elements from here on stay as the caller left them */

    /* Inlet state of a stream, counted from ResultInlet1 or ResultInlet2 */
    InletStandardFlow = 0, /* m3/h */
    InletActualFlow,       /* m3/h */
    InletTemperature,      /* degC */
    InletRelativeHumidity, /* % */
    InletHumidityRatio,    /* g/kg */
    InletEnthalpy,         /* kJ/kg */
    InletVelocity,         /* m/s */
    InletMassFlow,         /* kg/h */
    InletDewPoint,         /* degC */

    /* Outlet state of a stream, counted from ResultOutlet1 or ResultOutlet2 */
    OutletPressureDrop = 0, /* Pa */
    OutletFlow,             /* m3/h */
    OutletTemperature,      /* degC */
    OutletRelativeHumidity, /* % */
    OutletHumidityRatio,    /* g/kg */
    OutletEnthalpy,         /* kJ/kg */
    OutletVelocity,         /* m/s */
    OutletEfficiency,       /* % of the inlet temperature difference */
    OutletDryEfficiency,    /* %, without condensation */
    OutletHeatFlow,         /* kW taken up */
    OutletCondensate,       /* kg/h, negative */
    OutletCondensateRate    /* g/s, negative */
};

/* Codes in ResultCode */
enum VexolanCode {
    CodeCalculated = 0, /* the flags tell what to look at */
    CodeUnknownModel = 1,
    CodeVelocityRatio = 2, /* one stream more than twice as fast as the other */
    CodeRekWidth = 3,
    CodeActualFlow1 = 6, /* not above 0, as the next three */
    CodeStandardFlow1 = 7,
    CodeActualFlow2 = 8,
    CodeStandardFlow2 = 9,
    CodeHumidityRatio1 = 10,    /* below 0 */
    CodeRelativeHumidity1 = 11, /* outside 0 to 100 % */
    CodeHumidityRatio2 = 12,
    CodeRelativeHumidity2 = 13,
    CodeTemperature1 = 14, /* outside -50 to 90 degC */
    CodeTemperature2 = 15,
    CodeAltitude = 16,    /* outside 0 to 3000 m */
    CodeAirPressure = 17, /* not above 0 */
    CodeDivisionByZero = 18,
    CodeFailure = 19
};

#ifdef __cplusplus
extern "C" {
#endif

#define VEXOLAN_EXPORT __attribute__((visibility("default")))

/* Computes one exchanger. The name ends with a NUL byte. */
VEXOLAN_EXPORT void GET_CALCULATION(const void *Ignored1, const void *Ignored2, const double *Request,
                                    const char *Model, const void *Ignored5, const void *Ignored6,
                                    double *Result);

/* The same for two packs side by side in one casing. */
VEXOLAN_EXPORT void GET_CALCULATION_COMBI(const void *Ignored1, const void *Ignored2, const double *Request,
                                          const char *Model, const void *Ignored5, const void *Ignored6,
                                          double *Result);

/* Writes the list of models, 1410 bytes with the NUL at its end, and returns the buffer. */
VEXOLAN_EXPORT char *GET_PRODUCTS(char *Buffer);

/* Writes plate data to the elements 1 to 4: side A and B in mm, plate thickness and plate spacing. All are
 * 0 for an unknown model. */
VEXOLAN_EXPORT void GET_STANDARDS(const void *Ignored1, const void *Ignored2, const char *Model,
                                  const void *Ignored4, const void *Ignored5, double *Standards);

/* Writes the list of accessories (the maker has none), 11 bytes, and returns the buffer. */
VEXOLAN_EXPORT char *GET_ACCESSORY(const void *Ignored, char *Buffer);

/* The library reads no files and needs no path. */
VEXOLAN_EXPORT void SETDLLPATH(const void *Ignored);

VEXOLAN_EXPORT int DllMain(void *Module, unsigned Reason, void *Reserved);

#ifdef __cplusplus
}
#endif
