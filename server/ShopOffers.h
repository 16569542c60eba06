#pragma once

#include <map>
#include <string>

namespace practice {

// By sid: what is cheaper for a while, with its price in gems, and what is sold in a limited number.
inline const std::map<int, int> salePrices { { 1102, 60 }, { 1502, 60 }, { 2019, 35 }, { 2052, 25 }, { 3009, 70 }, { 4002, 55 } };
inline const std::map<int, int> limitedOffers { { 8001, 5 }, { 8002, 3 }, { 8003, 1 } };

// Cheaper for today, and only so many
struct Discount {
    int price = 0;
    int most = 0;
};
inline const std::map<int, Discount> discounts { { 2021, { 8, 3 } }, { 2042, { 9, 2 } }, { 1103, { 350, 1 } }, { 4001, { 10, 5 } } };

// What VIP players find in their packages, as award lists: 1 to 8 each day, 11 to 16 each week.
inline constexpr int firstWeekly = 11;
inline const std::map<int, std::string> packageContents {
    { 1, "5,20000:8,2051,1" },
    { 2, "1,20000:3,10000:8,2018,2" },
    { 3, "2,30000:8,2001,3:8,2044,2" },
    { 4, "8,2018,3:8,2041,3:8,2044,3" },
    { 5, "1,100000:2,100000:8,2045,3" },
    { 6, "8,2021,5:8,2022,2:8,2052,1" },
    { 7, "5,500000:8,2019,3:8,2042,3" },
    { 8, "8,4003,2:8,2022,5:8,2009,10" },
    { 11, "1,200000:3,100000:8,2018,10" },
    { 12, "1,200000:2,200000:8,2045,6" },
    { 13, "8,2021,20:8,2022,5" },
    { 14, "8,2009,30:8,3060,3" },
    { 15, "8,4003,8:8,2022,20:5,2000000" },
    { 16, "8,4003,15:8,2009,100:8,2022,40:5,5000000" },
};

// The package of the week, for every VIP level. Its first item names it.
inline constexpr int specialPackage = 2022;
inline constexpr int specialPackagePrice = 120;
inline constexpr const char* specialPackageContent = "8,2022,3:8,2018,5:8,2021,5";

// The package that a VIP level brings once
constexpr int vipOfferPrice(int level) { return 40 * level; }
inline std::string vipOfferContent(int level)
{
    std::string number = std::to_string(level);
    return "5," + std::to_string(20000 * level) + ":8,2021," + number + ":8,2018," + number + ":8,2051," + number;
}

} // namespace practice
