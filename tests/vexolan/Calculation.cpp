/*
 * Tests the single and the doubled calculation through the names the library exports, with request
 * and result passed as plain arrays of doubles. Request builds a complete valid request, With
 * changes elements in a copy, and Call runs a function on a result buffer filled beforehand with a
 * marker value. That buffer is longer than the result, so a test can see both what was written and
 * what was left alone. Two kinds of answer recur: a code, which says whether the calculation was
 * refused, and flags at the end of the result, which can be raised although the code is 0.
 */
#include "Calls.h"

#include <cmath>
#include <limits>

using TRequest = std::vector<double>;
using TResult = std::vector<double>;

// Fills the result buffers before a call. It must differ from 0, because a refusal writes zeros
// and the tests have to tell a written zero from an element that was not written.
static constexpr double Untouched = 7;

// The inputs of a stream with actual flow and relative humidity, as the program gives them
struct TStream {
    // Brace lists fill the fields in this order, so {1000, -12, 80} is 1000 m3/h at -12 degC with
    // 80 % humidity.
    double Flow;        // m3/h
    double Temperature; // degC
    double Humidity;    // %
};

static TRequest Request(double RekWidth, const TStream &Stream1, const TStream &Stream2)
{
    // The vector starts with zeros, so the alternative inputs (air pressure, standard flow,
    // humidity ratio) and the product number stay 0. A test that only clears one of the "Given"
    // elements therefore makes the library read a 0 in the other form.
    TRequest Values(20);
    Values[RequestRekWidth] = RekWidth;
    Values[RequestAltitudeGiven] = 1;
    Values[RequestAltitude] = 100;
    const std::pair<int, TStream> Streams[] = {{RequestStream1, Stream1}, {RequestStream2, Stream2}};
    // Both streams have the same layout, and First is where the block of a stream begins, so one
    // loop fills them both.
    for (const auto &[First, Stream] : Streams) {
        Values[First + InputActualFlowGiven] = 1;
        Values[First + InputActualFlow] = Stream.Flow;
        Values[First + InputRelativeHumidityGiven] = 1;
        Values[First + InputRelativeHumidity] = Stream.Humidity;
        Values[First + InputTemperature] = Stream.Temperature;
    }
    return Values;
}

// A request with some elements changed
static TRequest With(TRequest Values, std::initializer_list<std::pair<int, double>> Changes)
{
    // Values is a copy, so a shared request such as Winter stays as it is. When an element is
    // listed twice, the later change wins.
    for (const auto &[Element, Value] : Changes)
        Values[Element] = Value;
    return Values;
}

static TResult Call(const char *AFunction, const char *Model, const TRequest &Values)
{
    // The type comes from the declaration in the header, so the arguments below are checked
    // against it.
    auto *Function = Vexolan().Function<decltype(GET_CALCULATION)>(AFunction);
    // The buffer has to be longer than ResultSize, since tests read the elements behind the result
    // to see that they are still 7.
    TResult Result(101, Untouched);
    // If the function is not found, the result keeps its 7s and the expectations of the test fail,
    // instead of a call through a null pointer ending the whole run.
    if (Function)
        Function(nullptr, nullptr, Values.data(), Model, nullptr, nullptr, Result.data());
    return Result;
}

static TResult Single(const char *Model, const TRequest &Values)
{
    // The suffix is that of a 32-bit stdcall export: the bytes of the arguments, here seven of 4
    // bytes each.
    return Call("GET_CALCULATION@28", Model, Values);
}

static TResult Doubled(const char *Model, const TRequest &Values)
{
    return Call("GET_CALCULATION_COMBI@28", Model, Values);
}

static std::vector<int> Flags(const TResult &Result)
{
    // The flags are the last elements of the result, from FlagCondensation up to ResultSize. The
    // list comes out in ascending order, so expected lists must be written in that order too. A
    // buffer that was not written at all would show each flag as raised.
    std::vector<int> Raised;
    for (int Flag = FlagCondensation; Flag < ResultSize; ++Flag)
        if (Result[Flag] != 0)
            Raised.push_back(Flag);
    return Raised;
}

