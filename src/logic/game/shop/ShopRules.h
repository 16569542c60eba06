#pragma once

#include <vector>

struct VipPackageRules {
    static inline int m_iVipDailyFreePackageAwardBagSid = 0;
};

// Remembers whether the month card's offer still has to catch the eye, also while its screen is closed.
struct MonthCardRules {
    static inline bool isShowMonthAni = true; // true until the player has looked at what the month card brings
};

struct ExchangeGemRules {
    static inline int m_iHonourCoinExchangeGemRate = 10; // gems that the player gets for one honour coin
    static inline int m_iHonourCoinExchangeGemMax = 100;
};

struct DailySceneRules {
    static inline std::vector<int> m_pAward;
    static inline std::vector<int> m_pFirstChargeArray;
    static inline std::vector<int> m_pVipToFleetArray; // the VIP level that each of the saved fleets needs
};
