#pragma once

#include <string>
#include <utility>
#include <vector>

// Requests and answers of the sample calculators: objects without objects inside. Other libraries for them
// would take longer to load than the calculators to reckon.

class TPozadavek {
public:
    explicit TPozadavek(const std::string &AJson);

    double Cislo(const std::string &ANazev) const; // 0 without such a number

private:
    std::vector<std::pair<std::string, std::string>> FCleny;
};

std::string DejJson(const std::vector<std::pair<const char *, double>> &ACleny);
