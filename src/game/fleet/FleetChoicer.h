#pragma once

#include "sample/island/ChoiceFleet.h"
#include "sample/island/Fleet.h"
#include "sample/island/Troop.h"
#include "sample/role/Player.h"

#include <cstdint>
#include <map>
#include <vector>

namespace client {
class IoBuffer;
}

// The ships that a player can send out, and the fleets that he has made of them: up to six, one a slot.
//
// Free ships are always those owned less those placed, counted anew: nothing keeps a second number.
class FleetChoicer {
public:
    // Slots are known by their tags on the screen; the server counts them from 0.
    static constexpr int firstTag = 4;
    static constexpr int lastTag = 9;
    static int tag2index(int tag) { return tag < firstTag || tag > lastTag ? -1 : tag - firstTag; }
    static int index2tag(int index) { return index < 0 || index > lastTag - firstTag ? -1 : index + firstTag; }
    static bool isSame(const FleetPreset& a, const FleetPreset& b);
    static FleetPreset presetOf(const std::vector<engine::Ref<Fleet>>& fleets);
    static std::vector<engine::Ref<Fleet>> fleetsOf(const FleetPreset& preset); // the way back

    // What automatic deployment goes by.
    struct FleetPower {
        int sid = 0;
        int count = 0; // as many as one fleet takes
        std::int64_t power = 0; // or what they carry
    };
    enum class Fit { Fits, TooFewShips, TooManyInOne };

    FleetChoicer() = default;
    virtual ~FleetChoicer() = default;

    // Looks up what the player owns. Fleets lose the ships that he no longer has.
    void flashTroopCache();
    std::vector<engine::Ref<Troop>> getTroopCache() const; // those that are free, the best first
    int getFreeNum(int sid) const;
    int getOwnedNum(int sid) const;
    virtual int getLimit() const; // of ships in one fleet

    ChoiceFleet* getChoiceFleetByTag(int tag) const;
    int count() const { return static_cast<int>(fleets().size()); }
    std::vector<engine::Ref<ChoiceFleet>> getAllChoiceFleet() const;
    const FleetPreset& getFleets() const { return fleets(); }
    // In the place of what stands there; never more than are free or than a fleet takes.
    void setChoiceFleet(int tag, int sid, int num);
    void removeChoiceFleet(int tag) { fleets().erase(tag); }
    void clearChoiceFleet() { fleets().clear(); }
    void exchangeFleet(int a, int b);
    // All or nothing
    Fit applyPreset(const FleetPreset& preset);
    // As much of it as there are ships for
    void fillFrom(const FleetPreset& preset);

    // Fills all slots with the strongest ships, or with those that carry most. False without any ship.
    bool maxFire(bool byCarrying);
    std::vector<FleetPower> resetFleetPower() const;
    std::vector<FleetPower> resetFleetCarrying() const;

    // Temporary leaders, each of whom lets every fleet have ten ships more.
    int getTempLeader() const { return m_leaders; }
    // Full fleets grow with a new leader. False, and nothing changes, where there are fleets but no ship for them.
    bool addLeader();
    void removeLeader();

    // How every dispatch tells its leaders and fleets.
    void writeFleets(client::IoBuffer& buffer) const;
    void writePlaces(client::IoBuffer& buffer) const { writePlaces(buffer, fleets()); } // the fleets alone
    static void writePlaces(client::IoBuffer& buffer, const FleetPreset& fleets);

protected:
    virtual std::map<int, int> ownedShips() const;
    static bool canSail(int sid); // some ships stay at home
    FleetPreset& fleets() { return m_pages[m_page]; }
    const FleetPreset& fleets() const { return m_pages[m_page]; }
    bool fillSlots(bool byCarrying);

    std::vector<FleetPreset> m_pages { 1 }; // all share the ships
    std::size_t m_page = 0;

private:
    static constexpr int shipsALeader = 10;

    int placed(int sid) const;
    void trim();

    std::map<int, int> m_owned; // numbers by sid
    int m_leaders = 0;
};
