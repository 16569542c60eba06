/*
 * Lets the player pick a kind of ship and a count, and donates them to the alliance once he has
 * confirmed. The ShipChooser gets its ships from shipsToGive() and its limit from
 * AllianceFight::roomFor(), and reports the chosen sid to tellStock(), which writes the line on
 * the panel. Events about ships make the chooser flush.
 */
#include "scene/alliancebattle/ShipDonationPage.h"

#include "decor/SliderGetter.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum Part { Stock = 1, GiveMenu = 3 }; // nodes of allianceFight_ships.ccbi

// The -1 for a sid without a Ship sample makes shipsToGive() leave that kind out.
int sortIdOf(const Ref<Troop>& ships)
{
    const auto* ship = PropFactory::instance()->getSample<Ship>(ships->getSid());
    return ship ? ship->getSortId() : -1;
}

std::vector<Ref<Troop>> shipsToGive()
{
    std::vector<Ref<Troop>> ships = Global::player->getIsland()->getTroopsArray(true);
    std::erase_if(ships, [](const Ref<Troop>& kind) { return kind->getNum() <= 0 || sortIdOf(kind) < 0; });
    // Highest sort id first; kinds with equal ids keep the order in which the island lists them.
    std::ranges::stable_sort(ships, std::greater(), sortIdOf);
    return ships;
}

// The difference between the two counts: with 30 in the fleet and 20 as ships, 10 are told as
// guards.
int onGuard(int sid)
{
    const Island& island = *Global::player->getIsland();
    return island.getFleetNumBySid(sid) - island.getShipsNumBySid(sid);
}

// Tells a player whose ships are in the defence fleet or under way that none is idle, rather than
// that he has none.
std::string nothingToGive()
{
    Island& island = *Global::player->getIsland();
    const bool hasBusy = !island.getDefenceFleet().empty() || island.getCurrentActionFleetNum(Global::player.get()) > 0;
    return Global::translate(hasBusy ? "no_idle_ship_donate" : "no_ship_donate");
}

} // namespace

bool ShipDonationPage::init(Size size)
{
    constexpr float gap = 12;
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    // The slider on the panel and the chooser share this adapter. The panel is made first because
    // its height decides where the chooser begins.
    Ref<SliderAdapter> amount = SliderAdapter::create(nullptr);
    m_panel = SliderGetter::creatSlider(amount, "allianceFight_ships.ccbi", "ty_29.png", "ty_hua_dong_tiao.png");
    m_panel->getChildByPath<MenuItem>({ GiveMenu, 1 })->setHandler([this](Object*) { isDonate(); });
    m_panel->setPosition((size.width - m_panel->getContentSize().width) / 2, 0);
    addChild(m_panel);
    float below = m_panel->getContentSize().height + gap;
    m_ships = ShipChooser::create({ size.width, size.height - below }, amount,
        { .ships = shipsToGive, .most = AllianceFight::roomFor, .chosen = [this](int sid) { tellStock(sid); } });
    m_ships->setPosition(0, below);
    addChild(m_ships);
    return true;
}

// A sid of 0 means that no ship is chosen; the line then says why there is nothing to give. Guards
// are mentioned if their number isn't 0.
void ShipDonationPage::tellStock(int sid)
{
    int stock = AllianceFight::own() ? AllianceFight::own()->getAllianceFleetNum(sid) : 0;
    std::string text = sid ? Global::translate("alliance_fight_ship_stock", stock) : nothingToGive();
    if (int guards = sid ? onGuard(sid) : 0)
        text += " " + Global::translate("alliance_fight_ship_guard", guards);
    setLabel(*m_panel, Stock, text);
}

void ShipDonationPage::change(Object*, int code)
{
    if (code == Island::eventTroops || code == AllianceFight::eventShips || code == LoginHandle::eventPlayerReplaced)
        m_ships->flush();
}

void ShipDonationPage::isDonate()
{
    int sid = m_ships->getSid();
    int count = m_ships->getCount();
    if (sid == 0)
        return PromptDialogLayer::tell(nothingToGive());
    if (count <= 0 && AllianceFight::roomFor(sid) <= 0)
        return showDialog("ship num max");
    // Sid and count are copied, so what is donated is what the question named, even if the choice
    // changes meanwhile. The chooser is held weakly because the page may be gone by the time the
    // player confirms; the donation is sent all the same.
    auto give = [sid, count, ships = Weak<ShipChooser>(m_ships)](Object*) {
        make<AllianceFightHandler>()->donate(sid, count);
        if (ships)
            ships->beginAnew();
    };
    const auto* ship = PropFactory::instance()->getSample<Ship>(sid);
    PromptDialogLayer::ask(Global::translate("sureDonateShip", count, Global::translate(ship->getName())), "confirm", give);
}
