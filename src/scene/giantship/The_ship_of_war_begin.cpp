/*
 * Lets the player pick paid helps for the next challenge, shows their price in gems and starts the
 * challenge. The choice lives in the shared The_ship_of_war_skill instance, while m_shown is a
 * copy of what was last drawn. Clicks change the shared choice and then call flushNode, which
 * redraws marks, effects and price and renews the copy. beginChallenge asks for confirmation if
 * there is something to pay, then makes the request and closes the popup.
 */
#include "scene/giantship/The_ship_of_war_begin.h"

#include "dialogs/TipPanel.h"
#include "dialogs/ZOrder.h"
#include "game/giantship/The_ship_of_war_handler.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Cashier.h"
#include "sample/role/Player.h"
#include "scene/building/SpeedUp.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

using Help = The_ship_of_war_skill;

// Nodes of the_ship_of_war_begin.ccbi
enum Part { Level = 3, OnBoard, FirstEffect = 5, FirstRow = 10, Props = 14, Marks = 16, RememberMark = 18, Price };
constexpr int firstPrice = 13, priceLabel = 3; // tags within Marks

Help& skill() { return Help::instance(); }
bool& isChosen(int prop) { return skill().chosen[static_cast<std::size_t>(prop)]; }

std::string nameOf(int prop) { return Global::translate("BigShipWar_itemName_" + std::to_string(prop + 1)); }
std::string effectOf(int prop) { return Global::translate("BigShipWar_itemDes_" + std::to_string(prop + 1), Help::getEffect(prop)); }

// Chooses the same things as for the last challenge if the player has asked for that, as far as he can still pay for
// them.
void takeUpChoice()
{
    // The choice is emptied first, so that getPrice() counts only what this loop has taken up
    // again. With 50 gems and remembered prices of 30, 30 and 20, the first is taken, the second
    // would make 60 and is skipped, and the third fits at exactly 50. Without isRemembered the
    // loop doesn't run and the choice stays empty.
    const Help::Choice before = std::exchange(skill().chosen, {});
    for (int prop = 0; prop < Help::props && skill().isRemembered; ++prop)
        isChosen(prop) = before[static_cast<std::size_t>(prop)] && Global::player->getGemNum() >= skill().getPrice() + Help::getPrice(prop);
}

} // namespace

bool The_ship_of_war_begin::init()
{
    if (!PopupScreen::init("the_ship_of_war_begin.ccbi"))
        return false;
    setText(Level, Global::translate("bigShipWar_level", The_ship_of_war_player::instance().getBossLv()));
    for (int prop = 0; prop < Help::props; ++prop)
        setLabel(*m_root, { Marks, firstPrice + prop, priceLabel }, std::to_string(Help::getPrice(prop)));
    takeUpChoice();
    flushNode();
    return true;
}

MenuItem::Handler The_ship_of_war_begin::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The menu items of the props are tagged from 1, while props are counted from 0.
    return handlerNamed(name,
        { { "beginChallenge", { this, &The_ship_of_war_begin::beginChallenge } }, { "close", [this](Object*) { close(); } },
            { "showInfo", [](Object*) { showInfo(); } }, { "memorySkill", { this, &The_ship_of_war_begin::memorySkill } },
            { "clickProp", [this](Object* item) { clickProp(as<Node>(item)->getTag() - 1); } } });
}

void The_ship_of_war_begin::clickProp(int prop)
{
    const int sum = skill().getPrice() + Help::getPrice(prop);
    // Only adding a thing needs the gems for the new sum; taking one back is let through whatever
    // the player owns.
    if (!isChosen(prop) && !Cashier::hasGems(sum))
        return;
    isChosen(prop) = !isChosen(prop);
    flushNode();
}

void The_ship_of_war_begin::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced) // a new login has forgotten the player's choice
        skill() = m_shown;
}

void The_ship_of_war_begin::flushNode()
{
    // change() puts this copy back after a new login, so each change of the choice must end here,
    // or an older choice would return.
    m_shown = skill();
    int row = 0;
    for (int prop = 0; prop < Help::props; ++prop) {
        part({ Marks, prop + 1 })->setVisible(isChosen(prop));
        // Effects fill the lines without gaps: with the first and third thing chosen, nodes 5 and
        // 6 get the texts, and the loop below hides the lines from 7 on.
        if (isChosen(prop))
            setText(FirstEffect + row++, effectOf(prop));
    }
    for (int i = 0; i < Help::props; ++i)
        setShown({ FirstRow + i, FirstEffect + i }, i < row);
    setShown({ OnBoard }, row > 0);
    setShown({ RememberMark }, skill().isRemembered);
    setText(Price, row ? Global::translate("bigShipWar_sum", skill().getPrice()) : Global::translate("bigShipWar_none"));
}

void The_ship_of_war_begin::memorySkill()
{
    skill().isRemembered = !skill().isRemembered;
    flushNode();
}

void The_ship_of_war_begin::beginChallenge()
{
    auto begin = [popup = Weak<The_ship_of_war_begin>(this)] {
        if (!popup) // the popup was closed before the player answered the question
            return;
        make<The_ship_of_war_handler>()->beginGameHandler();
        popup->close();
    };
    const int price = skill().getPrice();
    if (price > 0)
        SpeedUp::askForGems(price, "bigShipWar_tip_1", "confirm", SpeedUp::Draws, begin);
    else
        begin();
}

void The_ship_of_war_begin::showInfo()
{
    TipPanel panel(Global::translate("BigShipWar_prop_info"));
    panel.tell(Global::translate("BigShipWar_prop_tip_1"));
    for (int prop = 0; prop < Help::props; ++prop) {
        panel.head(nameOf(prop));
        panel.tell(effectOf(prop));
    }
    panel.open(ZOrder::panes);
}
