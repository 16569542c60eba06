#pragma once

#include "engine/base/Geometry.h"
#include "game/spy/SpySystemRules.h"
#include "sample/role/PlayerPart.h"
#include "sample/spy/spyInfo.h"

#include <set>
#include <vector>

// The player's spies, and those that he hasn't hired yet.
//
// SpyHandler sends orders; SpyPort reads the server's news and lets time pass. Both change this object and then fire one of
// the events below, with change(nullptr, code) unless the event says otherwise. Screens keep the spies' ids, and draw anew
// after an event.
class spySystem : public PlayerPart, public SpySystemRules {
public:
    static constexpr int eventUnlocked = 2621;
    static constexpr int eventEquipment = 2622;
    static constexpr int eventExperience = 2623; // fired when the player has bought experience for a spy
    static constexpr int eventLevel = 2624; // fired when a spy has reached a level by experience that comes with time
    static constexpr int eventRank = 2625;
    static constexpr int eventSkillChanged = 2626;
    static constexpr int eventDispatched = 2627;
    static constexpr int eventEnergyReleased = 2628;
    static constexpr int eventReportDeleted = 2629; // fired with changeO: an Integer, the report's id
    static constexpr int eventSkillUsed = 2634; // fired when a spy has used a skill, or given up his torpedo
    static constexpr int eventEnergy = 2635;
    static constexpr int eventWorkState = 2636;
    static constexpr int eventLeft = 2637; // fired with changeI: the id of a spy who leaves a port for home
    static constexpr int eventState = 2638; // fired when the server has sent all spies anew
    static constexpr int eventDestruction = 2639; // sabotage has begun at the port that the player looks at
    static constexpr int eventAdvancedDestruction = 2640;
    static constexpr int eventGrown = 2641; // fired when the server has sent a spy's HP, level and experience
    static constexpr int eventNewReport = 2642;
    static constexpr int eventGuideNotSaved = 2643;
    static constexpr int eventGuideSaved = 2644;
    static constexpr int eventRecovered = 2645;
    static constexpr int eventTrained = 2646; // fired with changeO: an Integer, the training's sid
    static constexpr int eventTrainingsReset = 2647;
    static constexpr int eventTorpedo = 2648;
    static constexpr int eventSkillsEnded = 2649;
    static constexpr int eventIslandFound = 2650;
    // Whether an event changes what the cards of spies show
    static bool concernsSpies(int code);

    using Spies = std::vector<engine::Ref<spyInfo>>;

    static spySystem& instance() { return ofPlayer<spySystem>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    // Lets spies heal and gain experience until `now`, and asks the server about spies whose trips have ended.
    void live(int now);

    // All spies, sorted by sid, also those that the player hasn't hired yet
    const Spies& getTheSpyArray() const { return m_theSpyArray; }
    spyInfo* getOneSpyById(int id) const; // null if there is no such spy
    spyInfo* getOneSpyBySid(int sid) const;
    bool hasSpy() const;
    bool isHaveSpyCanUnlock() const;
    bool isSpyWaiting() const; // a spy can be hired, taught or promoted, or has a new report
    bool isEnergyFull() const { return spyMaxEnergy > 0 && m_curEnergy >= spyMaxEnergy; }
    bool hasMark() const { return isSpyWaiting() || (hasSpy() && isEnergyFull()); }
    int getSecondsToRecover(const spyInfo& spy) const;

    // The last level of the spy's rank. There he gains no experience until he is promoted.
    static int getSpyCurMaxLvByLvAndRank(const spyInfo& spy);
    static bool getSpyIsCanRankByLvAndRank(const spyInfo& spy);
    static bool getSpyIsCanRankByEquip(const spyInfo& spy);
    static bool canRise(const spyInfo& spy) { return getSpyIsCanRankByLvAndRank(spy) && getSpyIsCanRankByEquip(spy); }
    static engine::Color3 getTalentSkillColorByQuality(int quality);

    int getCurEnergy() const { return m_curEnergy; }
    void setCurEnergy(int energy) { m_curEnergy = energy; }
    int getCurAddCnt() const { return m_curAddCnt; } // how often the player has bought experience for spies today
    void setCurAddCnt(int count) { m_curAddCnt = count; }
    int getChangePrice(int quality) const; // gems to exchange a skill of this colour
    // Whether the player has confirmed a training before, so that he isn't asked again
    bool getFirstTrain() const { return m_firstTrain; }
    void setFirstTrain() { m_firstTrain = true; }
    int getGuideStep() const { return m_guideStep; }
    void setGuideStep(int step) { m_guideStep = step; }

    // `seconds`: how long the spy is still under way; 0 if he isn't
    void setWork(spyInfo& spy, int workState, int seconds);
    void setGrowth(spyInfo& spy, int level, int exp);

private:
    void readSpies(client::IoBuffer& buffer);
    void addLockedSpies(int unlockableSid);
    void askWhoIsDone(int now);
    void recover();
    void gainExperience();
    bool gainExperience(spyInfo& spy); // returns whether the spy has reached a new level

    Spies m_theSpyArray;
    int m_recoversAt = 0; // when spies heal next, by the server's clock
    int m_gainsAt = 0;
    std::set<int> m_ahead; // ids of spies for whom the server has already told the coming minute's experience
    int m_curEnergy = 0;
    int m_curAddCnt = 0;
    int m_changePrices[3] {}; // in gems, for a violet, an orange and a red skill
    bool m_firstTrain = false;
    int m_guideStep = 0;
};
