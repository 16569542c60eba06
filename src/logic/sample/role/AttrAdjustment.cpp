/*
 * Keeps the bonus sums in a vector sorted by group and attribute, so adding and looking up are
 * both binary searches.
 */
#include "sample/role/AttrAdjustment.h"

#include <algorithm>

void AttrAdjustment::add(int group, int attribute, int value, bool isFix)
{
    std::pair key { group, attribute };
    auto place = std::ranges::lower_bound(m_values, key, {}, &Entry::key);
    // lower_bound stops at the first entry that isn't less than the key, so a missing key goes in
    // right there and the order holds.
    if (place == m_values.end() || place->key != key)
        place = m_values.insert(place, { key, {} });
    (isFix ? place->data.fixed : place->data.percent) += value;
}

const AdjustmentData* AttrAdjustment::getAdjustmentValue(int group, int attribute) const
{
    std::pair key { group, attribute };
    auto found = std::ranges::lower_bound(m_values, key, {}, &Entry::key);
    return found == m_values.end() || found->key != key ? nullptr : &found->data;
}

int AttrAdjustment::getPercent(int group, int attribute) const
{
    const AdjustmentData* data = getAdjustmentValue(group, attribute);
    return data ? data->percent : 0;
}