// Expects the code and zeros in all other elements.
static void ExpectOnlyCode(const TResult &Result, int Code)
{
    // The whole buffer is compared: the code, zeros up to ResultSize, and the marker 7 behind it.
    // This catches a partly filled answer as well as a write beyond the end.
    TResult Expected(101, Untouched);
    std::fill_n(Expected.begin(), ResultSize, 0);
    Expected[ResultCode] = Code;
    EXPECT_EQ(Result, Expected);
}

// Stream 1 is cold outdoor air and stream 2 is warm room air. Many tests start from this request
// and change single elements by With, so other values here change the expected numbers of all of
// them.
static const TRequest Winter = Request(600, {1000, -12, 80}, {1000, 22, 40});

TEST(Calculation, CondensesInWinter)
{
    // The tolerances are half a unit of the last decimal written, so 14.867 with 5e-4 accepts what
    // rounds to that number.
    const TResult Result = Single("VOX+23", Winter);
    EXPECT_EQ(Result[ResultCode], 0);
    EXPECT_EQ(Flags(Result), (std::vector<int>{FlagCondensation, FlagFrostRisk}));
    EXPECT_NEAR(Result[ResultWeight], 7.712, 5e-4);
    EXPECT_NEAR(Result[ResultOutlet1 + OutletTemperature], 14.867, 5e-4);
    EXPECT_NEAR(Result[ResultOutlet1 + OutletRelativeHumidity], 11.49, 5e-3);
    EXPECT_NEAR(Result[ResultOutlet1 + OutletPressureDrop], 349.79, 5e-3);
    EXPECT_NEAR(Result[ResultOutlet1 + OutletHeatFlow], 9.993, 5e-4);
    // The cold stream is only warmed, so no water falls out of it. Stream 2 cools down and loses
    // water, which is counted as negative, just as its heat flow is the negative of that of stream
    // 1.
    EXPECT_EQ(Result[ResultOutlet1 + OutletCondensate], 0);
    EXPECT_NEAR(Result[ResultOutlet2 + OutletTemperature], -0.409, 5e-4);
    EXPECT_NEAR(Result[ResultOutlet2 + OutletRelativeHumidity], 95.55, 5e-3);
    EXPECT_NEAR(Result[ResultOutlet2 + OutletPressureDrop], 394.77, 5e-3);
    EXPECT_NEAR(Result[ResultOutlet2 + OutletHeatFlow], -9.993, 5e-4);
    EXPECT_NEAR(Result[ResultOutlet2 + OutletCondensate], -3.631, 5e-4);
    // The first element behind the result must still hold the marker.
    EXPECT_EQ(Result[ResultSize], Untouched);
}

TEST(Calculation, TreatsTheStreamsAlike)
{
    const TResult Result = Single("VOX+23", Winter);
    // The same two streams in exchanged places. Each block of one result must then equal the block
    // of the other stream in the other result, and the flags, which do not tell the streams apart,
    // must be the same.
    const TResult Exchanged = Single("VOX+23", Request(600, {1000, 22, 40}, {1000, -12, 80}));
    EXPECT_EQ(Flags(Exchanged), Flags(Result));
    for (int Element = 0; Element <= InletDewPoint; ++Element)
        EXPECT_NEAR(Exchanged[ResultInlet1 + Element], Result[ResultInlet2 + Element], 1e-9) << Element;
    for (int Element = 0; Element <= OutletCondensateRate; ++Element)
        EXPECT_NEAR(Exchanged[ResultOutlet1 + Element], Result[ResultOutlet2 + Element], 1e-9) << Element;
}

