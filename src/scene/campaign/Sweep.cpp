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

void Sweep::ask(int point, int times)
{
    const PointKind& kind = PointKind::of(point);
    auto send = [point, times](Object*) { make<CampaignHandler>()->sweep(point, times); };
    if (!kind.fillsStores)
        return ask(times, kind.costsEnergy, send);
    const int mostPieces = doubledBattles() > 0 ? 10 : 5;
    EquipmentPromptBorder::checkRoom(mostPieces, "wipeOut", [=] { ask(times, kind.costsEnergy, send); });
}

void Sweep::ask(int times, bool costsEnergy, const Callback<Object*>& send)
{
    if (costsEnergy && Global::player->getEnergy() < times)
        return FleetSetting::buyEnergy(times);
    int tickets = std::min(times, Global::player->getPropNum(ItemSid::sweepOrder));
    int gems = times - tickets;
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
