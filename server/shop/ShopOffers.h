#pragma once

#include "server/Records.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace practice {

// The market's price for these rewards, in gems; resources cost as much as the cheapest crates that hold them. Most
// offers take their prices from this, so that no offer makes another one pointless.
double worthOf(const std::vector<RewardState>& rewards);

// How much of their worth the goods of an offer cost, in percent
inline constexpr int honourShare = 8, vipShare = 40, offerShare = 50, quartermasterShare = 60, saleShare = 70, tokenShare = 50;
int priceOf(const std::vector<RewardState>& rewards, int share);
int coinsFor(const std::vector<RewardState>& rewards);

constexpr int contentOffset = 5000; // added to a prop's sid, gives the sid of the bag with its content

// An offer: so many props of one kind
struct Good {
    std::vector<RewardState> content() const { return { { 8, count, sid } }; }

    int sid = 0;
    int count = 1;
};

// Sids of props that are cheaper for a while; the sets take turns. None of them is in dailyDiscounts, which would show
// the sale price as the usual one.
inline const std::set<int> offerSales[] {
    { 1103, 1503, 2011, 2046, 3009, 4003 },
    { 1203, 1303, 2043, 3021, 3031, 4003 },
    { 1403, 1503, 2015, 2044, 3032, 3051 },
};
// By a prop's sid: how many each player can buy until the next offers come.
inline const std::map<int, int> limitedOffers { { 8001, 5 }, { 8002, 3 }, { 8003, 1 } };
// By a prop's sid: how many are cheaper for each player today. Each day has the next map.
inline const std::map<int, int> dailyDiscounts[] {
    { { 2021, 3 }, { 2042, 2 }, { 1102, 1 }, { 4001, 5 } },
    { { 2022, 3 }, { 2018, 5 }, { 1502, 1 }, { 2051, 5 } },
    { { 2041, 5 }, { 2045, 3 }, { 1202, 1 }, { 4002, 2 } },
    { { 2019, 2 }, { 2061, 3 }, { 1302, 1 }, { 2052, 3 } },
};

// What the quartermaster sells for gems and for honour coins. The rows take turns.
inline constexpr Good forGems[][4] = {
    { { 2021, 10 }, { 2018, 5 }, { 4002, 2 }, { 2051, 5 } },
    { { 2022, 5 }, { 2041, 5 }, { 4001, 10 }, { 902, 20 } },
    { { 2009, 10 }, { 4003, 1 }, { 2018, 10 }, { 2021, 5 } },
};
inline constexpr Good forHonour[][3] = {
    { { 4003, 1 }, { 2022, 5 }, { 2009, 10 } },
    { { 4002, 3 }, { 2021, 20 }, { 2051, 10 } },
};

// The sid of the first weekly package: packages 1 to 8 are for each day, 11 to 16 for each week.
inline constexpr int firstWeekly = 11;
// What VIP players find in their packages, as award lists. The prices stand in the static data.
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

// The special package, for every VIP level. The game names it by the sid of its first prop.
inline constexpr int specialPackage = 2022;
inline constexpr const char* specialPackageContent = "8,2022,3:8,2018,5:8,2021,5";

// The content of the package that a player can buy once for each VIP level
inline std::string vipOfferContent(int level)
{
    std::string number = std::to_string(level);
    return "5," + std::to_string(20000 * level) + ":8,2021," + number + ":8,2018," + number + ":8,2051," + number;
}

} // namespace practice
