#pragma once

#include "game/fleet/FleetChoicer.h"

// Chooses the three groups of fleets for one battle; all of them share the player's ships.
class MultFleetChoicer : public FleetChoicer {
public:
    enum Kind { Ruins = 1, GreatChannel };
    static constexpr int groups = 3;
    using Presets = std::map<int, FleetPreset>; // the fleets of each group, by the group's number from 1

    explicit MultFleetChoicer(Kind kind)
        : m_kind(kind)
    {
        m_pages.resize(groups);
    }
    Kind getType() const { return m_kind; }
    // The fleets that the player last sent to this kind of battle.
    Presets& kept() const;

    void changeChoicer(int group) { m_page = static_cast<std::size_t>(group - 1); }
    int hasFleet() const; // how many groups have a fleet
    void showKept();
    bool isAsKept() const; // whether the fleets are those that `kept` tells; false if it has none
    void saveDic() const;
    void clearAll();
    bool maxAllFire();
    void writeGroups(client::IoBuffer& buffer) const;

private:
    Kind m_kind;
};