TEST(Calculation, StaysDryInSummer)
{
    const TResult Result = Single("VUD+53", Request(700, {2400, 32, 40}, {2400, 26, 50}));
    EXPECT_EQ(Result[ResultCode], 0);
    EXPECT_EQ(Flags(Result), std::vector<int>());
    EXPECT_NEAR(Result[ResultWeight], 20.342, 5e-4);
    EXPECT_NEAR(Result[ResultOutlet1 + OutletTemperature], 27.615, 5e-4);
    EXPECT_NEAR(Result[ResultOutlet2 + OutletTemperature], 30.300, 5e-4);
    for (const int Outlet : {ResultOutlet1, ResultOutlet2}) {
        // Equal flows at similar temperatures give nearly the same pressure drop on both sides, so
        // one number with a wider tolerance serves for both.
        EXPECT_NEAR(Result[Outlet + OutletPressureDrop], 243.3, 0.05);
        // Without condensation there is no latent heat, so both efficiencies must be exactly the
        // same number and not merely close. For the same reason the humidity ratio of stream 1 is
        // the same at inlet and outlet.
        EXPECT_EQ(Result[Outlet + OutletEfficiency], Result[Outlet + OutletDryEfficiency]);
        EXPECT_EQ(Result[Outlet + OutletCondensate], 0);
    }
    EXPECT_EQ(Result[ResultOutlet1 + OutletHumidityRatio], Result[ResultInlet1 + InletHumidityRatio]);
}

TEST(Calculation, TakesInputsInEitherForm)
{
    // The first result supplies the inputs of the second request: its air pressure replaces the
    // altitude, its standard flow the actual flow of stream 1, and its humidity ratio the relative
    // humidity of stream 2. Both requests describe the same air, so all elements must agree up to
    // the rounding of the conversions.
    const TResult Expected = Single("VOX+23", Winter);
    const TResult Result = Single(
        "VOX+23",
        With(Winter, {{RequestAltitudeGiven, 0},
                      {RequestAirPressure, Expected[ResultAirPressure]},
                      {RequestStream1 + InputActualFlowGiven, 0},
                      {RequestStream1 + InputStandardFlow, Expected[ResultInlet1]},
                      {RequestStream2 + InputRelativeHumidityGiven, 0},
                      {RequestStream2 + InputHumidityRatio, Expected[ResultInlet2 + InletHumidityRatio]}}));
    for (int Element = 0; Element < ResultSize; ++Element)
        EXPECT_NEAR(Result[Element], Expected[Element], 1e-9) << Element;
}

TEST(Calculation, ChoosesTheModelByNameOrNumber)
{
    constexpr double NaN = std::numeric_limits<double>::quiet_NaN();
    // With number 0 the name decides. With number 1 the plate is 230 although the name VOX+27
    // stands for 271, so a number that fits goes before the name. Names must match exactly,
    // including case and blanks. 4294967297 is 2^32 + 1 and would become 1 if it were cut to 32
    // bits; 1e300 and NaN fit no integer type, so they must be sorted out before a conversion.
    const struct {
        const char *Model;
        double Number;
        double PlateA; // 0: no such model
    } Cases[] = {{"VOX+27", 0, 271},  {"VOX+27", 1, 230}, {"VOX+27", 9, 271}, {"", 2.9, 271}, {"", 35, 151},
                 {"VOX+27 ", 0, 0},   {"vox+27", 0, 0},   {"VOX+2", 0, 0},    {"", -0.5, 0},  {"", 10, 0},
                 {"", 4294967297, 0}, {"", 1e300, 0},     {"", NaN, 0}};
    for (const auto &[Model, Number, PlateA] : Cases) {
        SCOPED_TRACE(testing::Message() << Model << " " << Number);
        const TResult Result = Single(Model, With(Winter, {{RequestProductNumber, Number}}));
        if (PlateA > 0)
            EXPECT_EQ(Result[ResultPlateA], PlateA);
        else
            ExpectOnlyCode(Result, CodeUnknownModel);
    }
}

