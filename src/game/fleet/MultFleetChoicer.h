#pragma once

#include "game/fleet/FleetChoicer.h"

// Three fleets for one battle. They share the ships.
class MultFleetChoicer : public FleetChoicer {
public:
    enum Kind { Ruins = 1, GreatChannel };
    static constexpr int groups = 3;
    using Presets = std::map<int, FleetPreset>; // by number, from 1

    explicit MultFleetChoicer(Kind kind)
        : m_kind(kind)
    {
        m_pages.resize(groups);
    }
    Kind getType() const { return m_kind; }
    // The fleets last sent for this kind of battle
    Presets& kept() const;

    void changeChoicer(int group) { m_page = static_cast<std::size_t>(group - 1); }
    int hasFleet() const; // how many groups have one
    void showKept();
    bool isAsKept() const; // not where some of those ships have gone elsewhere
    void saveDic() const;
    void clearAll();
    bool maxAllFire();
    void writeGroups(client::IoBuffer& buffer) const;

private:
    Kind m_kind;
};
