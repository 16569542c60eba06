#pragma once

#include "game/core/Command.h"
#include "sample/island/ChoiceFleet.h"
#include "sample/island/Fleet.h"
#include "sample/island/Troop.h"
#include "sample/role/Player.h"

#include <cstdint>
#include <map>
#include <vector>

// The ships that a player can send out, and the fleets that he has made of them: up to six, each in a slot. How many
// ships are free is counted anew each time.
class FleetChoicer {
public:
    // The tag of a slot's node on the screen is the key of its fleet; the server counts slots from 0.
    static constexpr int firstTag = 4;
    static constexpr int lastTag = 9;
    static int tag2index(int tag) { return tag < firstTag || tag > lastTag ? -1 : tag - firstTag; }
    static int index2tag(int index) { return index < 0 || index > lastTag - firstTag ? -1 : index + firstTag; }
    static bool isSame(const FleetPreset& a, const FleetPreset& b);
    static FleetPreset presetOf(const std::vector<engine::Ref<Fleet>>& fleets);
    static std::vector<engine::Ref<Fleet>> fleetsOf(const FleetPreset& preset);

    // Ships that automatic deployment can place as one fleet, with the value by which it ranks them.
    struct FleetPower {
        int sid = 0;
        int count = 0; // free ships of this kind, but no more than one fleet takes
        std::int64_t power = 0; // the ships' power in battle, or how much they carry
    };
    enum class Fit { Fits, TooFewShips, TooManyInOne };

    FleetChoicer() = default;
    virtual ~FleetChoicer() = default;

    // Looks up which ships can be placed, and takes those that are gone out of the fleets.
    void flashTroopCache();
    std::vector<engine::Ref<Troop>> getTroopCache() const; // free ships, the best first
    int getFreeNum(int sid) const;
    int getOwnedNum(int sid) const;
    virtual int getLimit() const; // the most ships in one fleet

    ChoiceFleet* getChoiceFleetByTag(int tag) const;
    int count() const { return static_cast<int>(fleets().size()); }
    std::vector<engine::Ref<ChoiceFleet>> getAllChoiceFleet() const;
    const FleetPreset& getFleets() const { return fleets(); }
    // Replaces the fleet in a slot. The new fleet gets no more ships than are free, and no more than one fleet takes.
    void setChoiceFleet(int tag, int sid, int num);
    void removeChoiceFleet(int tag) { fleets().erase(tag); }
    void clearChoiceFleet() { fleets().clear(); }
    void exchangeFleet(int a, int b);
    // Replaces all fleets by the preset, or changes nothing if ships are missing or a fleet is too large.
    Fit applyPreset(const FleetPreset& preset);
    // Replaces all fleets by as much of the preset as there are ships for.
    void fillFrom(const FleetPreset& preset);

    // Fills all slots with the strongest ships, or with the ships that carry most. False if the player has no free
    // ship.
    bool maxFire(bool byCarrying);
    std::vector<FleetPower> resetFleetPower() const;
    std::vector<FleetPower> resetFleetCarrying() const;

    // The number of temporary leaders; each lets every fleet have ten more ships.
    int getTempLeader() const { return m_leaders; }
    // Adds a temporary leader and up to ten ships to each fleet. If there are fleets but no more ships for them, returns
    // false and changes nothing.
    bool addLeader();
    void removeLeader();

    // Writes the number of leaders and the fleets.
    void writeFleets(client::IoBuffer& buffer) const;
    void writePlaces(client::IoBuffer& buffer) const { writePlaces(buffer, fleets()); } // writes the fleets without the number of leaders
    static void writePlaces(client::IoBuffer& buffer, const FleetPreset& fleets);
    // Writes each fleet with its place behind the ships, as some requests want it.
    static void writePlacesLast(Command& request, const auto& fleets)
    {
        request.byte(static_cast<int>(fleets.size()));
        for (const auto& [tag, fleet] : fleets)
            request.number16(fleet->sid).number16(fleet->num).byte(tag2index(tag));
    }

protected:
    virtual std::map<int, int> ownedShips() const;
    static bool canSail(int sid);
    FleetPreset& fleets() { return m_pages[m_page]; }
    const FleetPreset& fleets() const { return m_pages[m_page]; }
    bool fillSlots(bool byCarrying);

    std::vector<FleetPreset> m_pages { 1 }; // groups of fleets for the same battle: one, or three in MultFleetChoicer
    std::size_t m_page = 0;

private:
    int placed(int sid) const;
    void trim();

    std::map<int, int> m_owned; // ships by sid, both free and placed
    int m_leaders = 0;
};