TEST(Calculation, StopsAtTheFirstRefusedInput)
{
    constexpr double NaN = std::numeric_limits<double>::quiet_NaN();
    // Limits apply to the value as given: 99.6 and 3000.4 are refused although they would round to
    // 100 and 3000. The cases that only clear a "Given" element are refused for the 0 that Request
    // leaves in the other form. At -235.6 degC the division fails before the range of temperatures
    // is looked at, hence its own code. In the last case both flows are wrong, and the code names
    // stream 1.
    const struct {
        std::vector<std::pair<int, double>> Inputs;
        int Code;
    } Cases[] = {
        {{{RequestRekWidth, 99.6}}, CodeRekWidth},
        {{{RequestRekWidth, 3000.4}}, CodeRekWidth},
        {{{RequestAltitude, 3000.5}}, CodeAltitude},
        {{{RequestAltitudeGiven, 0}}, CodeAirPressure},
        {{{RequestStream1 + InputActualFlow, 0}}, CodeActualFlow1},
        {{{RequestStream1 + InputActualFlowGiven, 0}}, CodeStandardFlow1},
        {{{RequestStream2 + InputActualFlow, NaN}}, CodeActualFlow2},
        {{{RequestStream2 + InputActualFlowGiven, 0}}, CodeStandardFlow2},
        {{{RequestStream1 + InputRelativeHumidityGiven, 0}, {RequestStream1 + InputHumidityRatio, -1}},
         CodeHumidityRatio1},
        {{{RequestStream1 + InputRelativeHumidity, 150}}, CodeRelativeHumidity1},
        {{{RequestStream2 + InputRelativeHumidityGiven, 0}, {RequestStream2 + InputHumidityRatio, -1}},
         CodeHumidityRatio2},
        {{{RequestStream2 + InputRelativeHumidity, -1}}, CodeRelativeHumidity2},
        // The humidity formula divides by the temperature plus 235.6.
        {{{RequestStream1 + InputTemperature, -235.6}}, CodeDivisionByZero},
        {{{RequestStream1 + InputActualFlow, 0}, {RequestStream2 + InputActualFlow, 0}}, CodeActualFlow1}};
    for (const auto &[Inputs, Code] : Cases) {
        SCOPED_TRACE(Code);
        TRequest Values = Winter;
        // With takes an initializer list, which cannot be made from the vector of a case, so the
        // changes are applied here.
        for (const auto &[Element, Value] : Inputs)
            Values[Element] = Value;
        ExpectOnlyCode(Single("VOX+23", Values), Code);
    }
}

TEST(Calculation, RefusesInputsThatDoNotFitTogether)
{
    // These inputs pass the first checks one by one and are refused later, when the inlet states
    // are known. Flows of 2100 and 1000 have a ratio of 2.1 one way and 0.48 the other, and both
    // are refused, while 0.51 and 1.99 are computed in the test of all models. The last case gives
    // a humidity ratio but is answered with the code for relative humidity, because the value
    // converted from it is above 100 %.
    const struct {
        TRequest Values;
        int Code;
    } Cases[] = {{Request(600, {1000, 95, 40}, {1000, 22, 40}), CodeTemperature1},
                 {Request(600, {1000, 22, 40}, {1000, -50.5, 40}), CodeTemperature2},
                 {Request(600, {2100, 5, 40}, {1000, 22, 40}), CodeVelocityRatio},
                 {Request(600, {1000, 5, 40}, {2100, 22, 40}), CodeVelocityRatio},
                 // 30 g/kg are more than air of 20 degC holds.
                 {With(Winter, {{RequestStream2 + InputRelativeHumidityGiven, 0},
                                {RequestStream2 + InputHumidityRatio, 30}}),
                  CodeRelativeHumidity2}};
    for (const auto &[Values, Code] : Cases) {
        const TResult Result = Single("VOX+23", Values);
        EXPECT_EQ(Result[ResultCode], Code);
        // Unlike a refusal at the first checks, this one leaves the inputs in the result; what
        // would have been calculated stays 0.
        EXPECT_EQ(Result[ResultRekWidth], 600);
        EXPECT_EQ(Result[ResultInlet2 + InletTemperature], Values[RequestStream2 + InputTemperature]);
        EXPECT_EQ(Result[ResultWeight], 0);
        EXPECT_EQ(Result[ResultInlet1 + InletMassFlow], 0);
        // Covers both outlet blocks and the flags behind them, 31 elements in all.
        EXPECT_EQ(TResult(Result.begin() + ResultOutlet1, Result.begin() + ResultSize), TResult(31));
    }
}

