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

// The player's officers, their chips and places in the fleet, and all that belongs to them: boxes, the officers' shop, the
// library, the field guide, formations, mines and duels.
//
// OfficerHandler sends orders, OfficerPort receives the server's news. Both change the OfficerSystem and then fire one of its
// events, by change(nullptr, code). Screens keep officers' ids and draw themselves anew at such an event. What the player has won
// is shown by OfficerHandler (see OfficerAward), never by a screen that hears an event.
class OfficerSystem : public PlayerPart, public OfficerSystemRules {
public:
    // chips have changed, or the server has sent everything about the officers anew, as on a new day
    static constexpr int eventState = 1541;
    static constexpr int eventSummoned = 1542;
    static constexpr int eventPlaces = 1543; // fired when the server has changed which officers stand in the fleet, or where
    static constexpr int eventTrained = 1544;
    static constexpr int eventPromoted = 1546;
    static constexpr int eventRead = 1547; // fired when the player has begun to read a book in the library
    static constexpr int eventCompiled = 1548;
    static constexpr int eventInUse = 1550; // fired when combination skills have become active or inactive
    static constexpr int eventDismissed = 1551;
    static constexpr int eventGuideSkipped = 1552;
    static constexpr int eventGuideNotSkipped = 1553;
    static constexpr int eventBought = 1554;
    static constexpr int eventShop = 1555;
    static constexpr int eventFieldGuide = 1556;
    static constexpr int eventHighSearch = 1557; // fired when a high search is done, or the server has told how many searches are left
    static constexpr int eventMineStarted = 1558;
    static constexpr int eventMineEnded = 1559;
    static constexpr int eventDeepDig = 1560;
    static constexpr int eventMines = 1561;
    static constexpr int eventSuperChip = 1562;
    static constexpr int eventAwakened = 1564;
    static constexpr int eventBubbles = 1566; // which officers can awaken or carry super chips may have changed
    static constexpr int eventBox = 1568;
    static constexpr int eventShowOver = 1569; // fired when a new award show is about to open, so an open one closes
    static constexpr int eventFreeChances = 1570; // fired when a box has been opened, perhaps the last free one of today
    static constexpr int eventFormations = 1571;
    static constexpr int eventFormationActivated = 1572;
    static constexpr int eventFormationUpgraded = 1573;
    static constexpr int eventPlacesRefused = 1574; // fired when the server has refused new places, so the officers keep their old ones

    // Whether after this event the player may have other officers, or one of his officers may look different
    static bool changesOfficers(int code);

    using Officers = std::vector<engine::Ref<OfficerInfo>>;

    static OfficerSystem& instance() { return ofPlayer<OfficerSystem>(); }

    OfficerSystem();

    static void setLabelColor(engine::Label* label, int quality);

    void bytesRead(client::IoBuffer& buffer) override;
    void takeOver(const PlayerPart& before) override;
    // Reads everything but the mines and their materials, the formations and the limits of searches.
    void bytesReadOfficerSystem(client::IoBuffer* buffer);
    void bytesReadOfficers(client::IoBuffer* buffer);
    void bytesReadOfficersInUse(client::IoBuffer* buffer);
    void bytesReadActiveSkillEffect(client::IoBuffer* buffer);
    void bytesReadBookShelfInfo(client::IoBuffer* buffer);
    void bytesReadShopProp(client::IoBuffer* buffer);
    void bytesReadOfficerFAQ(client::IoBuffer* buffer);
    void bytesReadOfficerMineData(client::IoBuffer* buffer);
    void bytesReadOfficerFormationData(client::IoBuffer* buffer);
    void bytesReadSearchLimits(client::IoBuffer* buffer);

    // These functions only return what they read. The first two read officers, also those of other players.
    static Officers getNewOfficerArrayWithData(client::IoBuffer* buffer, bool withEquip = true);
    static Officers getNewOfficerArrayIncludingPositionInfoWithData(client::IoBuffer* buffer, bool withEquip = true);
    static Officers getNewOfficerChipsArrayWithData(client::IoBuffer* buffer);

