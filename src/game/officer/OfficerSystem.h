#pragma once

#include "game/officer/OfficerSystemRules.h"
#include "sample/officer/BookShelfInfo.h"
#include "sample/officer/OfficerEquipMaterial.h"
#include "sample/officer/OfficerFormation.h"
#include "sample/officer/OfficerInfo.h"
#include "sample/officer/OfficerMine.h"
#include "sample/officer/OfficerShopProp.h"
#include "sample/role/PlayerPart.h"

#include <cstdint>
#include <map>
#include <vector>

namespace engine {
class Label;
}

// The player's officers, their chips and places in the fleet, and all that the officers' house has of him: its boxes and
// shop, the library, the field guide, formations, mines and duels.
//
// OfficerHandler sends the orders, OfficerPort hears the server's news. Both change this and fire one of the events, all by
// change(nullptr, code) if nothing else is said: screens keep ids and draw anew what they find here. What a player has won
// is shown by the order's answer (OfficerAward), never by a screen that hears an event.
class OfficerSystem : public PlayerPart, public OfficerSystemRules {
public:
    static constexpr int eventState = 1541; // officers, chips and all else, be it new chips or a new day
    static constexpr int eventSummoned = 1542;
    static constexpr int eventPlaces = 1543; // the server has changed who stands where
    static constexpr int eventTrained = 1544;
    static constexpr int eventPromoted = 1546;
    static constexpr int eventRead = 1547; // a reading has begun
    static constexpr int eventCompiled = 1548;
    static constexpr int eventInUse = 1550; // combination skills
    static constexpr int eventDismissed = 1551;
    static constexpr int eventGuideSkipped = 1552;
    static constexpr int eventGuideNotSkipped = 1553;
    static constexpr int eventBought = 1554;
    static constexpr int eventShop = 1555; // other goods
    static constexpr int eventFieldGuide = 1556;
    static constexpr int eventHighSearch = 1557; // one is made, or the searches are counted anew
    static constexpr int eventMineStarted = 1558;
    static constexpr int eventMineEnded = 1559;
    static constexpr int eventDeepDig = 1560;
    static constexpr int eventMines = 1561;
    static constexpr int eventSuperChip = 1562;
    static constexpr int eventAwakened = 1564;
    static constexpr int eventBubbles = 1566; // of awakening and super chips
    static constexpr int eventBox = 1568; // is opened
    static constexpr int eventShowOver = 1569; // an award show that stands open makes room for the next
    static constexpr int eventFreeChances = 1570; // the main screen counts them
    static constexpr int eventFormations = 1571;
    static constexpr int eventFormationActivated = 1572;
    static constexpr int eventFormationUpgraded = 1573;
    static constexpr int eventPlacesRefused = 1574; // the old ones hold

    // Whether an event can mean that he has others, or that one of them looks different now
    static bool changesOfficers(int code);

    static constexpr int searchItem = 3094;
    static constexpr int highSearchItem = 3149;
    static constexpr int tenSearchesItem = 3150;
    static constexpr int mostOfficers = 200;
    static constexpr int superChipLevel = 90; // of an officer, from which he takes them and can awake

    using Officers = std::vector<engine::Ref<OfficerInfo>>;

    static OfficerSystem& instance() { return ofPlayer<OfficerSystem>(); }

    OfficerSystem();

    // Officers' names have the colour of their quality.
    static void setLabelColor(engine::Label* label, int quality);

    // Whatever the server sends of them
    void bytesRead(client::IoBuffer& buffer) override; // the state, the mines and the formations
    void takeOver(const PlayerPart& before) override;
    void bytesReadOfficerSystem(client::IoBuffer* buffer); // the state
    void bytesReadOfficers(client::IoBuffer* buffer);
    void bytesReadOfficersInUse(client::IoBuffer* buffer);
    void bytesReadActiveSkillEffect(client::IoBuffer* buffer);
    void bytesReadBookShelfInfo(client::IoBuffer* buffer);
    void bytesReadShopProp(client::IoBuffer* buffer); // with the time of the next goods
    void bytesReadOfficerFAQ(client::IoBuffer* buffer);
    void bytesReadOfficerMineData(client::IoBuffer* buffer);
    void bytesReadOfficerFormationData(client::IoBuffer* buffer);
    void bytesReadSearchLimits(client::IoBuffer* buffer);

