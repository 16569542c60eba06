/*
 * Lets the player pick a kind of ship and an amount and hands both to the callback given at
 * creation. init() joins a slider to a ShipChooser, which asks the shared FleetChoicer for ships
 * and limits through lambdas. The OK button and the chooser's `sure` both lead to ok(), the other
 * two buttons to close().
 */
#include "scene/fleet/ChoiceFleetPanel.h"

#include "decor/CCBlockMenu.h"
#include "decor/SliderGetter.h"
#include "game/core/Global.h"
#include "sample/island/Island.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr int titleLabel = 1;
constexpr int okLabel = 7;
constexpr int cancelLabel = 8;
constexpr int buttonMenu = 1003;
enum Button { CancelItem = 3, OkItem, CloseItem }; // nodes of choiceFleet.ccbi
constexpr float below = 240; // room for the slider and the buttons below the ships
constexpr float above = 80;

// Sorts kinds of ships by the power of those that the player can put into one slot: many simple ships can be stronger than a few
// good ships.
std::vector<Ref<Troop>> strongestFirst(const FleetChoicer& choicer)
{
    std::vector<Ref<Troop>> ships;
    for (const FleetChoicer::FleetPower& fleet : choicer.resetFleetPower())
        ships.push_back(make<Troop>(fleet.sid, choicer.getFreeNum(fleet.sid)));
    return ships;
}

} // namespace

Ref<ChoiceFleetPanel> ChoiceFleetPanel::create(std::shared_ptr<const FleetChoicer> choicer, Chosen chosen)
{
    return createNode<ChoiceFleetPanel>(std::move(choicer), std::move(chosen));
}

bool ChoiceFleetPanel::init(std::shared_ptr<const FleetChoicer> choicer, Chosen chosen)
{
    if (!GameScreen::init())
        return false;
    m_chosen = std::move(chosen);
    addChild(CCBlockMenu::create(), -100);
    Ref<SliderAdapter> amount = SliderAdapter::create(nullptr);
    Ref<Node> panel = SliderGetter::creatSlider(amount, "choiceFleet.ccbi", "ty_29.png", "ty_hua_dong_tiao.png");
    for (auto [tag, text] : { std::pair(titleLabel, "choiceFleet"), { okLabel, "ok" }, { cancelLabel, "cancel" } })
        setLabel(*panel, tag, Global::translate(text));
    panel->getChildByPath<MenuItem>({ buttonMenu, CancelItem })->setHandler([this](Object*) { close(); });
    panel->getChildByPath<MenuItem>({ buttonMenu, CloseItem })->setHandler([this](Object*) { close(); });
    panel->getChildByPath<MenuItem>({ buttonMenu, OkItem })->setHandler([this](Object*) { ok(); });
    addChild(panel);

    // The lambdas copy the shared pointer, so the choicer lives at least as long as they do. A
    // screen 960 high leaves 960 - 240 - 80 = 640 for the list.
    m_ships = ShipChooser::create({ listWidth, getContentSize().height - below - above }, amount,
        { .ships = [choicer] { return strongestFirst(*choicer); },
            .most = [choicer](int) { return choicer->getLimit(); },
            .sure = [this] { ok(); },
            .beginsWithAll = true });
    m_ships->setPosition(listLeft, below);
    addChild(m_ships);
    return true;
}

void ChoiceFleetPanel::ok()
{
    // A count of 0 reports nothing and just closes the panel, like cancel. The callback runs
    // before close(), because removing the panel may destroy it together with m_chosen.
    if (int num = m_ships->getCount(); num > 0)
        m_chosen(m_ships->getSid(), num);
    close();
}

void ChoiceFleetPanel::change(Object*, int code)
{
    if (code == Island::eventTroops)
        m_ships->flush();
}