    // The object stays the same until the officer is gone or the player logs in anew.
    OfficerInfo* getTheOfficerInfoWithId(int id) const;
    Officers getTheOfficersArray() const; // sorted: first the officers in the fleet, then the others, the best ones first
    const Officers& getTheOfficersInUseArray() const { return m_theOfficersInUseArray; }
    int getTheNumberOfCardsAvailableForPromotingTheOfficerRankWithOfficerSid(int sid) const;
    static bool isRankCard(const OfficerInfo& officer);
    Officers getTheOfficerArrayCanIntensifyEquip() const;
    Officers getTheOfficerArrayCanAwake() const;
    bool getIsHaveOfficerCanEquip() const;
    int getLeadershipIncreased() const { return m_leadershipIncreased; } // how many more ships officers add to each fleet
    void updateTheOfficersInfoWithNewOfficersArray(const Officers& officers);
    void removeTheOfficerInfoWithId(int id);

    // The officers whom the player can dismiss: not trained, not in the fleet and not awake. Those of the lowest quality come first.
    Officers getTheCandidateForDisbandOfficersArray() const;
    // The first of the officers whom the player can dismiss, as many as OfficerFeedSlots has slots.
    Officers getTheAutoSelectedForDisbandOfficersArray() const;
    int getTheExpToGetForDisbandOfficersWithOfficerIdArray(const std::vector<int>& ids) const;
    int getTheOfficerSpiritToGetForDisbandOfficersWithOfficerIdArray(const std::vector<int>& ids) const;

    // The player's chips of one officer; null if he has none.
    OfficerInfo* getTheOfficersArray(int chipSid) const;
    Officers getTheOfficerChipsArray() const; // sorted: first the chips that suffice for a new officer
    void updateTheOfficerChipsInfoWithNewChipsArray(const Officers& chips, bool add);
    void updateTheOfficerChipsInfoWithSummonedOfficerArray(const Officers& officers);

    static int theExpLimit(); // how many merits the officers' pool can hold
    static int getOfficerTotalFeat(const OfficerInfo& officer); // merits that the officer has learned since level 1
    int getCurExpInPool() const { return m_curExpInPool; }
    void setCurExpInPool(int exp) { m_curExpInPool = exp; }
    std::int64_t getCurOfficerSpiritAmount() const { return m_curOfficerSpiritAmount; }
    void setCurOfficerSpiritAmount(std::int64_t amount) { m_curOfficerSpiritAmount = amount; }

    struct OfficerBoxTimes {
        int sid;
        int times; // how often the player has opened the box today
    };
    const std::vector<OfficerBoxTimes>& getTheOfficerBoxSidsAndTimeArray() const { return m_theOfficerBoxSidsAndTimeArray; }
    int getTimeofTheOfficerBoxSidsAndTimeArray(int boxSid) const;
    void replaceTheOfficerBoxSidsAndTimeArray(int boxSid, int times);
    // whether the player's first order of ten high searches at once is still free
    bool getIsFirstGetAdvanceSearch() const { return m_isFirstGetAdvanceSearch; }
    void setIsFirstGetAdvanceSearch(bool isFirst) { m_isFirstGetAdvanceSearch = isFirst; }
    int getLowSearchCurrentCount() const { return m_lowSearches.current; }
    int getLowSearchTotalCount() const { return m_lowSearches.total; }
    int getHighSearchCurrentCount() const { return m_highSearches.current; }
    int getHighSearchTotalCount() const { return m_highSearches.total; }

    const std::vector<engine::Ref<OfficerShopProp>>& getTheOfficerShopPropArray() const { return m_theOfficerShopPropArray; }
    OfficerShopProp* getShopProp(int id) const;
    // when the officers' shop gets new goods, in seconds of the server's clock
    int getOfficerSystemShopPropFlushTime() const { return m_shopPropFlushTime; }
    // how many times the player can still renew the goods of the officers' shop today
    int getOfficerShopFlushCnt() const { return m_shopFlushCnt; }