TEST(Calculation, RaisesFlags)
{
    // A flag is a warning: the code stays 0 and the results are there. The cases stand in pairs
    // around a limit, such as width 1000 without and 1001 with a flag, or 80 degC without and 80.1
    // with one. A difference of 0.000002 degC already counts as different temperatures. The low
    // humidities keep condensation from adding flags of its own.
    const struct {
        TRequest Values;
        std::vector<int> Flags;
    } Cases[] = {{Request(1000, {1000, 80, 5}, {1000, 70, 5}), {}},
                 {Request(1001, {1000, 80, 5}, {1000, 70, 5}), {FlagRekWidth}},
                 {Request(600, {1000, 20, 40}, {1000, 20, 40}), {FlagEqualTemperatures}},
                 {Request(600, {1000, 20, 40}, {1000, 20.000002, 40}), {}},
                 {Request(600, {1000, 80.1, 0}, {1000, 70, 0}), {FlagTemperature1}},
                 {Request(600, {1000, 85, 0}, {1000, 81, 0}), {FlagTemperature1, FlagTemperature2}},
                 {Request(600, {1300, 22, 20}, {1300, 20, 20}), {FlagPressureDrop}}};
    for (const auto &[Values, Expected] : Cases) {
        const TResult Result = Single("VOX+23", Values);
        EXPECT_EQ(Result[ResultCode], 0);
        EXPECT_EQ(Flags(Result), Expected) << Values[RequestRekWidth];
    }
}

TEST(Calculation, HasNoEfficiencyBetweenEqualTemperatures)
{
    // Efficiency relates to the difference of the inlet temperatures, which is 0 here. The answer
    // has to be 0 instead of a division by zero, while the other values, such as the outlet flow,
    // are still calculated.
    const TResult Result = Single("VOX+23", Request(600, {1000, 20, 40}, {1000, 20, 40}));
    EXPECT_EQ(Result[ResultInlet2 + InletTemperature], 20);
    EXPECT_NEAR(Result[ResultOutlet1 + OutletFlow], 1000, 1e-6);
    for (const int Outlet : {ResultOutlet1, ResultOutlet2})
        for (const int Element : {OutletEfficiency, OutletDryEfficiency, OutletHeatFlow})
            EXPECT_EQ(Result[Outlet + Element], 0);
}

// These models are listed, but have no coefficients.
TEST(Calculation, AnswersThreeModelsWithWeightOnly)
{
    const std::pair<const char *, double> Weights[] = {
        {"VOX+39-XXX-22", 14.1773}, {"VOX+53-XXX-22", 20.948}, {"VOT+31", 8.48966822}};
    for (const auto &[Model, Weight] : Weights) {
        const TResult Result = Single(Model, Request(600, {1000, 20, 40}, {1000, 0, 40}));
        EXPECT_EQ(Result[ResultCode], 0) << Model;
        EXPECT_EQ(Flags(Result), std::vector<int>()) << Model;
        EXPECT_NEAR(Result[ResultWeight], Weight, 1e-9) << Model;
        EXPECT_EQ(Result[ResultOutlet1 + OutletTemperature], 0) << Model;
        EXPECT_EQ(Result[ResultOutlet1 + OutletPressureDrop], 0) << Model;
        // With no temperature calculated, the outlet counts as 0 degC, and the flow follows from
        // it: 1000 m3/h at 20 degC shrink to 1000 * 273.15 / 293.15 = 931.7755.
        EXPECT_NEAR(Result[ResultOutlet1 + OutletFlow], 931.7755, 1e-4) << Model;
    }
}

TEST(Calculation, WeighsModelsByTheirLines)
{
    const std::pair<const char *, double> Weights[] = {
        {"VYN+5", 2.67479041}, {"VOT+15", 4.7591222775}, {"VYN+10_29", 5.884538902}};
    for (const auto &[Model, Weight] : Weights)
        EXPECT_NEAR(Single(Model, Request(500, {500, 20, 40}, {500, 0, 40}))[ResultWeight], Weight, 1e-7)
            << Model;
}

