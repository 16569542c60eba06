#pragma once

#include "game/alliancewar/AllianceProp.h"
#include "game/alliancewar/AllianceWarResourceDonateRank.h"
#include "game/alliancewar/AllianceWarRules.h"

#include <array>
#include <cstdint>
#include <vector>

namespace client {
class IoBuffer;
}

// The material that an alliance has collected for its wars, the lists of donors, and the shop in which members spend their points
class AllianceWarResource : public AllianceWarResourceRules {
public:
    enum RankType { Day = 1, Week, Month, Total };
    using Ranks = std::vector<engine::Ref<AllianceWarResourceDonateRank>>;
    using Shop = std::vector<engine::Ref<AllianceProp>>;

    void bytesRead(client::IoBuffer* buffer);
    void byteReadShop(client::IoBuffer* buffer);
    void backPushAllianceResourceData(client::IoBuffer* buffer);
    void backPushAllianceResourcePersonalData(client::IoBuffer* buffer);
    void donateRankBackPush(client::IoBuffer* buffer); // adds what one member has given, or removes one who has left

    std::int64_t getAllianceCollect() const { return m_allianceCollect; }
    std::int64_t getAllianceTechnologePoint() const { return m_allianceTechnologePoint; }
    int getPersonalIntegral() const { return m_personalIntegral; }
    int getDonateCount() const { return m_donateCount; } // how often the player has donated today
    void setDonateCount(int donateCount) { m_donateCount = donateCount; }
    int getGemCost() const; // price of the player's next donation
    static int getDonateLimitCount() { return static_cast<int>(gemCostArray.size()); }
    const Ranks* getRankArrayByType(int type) const; // null if the type is no RankType
    const Shop& getAllianceShopPropArray() const { return m_shop; }
    AllianceProp* getAlliancePropBySid(int sid) const;

private:
    static void sort(Ranks& ranks);

    std::int64_t m_allianceCollect = 0;
    std::int64_t m_allianceTechnologePoint = 0;
    int m_personalIntegral = 0;
    int m_donateCount = 0;
    std::array<Ranks, Total> m_ranks;
    Shop m_shop;
};