    BookShelfInfo* getBookShelfInfo(int shelfSid); // null if there is no such shelf
    const std::vector<int>& getTheOfficerFAQArray() const { return m_theOfficerFAQArray; }
    bool isInFieldGuide(int sid) const;
    // the kinds of officers of this quality (1 to 4) in the field guide
    static const std::vector<int>& getTheOfficerRarityArray(int quality);

    const std::vector<engine::Ref<OfficerFormation>>& getTheOfficerFormationArray() const { return m_theOfficerFormationArray; }
    OfficerFormation* getOfficerFormationByOrder(int order) const;
    int getOfficerFormationState() const; // 1 if a formation can be activated, else 0 if one is locked, 2 if all are active
    std::vector<engine::Ref<OfficerFormation>> getOfficerFormationCanActivateArray() const;
    std::vector<engine::Ref<OfficerFormation>> getOfficerFormationActivateArray() const;
    static int getOfficerArrayAddExpForFormation(const Officers& officers);

    bool getEquipIsOpen() const { return m_equipIsOpen; }
    void setEquipIsOpen() { m_equipIsOpen = true; }
    const std::vector<engine::Ref<OfficerEquipMaterial>>& getTheOfficerEquipMaterialArray() const { return m_theOfficerEquipMaterialArray; }
    int getTheOfficerEquipMaterialNumBySid(int sid) const;
    const std::vector<engine::Ref<OfficerMine>>& getTheOfficerMinesArray() const { return m_theOfficerMinesArray; }
    OfficerMine* getMineBySid(int sid) const;
    OfficerMine* getWorkingMine() const;
    bool getIsHaveMineWorking() const { return getWorkingMine() != nullptr; }
    bool isMineFull() const; // whether a mine is dug out and waits for the player to collect the materials
    int getMineDigCurCount() const { return m_mineDigCurCount; } // deep digs that the player has made today
    void addMineDig() { ++m_mineDigCurCount; }

    int getOfficerChallengeCurrentCount() const { return m_officerChallengeCurrentCount; }
    void setOfficerChallengeCurrentCount(int count) { m_officerChallengeCurrentCount = count; }
    int getOfficerChallengeStar(int stage) const;
    void setOfficerChallengeStar(int stars, int stage); // keeps the stars that the player has, if they are more

    int getOfficerSystemGuideMark() const { return m_guideMark; } // the last step of the tutorial that the server knows
    void setOfficerSystemGuideMark(int mark) { m_guideMark = mark; }
    bool getIsOfficerSystemSkipGuide() const { return m_isSkipGuide; }

    // Whether the player has opened the screen since he logged in. From then on, the main screen shows no bubble for it.
    static inline bool isOpenedOfficerAwakeScene = false;
    static inline bool isOpenedOfficerEquipmentScene = false;
    static void forgetOpenedScenes() { isOpenedOfficerAwakeScene = isOpenedOfficerEquipmentScene = false; }

private:
    struct Searches {
        int current;
        int total;
    };
    // Used until the server tells how many searches the player has made today, and how many he may make
    static constexpr Searches uncountedLow { 0, 20 }; // single high searches
    static constexpr Searches uncountedHigh { 0, 2 }; // orders of ten high searches at once

    void bytesReadBriefInfo(client::IoBuffer* buffer);
    void bytesReadOffcerBoxData(client::IoBuffer* buffer);
    void bytesReadOfficerChallenge(client::IoBuffer* buffer);
    template <class Keep> Officers officersThat(Keep keep) const;
    std::vector<engine::Ref<OfficerFormation>> formationsThat(OfficerFormation::State state) const;

    std::map<int, engine::Ref<OfficerInfo>> m_theOfficersDict; // officers by id
    std::map<int, engine::Ref<OfficerInfo>> m_theOfficerChipsDict; // chips by their sid
    Officers m_theOfficersInUseArray;
    int m_leadershipIncreased = 0;
    int m_curExpInPool = 0;
    std::int64_t m_curOfficerSpiritAmount = 0;
    std::vector<OfficerBoxTimes> m_theOfficerBoxSidsAndTimeArray; // sorted as the server sends the boxes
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
    std::map<int, int> m_challengeStars; // the most stars that the player has won in each duel
    int m_guideMark = 0;
    bool m_isSkipGuide = false;
};