// Every model over its range of widths, flows and states
TEST(Calculation, ComputesEveryModelEverywhere)
{
    auto *GetProducts = Vexolan().Function<decltype(GET_PRODUCTS)>("GET_PRODUCTS");
    ASSERT_TRUE(GetProducts);
    char Text[1410];
    const QList<QByteArray> Lines = QByteArray(GetProducts(Text)).split('\n');
    for (int Line = 1; Line <= 30; ++Line) {
        // The name is what stands before the first comma.
        const QByteArray Model = Lines[Line].split(',').first();
        for (const double Width : {100, 750, 3000})
            for (const double Flow : {1, 100, 10000})
                for (const double Ratio : {0.51, 1.0, 1.99})
                    for (const double T1 : {-50, -5, 20, 90})
                        for (const double T2 : {-50, 0, 26, 90})
                            for (const double Humidity : {0, 1, 45, 100}) {
                                const TRequest Values =
                                    Request(Width, {Flow * Ratio, T1, 100 - Humidity}, {Flow, T2, Humidity});
                                const TResult Result = Single(Model, Values);
                                // ASSERT ends the test at the first failure; with 51840
                                // combinations, EXPECT could flood the output.
                                ASSERT_EQ(Result[ResultCode], 0)
                                    << Model.data() << testing::PrintToString(Values);
                            }
    }
}

TEST(Calculation, AnswersHostileRequestsWithFailure)
{
    constexpr double Infinity = std::numeric_limits<double>::infinity();
    constexpr double NaN = std::numeric_limits<double>::quiet_NaN();
    // Both flows are infinite, so their ratio is no number and a comparison with limits cannot be
    // relied on. It has to end in the general failure code.
    const TRequest Endless = With(
        Winter, {{RequestStream1 + InputActualFlow, Infinity}, {RequestStream2 + InputActualFlow, Infinity}});
    EXPECT_EQ(Single("VOX+23", Endless)[ResultCode], CodeFailure);
    EXPECT_EQ(Doubled("VOX+23", Endless)[ResultCode], CodeFailure);
    // A temperature that is no number gets the general failure code, whereas such a flow is
    // already refused with the code of its input.
    const TRequest NoNumber = With(Winter, {{RequestStream1 + InputTemperature, NaN}});
    EXPECT_EQ(Single("VOX+23", NoNumber)[ResultCode], CodeFailure);

    // The vapour alone has 1228.3015 Pa, and no outlet state is humid enough.
    const TRequest AllVapour = With(Request(600, {1000, 0, 50}, {1000, 10, 100}),
                                    {{RequestAltitudeGiven, 0}, {RequestAirPressure, 1228.303}});
    // Only about 0.0015 Pa are left for the dry air, so the humidity ratio, 0.622 * 1228.3015 /
    // 0.0015, is around half a million.
    ExpectOnlyCode(Single("VOX+23", AllVapour), CodeFailure);

    // A null name is a failure, whereas an empty or misspelt one is an unknown model.
    ExpectOnlyCode(Single(nullptr, Winter), CodeFailure);
    auto *Calculate = Vexolan().Function<decltype(GET_CALCULATION)>("GET_CALCULATION@28");
    TResult Result(101, Untouched);
    // Call cannot pass null arrays, so the function is called directly.
    Calculate(nullptr, nullptr, nullptr, "VOX+23", nullptr, nullptr, Result.data());
    ExpectOnlyCode(Result, CodeFailure);
    // Without a result array there is nowhere to put a code; the call only has to return.
    Calculate(nullptr, nullptr, Winter.data(), "VOX+23", nullptr, nullptr, nullptr);
}

