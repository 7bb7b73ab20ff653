#include "Vexolan.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <vector>

static void Require(bool Condition)
{
    if (!Condition)
        std::abort();
}

// Looks for requests that hang or crash the library of heat exchangers or give a wrong kind of answer:
// tests/fuzz/run Vexolan 300. An input holds the 20 elements of the request; what follows is the name of the
// model.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t *Data, std::size_t Size)
{
    std::vector<double> Request(20);
    const std::size_t RequestSize = std::min(Size, Request.size() * sizeof(double));
    if (RequestSize > 0)
        std::memcpy(Request.data(), Data, RequestSize);
    std::vector<char> Model(Data + RequestSize, Data + Size);
    Model.push_back(0);

    for (const auto Call : {GET_CALCULATION, GET_CALCULATION_COMBI}) {
        std::vector<double> Result(ResultSize, NAN);
        Call(nullptr, nullptr, Request.data(), Model.data(), nullptr, nullptr, Result.data());
        const int Code = int(Result[ResultCode]);
        Require(Code >= CodeCalculated && Code <= CodeFailure);
        Require(Code != CodeCalculated ||
                std::all_of(Result.begin(), Result.end(), [](double Value) { return std::isfinite(Value); }));
    }

    std::vector<double> Standards(5);
    GET_STANDARDS(nullptr, nullptr, Model.data(), nullptr, nullptr, Standards.data());
    std::vector<char> Products(1410), Accessories(11);
    Require(GET_PRODUCTS(Products.data())[1409] == 0);
    Require(GET_ACCESSORY(nullptr, Accessories.data())[10] == 0);
    return 0;
}
