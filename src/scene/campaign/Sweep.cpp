/*
 * Asks the player to pay for sweeps and then sends the order. The first ask() looks up what the
 * point costs and wraps the order in a callback; the second checks energy and gems, in that order,
 * and puts the question. After consent, a point that fills the stores also needs room before the
 * order goes out.
 */
#include "scene/campaign/Sweep.h"

#include "common/ItemSid.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Global.h"
#include "game/reward/DoubledRewards.h"
#include "game/shop/Cashier.h"
#include "sample/role/Player.h"
#include "scene/building/SpeedUp.h"
#include "scene/fleet/FleetSetting.h"
#include "scene/ship/EquipmentPromptBorder.h"

#include <algorithm>

using namespace engine;

// Each sweep takes a ticket, or else a gem.
static int gemsFor(int times) { return std::max(times - Global::player->getPropNum(ItemSid::sweepOrder), 0); }

void Sweep::ask(int point, int times)
{
    const PointKind& kind = PointKind::of(point);
    ask(times, kind.costsEnergy, [=, agreed = gemsFor(times)](Object*) {
        auto send = [=] {
            // If he agreed to 3 gems for 10 sweeps and now has only 5 tickets, the price is 5
            // gems, so the question is put again.
            if (gemsFor(times) > agreed) // he went to make room, and has used his tickets elsewhere
                return ask(point, times);
            make<CampaignHandler>()->sweep(point, times);
        };
        if (!kind.fillsStores)
            return send();
        const int mostPieces = doubledBattles() > 0 ? 10 : 5;
        EquipmentPromptBorder::checkRoom(mostPieces, "wipeOut", send);
    });
}

void Sweep::ask(int times, bool costsEnergy, const Callback<Object*>& send)
{
    if (costsEnergy && Global::player->getEnergy() < times)
        return FleetSetting::buyEnergy(times);
    const int gems = gemsFor(times);
    // 10 sweeps with 7 tickets cost 3 gems and 7 tickets; 4 sweeps cost 4 tickets and no gems.
    const int tickets = times - gems;
    if (!Cashier::hasGems(gems))
        return;
    std::string text;
    if (tickets > 0)
        text += Global::translate("wipeout_cost_prop", tickets) + "\n";
    if (gems > 0)
        text += Global::translate("wipeout_cost_gem", gems) + "\n";
    text += times == 1 ? Global::translate("wipeout_once") : Global::translate("wipeout_time", times);
    PromptDialogLayer::askUnlessOff(SpeedUp::Sweeps, text, "wipeOut", send);
}