    // Anybody's officers and chips
    static Officers getNewOfficerArrayWithData(client::IoBuffer* buffer, bool withEquip = true);
    static Officers getNewOfficerArrayIncludingPositionInfoWithData(client::IoBuffer* buffer, bool withEquip = true);
    static Officers getNewOfficerChipsArrayWithData(client::IoBuffer* buffer);

    // His officers. One that he has already stays the same object.
    OfficerInfo* getTheOfficerInfoWithId(int id) const;
    Officers getTheOfficersArray() const; // the best first, before them those in the fleet
    const Officers& getTheOfficersInUseArray() const { return m_theOfficersInUseArray; }
    int getTheNumberOfCardsAvailableForPromotingTheOfficerRankWithOfficerSid(int sid) const;
    static bool isRankCard(const OfficerInfo& officer);
    Officers getTheOfficerArrayCanIntensifyEquip() const;
    Officers getTheOfficerArrayCanAwake() const;
    bool getIsHaveOfficerCanEquip() const;
    int getLeadershipIncreased() const { return m_leadershipIncreased; } // ships more in each fleet
    void updateTheOfficersInfoWithNewOfficersArray(const Officers& officers);
    void removeTheOfficerInfoWithId(int id);

    // Those whom he can do without: the least first
    Officers getTheCandidateForDisbandOfficersArray() const;
    Officers getTheAutoSelectedForDisbandOfficersArray() const; // as many as there are slots
    int getTheExpToGetForDisbandOfficersWithOfficerIdArray(const std::vector<int>& ids) const;
    int getTheOfficerSpiritToGetForDisbandOfficersWithOfficerIdArray(const std::vector<int>& ids) const;

    // Chips, by their own sids
    OfficerInfo* getTheOfficersArray(int chipSid) const;
    Officers getTheOfficerChipsArray() const; // those first that make an officer
    void updateTheOfficerChipsInfoWithNewChipsArray(const Officers& chips, bool add);
    void updateTheOfficerChipsInfoWithSummonedOfficerArray(const Officers& officers);

    // What officers cost and bring
    static int theExpLimit(); // of the pool
    static int getOfficerTotalFeat(const OfficerInfo& officer); // that he has learned since his first level
    int getCurExpInPool() const { return m_curExpInPool; }
    void setCurExpInPool(int exp) { m_curExpInPool = exp; }
    std::int64_t getCurOfficerSpiritAmount() const { return m_curOfficerSpiritAmount; }
    void setCurOfficerSpiritAmount(std::int64_t amount) { m_curOfficerSpiritAmount = amount; }

    // Recruiting
    struct OfficerBoxTimes {
        int sid;
        int times; // that it has been opened in this period
    };
    const std::vector<OfficerBoxTimes>& getTheOfficerBoxSidsAndTimeArray() const { return m_theOfficerBoxSidsAndTimeArray; }
    int getTimeofTheOfficerBoxSidsAndTimeArray(int boxSid) const;
    void replaceTheOfficerBoxSidsAndTimeArray(int boxSid, int times);
    bool getIsFirstGetAdvanceSearch() const { return m_isFirstGetAdvanceSearch; } // ten high searches are free
    void setIsFirstGetAdvanceSearch(bool isFirst) { m_isFirstGetAdvanceSearch = isFirst; }
    int getLowSearchCurrentCount() const { return m_lowSearches.current; }
    int getLowSearchTotalCount() const { return m_lowSearches.total; }
    int getHighSearchCurrentCount() const { return m_highSearches.current; }
    int getHighSearchTotalCount() const { return m_highSearches.total; }

    // The shop
    const std::vector<engine::Ref<OfficerShopProp>>& getTheOfficerShopPropArray() const { return m_theOfficerShopPropArray; }
    OfficerShopProp* getShopProp(int id) const;
    int getOfficerSystemShopPropFlushTime() const { return m_shopPropFlushTime; } // by the server's clock
    int getOfficerShopFlushCnt() const { return m_shopFlushCnt; } // that are left

    // The library, and the field guide with the kinds that he has had
    BookShelfInfo* getBookShelfInfo(int shelfSid); // null where there is no such shelf
    const std::vector<int>& getTheOfficerFAQArray() const { return m_theOfficerFAQArray; }
    bool isInFieldGuide(int sid) const;
    static const std::vector<int>& getTheOfficerRarityArray(int quality); // 1 to 4: the kinds in the guide

