#pragma once

#include "engine/base/Object.h"

#include <utility>
#include <vector>

// What all bonuses together add to one attribute.
struct AdjustmentData {
    int fixed = 0; // what bonuses add as an amount
    int percent = 0;
};

// All bonuses of a player by attribute: from what he has researched, learned, used and won. An attribute can have a
// value for each group, which is a type of ship.
class AttrAdjustment : public engine::Object {
public:
    void add(int attribute, int value, bool isFix) { add(0, attribute, value, isFix); }
    void add(int group, int attribute, int value, bool isFix);
    // Null where no bonus adds to the attribute.
    const AdjustmentData* getAdjustmentValue(int attribute) const { return getAdjustmentValue(0, attribute); }
    const AdjustmentData* getAdjustmentValue(int group, int attribute) const;
    int getPercent(int attribute) const { return getPercent(0, attribute); }
    int getPercent(int group, int attribute) const;
    void clear() { m_values.clear(); }

private:
    struct Entry {
        std::pair<int, int> key; // group and attribute; group 0 where the attribute has no groups
        AdjustmentData data;
    };
    std::vector<Entry> m_values; // sorted by key
};

// Something that gives bonuses, such as a skill or a piece of equipment
class AdjustmentsetUseable {
public:
    virtual ~AdjustmentsetUseable() = default;
    virtual void setChangeValue(AttrAdjustment& table) const = 0;
};
