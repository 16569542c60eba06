/*
 * Holds one page of fleets per group, and moves them between these pages, the player's record and
 * the server. changeChoicer selects the page to fill, so it comes before each filling, and group 1
 * is selected again at the end. Kept groups count from 1, pages from 0.
 */
#include "game/fleet/MultFleetChoicer.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"

#include <algorithm>
#include <ranges>

using namespace engine;

MultFleetChoicer::Presets& MultFleetChoicer::kept() const
{
    return m_kind == Ruins ? Global::player->getMultFleetIso() : Global::player->getGreatMultFleetIso();
}

int MultFleetChoicer::hasFleet() const
{
    return static_cast<int>(std::ranges::count_if(m_pages, [](const FleetPreset& group) { return !group.empty(); }));
}

void MultFleetChoicer::showKept()
{
    clearAll();
    // Other numbers would select a page outside m_pages.
    for (const auto& [number, preset] : kept())
        if (number >= 1 && number <= groups) {
            changeChoicer(number);
            fillFrom(preset);
        }
    changeChoicer(1);
}

bool MultFleetChoicer::isAsKept() const
{
    const Presets& presets = kept();
    // A group without an entry counts as empty, since saveDic makes entries only for groups that
    // have fleets.
    for (int group = 1; group <= groups; ++group) {
        auto preset = presets.find(group);
        if (!isSame(preset == presets.end() ? FleetPreset {} : preset->second, m_pages[static_cast<std::size_t>(group - 1)]))
            return false;
    }
    return !presets.empty();
}

void MultFleetChoicer::saveDic() const
{
    // Replaces the whole record with copies, so later changes to the pages don't reach it.
    Presets& presets = kept();
    presets.clear();
    for (std::size_t group = 0; group < m_pages.size(); ++group)
        for (const auto& [tag, fleet] : m_pages[group])
            presets[static_cast<int>(group) + 1][tag] = make<ChoiceFleet>(*fleet);
}

void MultFleetChoicer::clearAll()
{
    for (FleetPreset& group : m_pages)
        group.clear();
}

bool MultFleetChoicer::maxAllFire()
{
    clearAll();
    for (int group = 1; group <= groups; ++group) {
        changeChoicer(group);
        fillSlots(false);
    }
    changeChoicer(1);
    return hasFleet() > 0;
}

void MultFleetChoicer::writeGroups(client::IoBuffer& buffer) const
{
    // Empty groups are written too, so that the count holds.
    buffer.writeByte(groups);
    for (const FleetPreset& group : m_pages)
        writePlaces(buffer, group);
}