    // Formations
    const std::vector<engine::Ref<OfficerFormation>>& getTheOfficerFormationArray() const { return m_theOfficerFormationArray; }
    OfficerFormation* getOfficerFormationByOrder(int order) const;
    int getOfficerFormationState() const; // 1: one can be activated, 0: one is locked, 2: neither
    std::vector<engine::Ref<OfficerFormation>> getOfficerFormationCanActivateArray() const;
    std::vector<engine::Ref<OfficerFormation>> getOfficerFormationActivateArray() const; // the active ones
    static int getOfficerArrayAddExpForFormation(const Officers& officers);

    // Super chips and the mines of their materials
    bool getEquipIsOpen() const { return m_equipIsOpen; }
    void setEquipIsOpen() { m_equipIsOpen = true; }
    const std::vector<engine::Ref<OfficerEquipMaterial>>& getTheOfficerEquipMaterialArray() const { return m_theOfficerEquipMaterialArray; }
    int getTheOfficerEquipMaterialNumBySid(int sid) const;
    const std::vector<engine::Ref<OfficerMine>>& getTheOfficerMinesArray() const { return m_theOfficerMinesArray; }
    OfficerMine* getMineBySid(int sid) const;
    OfficerMine* getWorkingMine() const;
    bool getIsHaveMineWorking() const { return getWorkingMine() != nullptr; }
    bool isMineFull() const; // and waits for the player
    int getMineDigCurCount() const { return m_mineDigCurCount; } // deep digs
    void addMineDig() { ++m_mineDigCurCount; }

    // Duels
    int getOfficerChallengeCurrentCount() const { return m_officerChallengeCurrentCount; }
    void setOfficerChallengeCurrentCount(int count) { m_officerChallengeCurrentCount = count; }
    int getOfficerChallengeStar(int stage) const;
    void setOfficerChallengeStar(int stars, int stage); // the best counts

    // The tutorial of the officers' house
    int getOfficerSystemGuideMark() const { return m_guideMark; } // the server's
    void setOfficerSystemGuideMark(int mark) { m_guideMark = mark; }
    bool getIsOfficerSystemSkipGuide() const { return m_isSkipGuide; }

    // Screens whose bubble has done its work once they have been opened, until the next login by hand
    static inline bool isOpenedOfficerAwakeScene = false;
    static inline bool isOpenedOfficerEquipmentScene = false;
    static void forgetOpenedScenes() { isOpenedOfficerAwakeScene = isOpenedOfficerEquipmentScene = false; }

private:
    struct Searches {
        int current;
        int total;
    };
    static constexpr Searches uncountedLow { 0, 20 }; // until the server tells them
    static constexpr Searches uncountedHigh { 0, 2 };

    void bytesReadBriefInfo(client::IoBuffer* buffer);
    void bytesReadOffcerBoxData(client::IoBuffer* buffer);
    void bytesReadOfficerChallenge(client::IoBuffer* buffer);
    template <class Keep> Officers officersThat(Keep keep) const;
    std::vector<engine::Ref<OfficerFormation>> formationsThat(OfficerFormation::State state) const;

    std::map<int, engine::Ref<OfficerInfo>> m_theOfficersDict; // by id
    std::map<int, engine::Ref<OfficerInfo>> m_theOfficerChipsDict; // by the chips' sid
    Officers m_theOfficersInUseArray;
    int m_leadershipIncreased = 0;
    int m_curExpInPool = 0;
    std::int64_t m_curOfficerSpiritAmount = 0;
    std::vector<OfficerBoxTimes> m_theOfficerBoxSidsAndTimeArray; // in the server's order
    bool m_isFirstGetAdvanceSearch = false;
    Searches m_lowSearches = uncountedLow;
    Searches m_highSearches = uncountedHigh;
    std::vector<engine::Ref<OfficerShopProp>> m_theOfficerShopPropArray;
    int m_shopPropFlushTime = 0;
    int m_shopFlushCnt = 0;
    std::map<int, engine::Ref<BookShelfInfo>> m_bookShelves;
    std::vector<int> m_theOfficerFAQArray;
    std::vector<engine::Ref<OfficerFormation>> m_theOfficerFormationArray;
    bool m_equipIsOpen = false;
    std::vector<engine::Ref<OfficerEquipMaterial>> m_theOfficerEquipMaterialArray;
    std::vector<engine::Ref<OfficerMine>> m_theOfficerMinesArray;
    int m_mineDigCurCount = 0;
    int m_officerChallengeCurrentCount = 0;
    std::map<int, int> m_challengeStars; // by stage
    int m_guideMark = 0;
    bool m_isSkipGuide = false;
};
