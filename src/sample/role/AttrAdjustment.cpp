/*
 * Adds up adjustments for each pair of group and attribute, with fixed amounts and percentages
 * kept apart.
 */
#include "sample/role/AttrAdjustment.h"

void AttrAdjustment::add(int group, int attribute, int value, bool isFix)
{
    // The first value for a pair creates its entry; later ones add to it, so 5 and then 3 percent
    // make 8.
    AdjustmentData& data = m_values[{ group, attribute }];
    (isFix ? data.fixed : data.percent) += value;
}

// Null when nothing was ever added for the pair, so callers must check.
const AdjustmentData* AttrAdjustment::getAdjustmentValue(int group, int attribute) const
{
    auto found = m_values.find({ group, attribute });
    return found == m_values.end() ? nullptr : &found->second;
}

// Leaves out fixed amounts: a pair that has only these gives 0, as an unknown pair does.
int AttrAdjustment::getPercent(int group, int attribute) const
{
    const AdjustmentData* data = getAdjustmentValue(group, attribute);
    return data ? data->percent : 0;
}
