/* Loads the library named on the command line as a caller in C does, and makes every call. */
#include "Vexolan.h"

#include <dlfcn.h>
#include <math.h>
#include <stdio.h>
#include <string.h>

static int Failures = 0;

/* Counts a failure and goes on, so that one run reports all wrong answers. */
static void Check(const char *What, int Holds)
{
    if (!Holds) {
        fprintf(stderr, "%s is wrong\n", What);
        ++Failures;
    }
}

/* Declares Call_Name with the type from the header, so the compiler checks each call against it.
   It declares a variable and returns from the function around it, so it belongs at block level in
   main, after Library is set. */
#define LOAD(Name)                                                                                           \
    __typeof__(Name) *Call_##Name = (__typeof__(Name) *)dlsym(Library, #Name);                               \
    if (!Call_##Name) {                                                                                      \
        fprintf(stderr, "%s\n", dlerror());                                                                  \
        return 1;                                                                                            \
    }

int main(int argc, char **argv)
{
    /* RTLD_NOW resolves the symbols at once, so a missing dependency shows here and not in the
       middle of a call. */
    void *Library = argc > 1 ? dlopen(argv[1], RTLD_NOW) : NULL;
    if (!Library) {
        fprintf(stderr, "%s\n", argc > 1 ? dlerror() : "Usage: test_vexolan_c LIBRARY");
        return 1;
    }
    LOAD(DllMain)
    LOAD(SETDLLPATH)
    LOAD(GET_PRODUCTS)
    LOAD(GET_ACCESSORY)
    LOAD(GET_STANDARDS)
    LOAD(GET_CALCULATION)
    LOAD(GET_CALCULATION_COMBI)

    Check("DllMain", Call_DllMain(NULL, 1, NULL) == 1);
    Call_SETDLLPATH("");

    /* Room for the 1409 characters of the product list and the closing zero. */
    char Text[1410];
    Check("GET_PRODUCTS", Call_GET_PRODUCTS(Text) == Text && strlen(Text) == 1409);
    Check("GET_ACCESSORY", Call_GET_ACCESSORY(NULL, Text) == Text && strcmp(Text, "DORVATEK\r\n") == 0);
    double Standards[5];
    Call_GET_STANDARDS(NULL, NULL, "VOX+53", NULL, NULL, Standards);
    Check("GET_STANDARDS", Standards[1] == 533 && Standards[2] == 758);

    /* The elements are written by position, as a C caller may do, and the two left out at the end
       are 0. */
    const double Request[20] = {600, 1, 0, 100, 1, 0, 1000, 1, 0, 80, -12, 1, 0, 1000, 1, 0, 40, 22};
    double Result[ResultSize];
    Call_GET_CALCULATION(NULL, NULL, Request, "VOX+23", NULL, NULL, Result);
    Check("GET_CALCULATION",
          Result[ResultCode] == CodeCalculated && fabs(Result[ResultWeight] - 7.7124) < 1e-9);
    /* 0.0339962 * 600 + 6.254 = 26.65172. */
    Call_GET_CALCULATION_COMBI(NULL, NULL, Request, "VOX+23", NULL, NULL, Result);
    Check("GET_CALCULATION_COMBI",
          Result[ResultCode] == CodeCalculated && fabs(Result[ResultWeight] - 26.65172) < 1e-9);

    /* An exception inside becomes a code: here the humidity formula divides by zero. */
    double Cold[20];
    memcpy(Cold, Request, sizeof Cold);
    /* C cannot catch a C++ exception, so one that left the library would end the program. */
    Cold[RequestStream1 + InputTemperature] = -235.6;
    Call_GET_CALCULATION(NULL, NULL, Cold, "VOX+23", NULL, NULL, Result);
    Check("The code after a division by zero", Result[ResultCode] == CodeDivisionByZero);
    /* An exit status keeps only the low 8 bits, so a count of 256 would look like success. */
    return Failures > 0;
}
