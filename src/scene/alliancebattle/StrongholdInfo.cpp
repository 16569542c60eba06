/*
 * Shows an island's name, picture, bonus and holder, and offers the one action that fits the
 * holder. flush() picks the matching Way and can run again when the holder changes. The buttons
 * lead through go() to a fleet screen, which is opened with the island's sid once this popup has
 * closed.
 */
#include "scene/alliancebattle/StrongholdInfo.h"

#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "sample/Factories.h"
#include "sample/island/AllianceIsland.h"
#include "scene/alliancebattle/IslandBonus.h"

using namespace engine;

namespace {

enum Part { Buttons = 1, Name = 10, Picture = 12, Description = 14, ActionName = 19, Holder = 20 }; // nodes of alliancefight_info.ccbi

// Keeps the caption and the button's tag together, so that flush() can't show the text of one
// action with the button of another.
struct Way {
    const char* caption;
    int button;
};
constexpr Way toFree { "allianceFightInto", 4 };
constexpr Way toStrangers { "allianceFightAttack", 5 };
constexpr Way toOwn { "GarrisonFleet", 6 };

} // namespace

bool StrongholdInfo::init(int island)
{
    const auto* data = IslandFactory::instance()->getSample<AllianceIsland>(island);
    if (!data || !PopupScreen::init("alliancefight_info.ccbi"))
        return false;
    // flush() looks up the holder by m_island, so this has to be set before the call below.
    m_island = island;
    setText(Name, Global::translate(data->getName()));
    const int bonus = IslandBonus::of(*data).value;
    setText(Description, Global::translate(data->getDescribe(), bonus, bonus));
    part<Sprite>({ Picture })->setSpriteFrame(data->getStyle());
    flush();
    return true;
}

void StrongholdInfo::flush()
{
    const AllianceFight* fight = AllianceFight::own();
    std::string holder = fight ? fight->getHolder(m_island) : "";
    // The empty name is dealt with first, so isOwn() is asked about real holders only. Without a
    // fight the island counts as free.
    const Way& way = holder.empty() ? toFree : Alliance::isOwn(holder) ? toOwn : toStrangers;
    setText(Holder, holder.empty() ? Global::translate("alliancefightinfo_NULL") : holder);
    setText(ActionName, Global::translate(way.caption));
    // Goes through all three buttons, because the one from an earlier flush() may still be
    // showing. If strangers take a free island, button 4 disappears and button 5 appears.
    for (const Way& each : { toFree, toStrangers, toOwn })
        part({ Buttons, each.button })->setVisible(each.button == way.button);
}

MenuItem::Handler StrongholdInfo::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "closeInfo", [this](Object*) { close(); } }, { "attack", [this](Object*) { go("FleetSceneAttackAlliance"); } },
            { "scout", [this](Object*) { go("FleetInfoBorderAlliance"); } },
            { "Defend", [this](Object*) { go("FleetSceneGarrisonAlliance"); } } });
}

void StrongholdInfo::go(const char* screen)
{
    // Copies the island's sid instead of capturing `this`, so the step after closing doesn't
    // depend on the popup.
    closeThen([screen, island = m_island] { openScreen(screen, make<Integer>(island).get()); });
}

// Shows other buttons when somebody else holds the island.
void StrongholdInfo::change(Object*, int code)
{
    // Without an alliance none of the three actions makes sense, so the popup closes instead of
    // being filled again.
    if (AllianceMembership::hasEnded(code))
        close();
    else if (code == AllianceFight::eventShips || code == LoginHandle::eventPlayerReplaced)
        flush();
}
