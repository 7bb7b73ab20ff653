#pragma once

#include <QString>

// A shared library that is loaded while the program runs and stays until it ends.
//
// Libraries and functions are asked for by the names that their makers gave them elsewhere: "vexolan.dll"
// is libvexolan.so beside the program, and "GET_CALCULATION@28" its function GET_CALCULATION. What is missing
// is null, and one line on standard error says why.
class TLibrary {
public:
    explicit TLibrary(const QString &AFileName);

    static QString FilePath(const QString &AFileName); // where it is looked for

    bool IsLoaded() const { return FHandle != nullptr; }

    template<class TFunction>
    TFunction *Function(const QByteArray &AName) const
    {
        return reinterpret_cast<TFunction *>(Symbol(AName));
    }

private:
    void *Symbol(const QByteArray &AName) const;

    void *FHandle;
};
