#pragma once

#include <vector>

// Tables of the static data. Each screen inherits its own.

struct VipPackageRules {
    static inline int m_iVipDailyFreePackageAwardBagSid = 0;
};

// What the month card's offer keeps while its screen is closed.
struct MonthCardRules {
    static inline bool isShowMonthAni = true; // it draws the player's eye until he has looked at what it brings
};

struct ExchangeGemRules {
    static inline int m_iHonourCoinExchangeGemRate = 10; // gems for a coin
    static inline int m_iHonourCoinExchangeGemMax = 100;
};

struct DailySceneRules {
    static inline std::vector<int> m_pAward;
    static inline std::vector<int> m_pFirstChargeArray;
    static inline std::vector<int> m_pVipToFleetArray; // the VIP level that each preset needs
};
