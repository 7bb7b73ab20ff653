#pragma once

// Where a long operation reports how far it has come. Implemented by the progress gauge.
class Iqrv_Progress {
public:
    virtual ~Iqrv_Progress() = default;
    virtual void SetMaxValue(double AValue) = 0;
    virtual void SetCurValue(double AValue) = 0;
    virtual void AddProgress(double AValue) = 0;
    virtual double GetMaxValue() const = 0;
    virtual double GetCurValue() const = 0;
};
