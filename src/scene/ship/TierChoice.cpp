/*
 * Offers a box for each tier, by which the things of that tier in the shown store are put up for
 * sale or taken back. The choice itself lives in the warehouse page: a tap changes it there, and
 * flush() reads it back to set the ticks.
 */
#include "scene/ship/TierChoice.h"

#include "game/ship/EquipmentHandler.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {
constexpr int tiers = 5;
// Nodes of fleet_shell_equipment_checkbox.ccbi
constexpr int tierMenu = 100;
enum TierPart { Box = 1, Tick, TierName };
} // namespace

bool TierChoice::init(WarehousePage* page)
{
    if (!PopupScreen::init("fleet_shell_equipment_checkbox.ccbi"))
        return false;
    m_page = page;
    for (int tier = 1; tier <= tiers; ++tier) {
        setLabel(*m_root, { tier, TierName }, Global::translate("steps_0" + std::to_string(tier)));
        part<MenuItem>({ tierMenu, tier })->setHandler([this, tier](Object*) {
            // The reference is weak, so the page may be gone when the tap comes.
            if (!m_page)
                return;
            // A tier chosen in part counts as not chosen, so the first tap completes it and the
            // next one clears it.
            m_page->chooseTier(tier, !m_page->isTierChosen(tier));
            flush();
        });
    }
    flush();
    return true;
}

// Closes with the sale, which ends when the server has sent all equipment anew.
void TierChoice::changeO(Object*, int code, Object*)
{
    if (code == EquipmentHandler::eventReplaced)
        close();
}

void TierChoice::flush()
{
    constexpr Color3 lit { 255, 255, 255 }, gray { 120, 130, 140 };
    for (int tier = 1; tier <= tiers; ++tier) {
        // A tier with nothing to sell is gray and can't be tapped.
        const bool isThere = m_page && !m_page->forSaleIn(tier).empty();
        part({ tier, Tick })->setVisible(isThere && m_page->isTierChosen(tier));
        part<MenuItem>({ tierMenu, tier })->setEnabled(isThere);
        for (int tag : { Box, TierName })
            part({ tier, tag })->setColor(isThere ? lit : gray);
    }
}
