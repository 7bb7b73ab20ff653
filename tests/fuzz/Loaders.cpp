/*
 * Registers the framework and sample classes once per process, then hands each input to
 * LoadStoredInput and aborts when that returns false, which the fuzzer reports as a crash.
 */
#include "qrv_RegisterClasses.h"
#include "SampleObjects.h"
#include "StoredInput.h"

#include <cstdlib>

// Feeds the list loaders with altered files: tests/fuzz/run Loaders 300
extern "C" int LLVMFuzzerTestOneInput(const unsigned char *AData, std::size_t ASize)
{
    static const bool Registered = [] {
        RegisterFrameworkClasses();
        RegisterSampleClasses();
        return true;
    }();
    if (Registered && !LoadStoredInput(QByteArray(reinterpret_cast<const char *>(AData), qsizetype(ASize))))
        std::abort();
    return 0;
}