TEST(DoubledStack, IsComputedAsOneWideStack)
{
    const TResult Result = Doubled("VOX+23", Winter);
    // Two packs of 600 count as one stack of 2 * 600 - 10 = 1190.
    const TResult Wide = Single("VOX+23", With(Winter, {{RequestRekWidth, 1190}}));
    const TResult Pack = Single("VOX+23", Winter);
    EXPECT_EQ(Result[ResultCode], 0);
    EXPECT_EQ(Flags(Result), (std::vector<int>{FlagCondensation, FlagFrostRisk, FlagRekWidth}));
    EXPECT_EQ(Result[ResultRekWidth], 600);
    // The weight has a line of its own over the width of one pack: 0.0339962 * 600 + 6.254 =
    // 26.65172.
    EXPECT_NEAR(Result[ResultWeight], 0.0339962 * 600 + 6.254, 1e-9);
    // The inlet velocity is that of a single pack, but the outlet values are those of the wide
    // stack. The pressure drop is that of the wide stack times 1.112.
    EXPECT_EQ(Result[ResultInlet1 + InletVelocity], Pack[ResultInlet1 + InletVelocity]);
    EXPECT_EQ(Result[ResultOutlet1 + OutletVelocity], Wide[ResultOutlet1 + OutletVelocity]);
    EXPECT_EQ(Result[ResultOutlet1 + OutletTemperature], Wide[ResultOutlet1 + OutletTemperature]);
    EXPECT_NEAR(Result[ResultOutlet2 + OutletPressureDrop], Wide[ResultOutlet2 + OutletPressureDrop] * 1.112,
                1e-9);
}

TEST(DoubledStack, HasItsOwnWidthsAndModels)
{
    const TRequest Summer = Request(505, {1000, 32, 40}, {1000, 26, 50});
    // 505 makes a stack of 2 * 505 - 10 = 1000, which is the widest VOX+23 without a flag; 506
    // makes 1002 and raises it.
    EXPECT_EQ(Flags(Doubled("VOX+23", Summer)), std::vector<int>());
    EXPECT_EQ(Flags(Doubled("VOX+23", With(Summer, {{RequestRekWidth, 506}}))),
              std::vector<int>{FlagRekWidth});
    EXPECT_EQ(Doubled("VOX+23", With(Summer, {{RequestRekWidth, 1500}}))[ResultCode], 0);
    // The upper limit for one pack is 1500 here, half of what a single stack may have.
    ExpectOnlyCode(Doubled("VOX+23", With(Summer, {{RequestRekWidth, 1500.5}})), CodeRekWidth);
    ExpectOnlyCode(Doubled("VOX+23", With(Summer, {{RequestRekWidth, 99.9}})), CodeRekWidth);

    // VOT+15 is known to the single calculation but not to this one, and a product number without
    // a name does not choose a model here.
    ExpectOnlyCode(Doubled("VOT+15", Summer), CodeUnknownModel);
    ExpectOnlyCode(Doubled("", With(Summer, {{RequestProductNumber, 1}})), CodeUnknownModel);

    // A model without a doubled stack has a flag for an answer.
    const TResult Refused = Doubled("VYN+20", Summer);
    // The code is 0 although nothing was calculated: the plate and inlet data are filled in,
    // weight and outlets are 0, and only the flag tells of the refusal.
    EXPECT_EQ(Refused[ResultCode], 0);
    EXPECT_EQ(Flags(Refused), std::vector<int>{FlagRekWidth});
    EXPECT_EQ(Refused[ResultPlateA], 138);
    EXPECT_EQ(Refused[ResultInlet1 + InletTemperature], 32);
    EXPECT_EQ(Refused[ResultWeight], 0);
    // The range ends before the flags, because one of them is raised.
    EXPECT_EQ(TResult(Refused.begin() + ResultOutlet1, Refused.begin() + FlagCondensation), TResult(24));
}

TEST(Library, TellsWhatIsMissing)
{
    EXPECT_TRUE(Vexolan().IsLoaded());
    // The type given does not matter, since the pointer is only tested and not called.
    EXPECT_FALSE(Vexolan().Function<void()>("GET_FANS@28"));

    TLibrary Missing("missing.dll");
    EXPECT_FALSE(Missing.IsLoaded());
    // A lookup in a library that was not loaded must give null as well.
    EXPECT_FALSE(Missing.Function<void()>("GET_CALCULATION@28"));
}
