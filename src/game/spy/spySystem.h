#pragma once

#include "engine/base/Geometry.h"
#include "game/spy/SpySystemRules.h"
#include "sample/role/PlayerPart.h"
#include "sample/spy/spyInfo.h"

#include <set>
#include <vector>

// The player's spies, and those that he can still win over.
//
// SpyHandler sends the orders, SpyPort hears the server's news and lets time pass. All change this and fire one of the events,
// by change(nullptr, code) if nothing else is said: screens keep ids and draw anew what they find here.
class spySystem : public PlayerPart, public SpySystemRules {
public:
    static constexpr int opensAt = 25; // a level of the player

    static constexpr int eventUnlocked = 2621;
    static constexpr int eventEquipment = 2622;
    static constexpr int eventExperience = 2623; // was bought
    static constexpr int eventLevel = 2624; // has come with time
    static constexpr int eventRank = 2625;
    static constexpr int eventSkillChanged = 2626;
    static constexpr int eventDispatched = 2627;
    static constexpr int eventEnergyReleased = 2628;
    static constexpr int eventReportDeleted = 2629; // changeO: an Integer, its id
    static constexpr int eventSkillUsed = 2634; // or a torpedo has come to nothing
    static constexpr int eventEnergy = 2635;
    static constexpr int eventWorkState = 2636;
    static constexpr int eventLeft = 2637; // changeI: the id of a spy who sets out for home
    static constexpr int eventState = 2638; // all is new
    static constexpr int eventDestruction = 2639; // at the port that the player looks at; likewise the next, and the torpedo
    static constexpr int eventAdvancedDestruction = 2640;
    static constexpr int eventGrown = 2641; // the server tells HP, level and experience
    static constexpr int eventNewReport = 2642;
    static constexpr int eventGuideNotSaved = 2643;
    static constexpr int eventGuideSaved = 2644;
    static constexpr int eventRecovered = 2645;
    static constexpr int eventTrained = 2646; // changeO: an Integer, the training's sid
    static constexpr int eventTrainingsReset = 2647;
    static constexpr int eventTorpedo = 2648;
    static constexpr int eventSkillsEnded = 2649;
    static constexpr int eventIslandFound = 2650;
    // Whether something has changed that cards of spies show
    static bool concernsSpies(int code);

    static constexpr int gearSid = 2061; // what equipment costs

    using Spies = std::vector<engine::Ref<spyInfo>>;

    static spySystem& instance() { return ofPlayer<spySystem>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    // What follows from the clock, until the server tells it
    void live(int now);

    const Spies& getTheSpyArray() const { return m_theSpyArray; } // by kind, with those whom he doesn't have yet
    spyInfo* getOneSpyById(int id) const; // null where there is none; likewise below
    spyInfo* getOneSpyBySid(int sid) const;
    bool hasSpy() const;
    bool isHaveSpyCanUnlock() const;
    bool isSpyWaiting() const; // somebody can be unlocked, taught or promoted, or has a report
    bool isEnergyFull() const { return spyMaxEnergy > 0 && m_curEnergy >= spyMaxEnergy; }
    bool hasMark() const { return isSpyWaiting() || (hasSpy() && isEnergyFull()); }
    int getSecondsToRecover(const spyInfo& spy) const;

    // Each rank ends at a level.
    static int getSpyCurMaxLvByLvAndRank(const spyInfo& spy);
    static bool getSpyIsCanRankByLvAndRank(const spyInfo& spy);
    static bool getSpyIsCanRankByEquip(const spyInfo& spy);
    static bool canRise(const spyInfo& spy) { return getSpyIsCanRankByLvAndRank(spy) && getSpyIsCanRankByEquip(spy); }
    static engine::Color3 getTalentSkillColorByQuality(int quality);

    int getCurEnergy() const { return m_curEnergy; }
    void setCurEnergy(int energy) { m_curEnergy = energy; }
    int getCurAddCnt() const { return m_curAddCnt; } // how often experience has been bought
    void setCurAddCnt(int count) { m_curAddCnt = count; }
    int getChangePrice(int quality) const; // in gems, of another skill of that colour
    bool getFirstTrain() const { return m_firstTrain; } // he has confirmed one, and is asked no more
    void setFirstTrain() { m_firstTrain = true; }
    int getGuideStep() const { return m_guideStep; }
    void setGuideStep(int step) { m_guideStep = step; }

    // Where a spy is now, and until when he is under way
    void setWork(spyInfo& spy, int workState, int seconds);
    // As the server tells it
    void setGrowth(spyInfo& spy, int level, int exp);

private:
    void readSpies(client::IoBuffer& buffer);
    void addLockedSpies(int unlockableSid);
    void askWhoIsDone(int now);
    void recover();
    void gainExperience();
    bool gainExperience(spyInfo& spy); // whether he has risen

    Spies m_theSpyArray;
    int m_recoversAt = 0; // by the server's clock
    int m_gainsAt = 0;
    std::set<int> m_ahead; // spies who have gained then already, as the server tells
    int m_curEnergy = 0;
    int m_curAddCnt = 0;
    int m_changePrices[3] {}; // violet, orange, red
    bool m_firstTrain = false;
    int m_guideStep = 0;
};
