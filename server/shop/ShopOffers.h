#pragma once

#include "server/Records.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace practice {

// What the market asks for these rewards, in gems, and the cheapest crates for resources. All offers take their prices
// from it, so that none makes another one pointless.
double worthOf(const std::vector<RewardState>& rewards);

// The part of its worth that an offer costs, in percent
inline constexpr int honourShare = 8, vipShare = 40, offerShare = 50, quartermasterShare = 60, saleShare = 70, tokenShare = 50;
int priceOf(const std::vector<RewardState>& rewards, int share);
int coinsFor(const std::vector<RewardState>& rewards); // of honour

constexpr int contentOffset = 5000; // from a prop to the bag of what it holds

// Some pieces of one prop
struct Good {
    std::vector<RewardState> content() const { return { { 8, count, sid } }; }

    int sid = 0;
    int count = 1;
};

// By sid: what is cheaper for a while, what is sold in a limited number, and how many are cheaper for today. The first and
// the last go by turns; nothing is in both, so that the price they are compared with is the market's.
inline const std::set<int> offerSales[] {
    { 1103, 1503, 2011, 2046, 3009, 4003 },
    { 1203, 1303, 2043, 3021, 3031, 4003 },
    { 1403, 1503, 2015, 2044, 3032, 3051 },
};
inline const std::map<int, int> limitedOffers { { 8001, 5 }, { 8002, 3 }, { 8003, 1 } };
inline const std::map<int, int> dailyDiscounts[] {
    { { 2021, 3 }, { 2042, 2 }, { 1102, 1 }, { 4001, 5 } },
    { { 2022, 3 }, { 2018, 5 }, { 1502, 1 }, { 2051, 5 } },
    { { 2041, 5 }, { 2045, 3 }, { 1202, 1 }, { 4002, 2 } },
    { { 2019, 2 }, { 2061, 3 }, { 1302, 1 }, { 2052, 3 } },
};

// What the quartermaster sells for gems and for honour, by turns
inline constexpr Good forGems[][4] = {
    { { 2021, 10 }, { 2018, 5 }, { 4002, 2 }, { 2051, 5 } },
    { { 2022, 5 }, { 2041, 5 }, { 4001, 10 }, { 902, 20 } },
    { { 2009, 10 }, { 4003, 1 }, { 2018, 10 }, { 2021, 5 } },
};
inline constexpr Good forHonour[][3] = {
    { { 4003, 1 }, { 2022, 5 }, { 2009, 10 } },
    { { 4002, 3 }, { 2021, 20 }, { 2051, 10 } },
};

// What VIP players find in their packages, as award lists: 1 to 8 each day, 11 to 16 each week. The data has their prices.
inline constexpr int firstWeekly = 11;
inline const std::map<int, std::string> packageContents {
    { 1, "5,50000:8,2051,1" },
    { 2, "1,20000:3,10000:8,2018,2" },
    { 3, "2,30000:8,2001,3:8,2044,2" },
    { 4, "8,2018,3:8,2041,3:8,2044,3" },
    { 5, "1,100000:2,100000:8,2045,3" },
    { 6, "8,2021,20:8,2022,5:8,2052,2" },
    { 7, "5,500000:8,2019,3:8,2042,3" },
    { 8, "8,4003,4:8,2022,14:8,2009,25" },
    { 11, "1,200000:3,100000:8,2018,10" },
    { 12, "1,200000:2,200000:8,2045,6" },
    { 13, "8,2021,50:8,2022,10" },
    { 14, "8,2009,750" },
    { 15, "8,4003,8:8,2022,48:5,2000000" },
    { 16, "8,4003,15:8,2009,100:8,2022,42:5,5000000" },
};

// The package of the week, for every VIP level. Its first item names it.
inline constexpr int specialPackage = 2022;
inline constexpr const char* specialPackageContent = "8,2022,3:8,2018,5:8,2021,5";

// The package that a VIP level brings once
inline std::string vipOfferContent(int level)
{
    std::string number = std::to_string(level);
    return "5," + std::to_string(20000 * level) + ":8,2021," + number + ":8,2018," + number + ":8,2051," + number;
}

} // namespace practice
