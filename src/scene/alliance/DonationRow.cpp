/*
 * Offers one donation step at two prices, one in the row's resource and one in gems. init reads
 * the layout once and ties both buttons to a single callback, whose flag tells which of them was
 * pressed. show can be called again whenever something has changed: it writes the points and the
 * day's count, then lets showPayment fill the two halves. The player must have an alliance when
 * show runs, because the count and the factor are read from it.
 */
#include "scene/alliance/DonationRow.h"

#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of donation_row.ccbi. Each button has a node of the same tag, in which the parts of Payment lie.
enum Part { Name = 1, Points, Count, Buttons = 10, Picture = 20 };
enum Button { WithResource = 4, WithGems };
enum Payment { Price = 1, Stock, Coin };

constexpr int stepsADay = 6;
constexpr Color3 white { 255, 255, 255 };
constexpr Color3 green { 0, 255, 0 };
constexpr Color3 yellow { 255, 236, 130 }; // can be read on a green button, too
constexpr Color3 red { 255, 120, 100 };
constexpr Color3 pale { 188, 214, 230 };

} // namespace

bool DonationRow::init(int kind, std::function<void(bool withGems)> donate)
{
    m_kind = kind;
    m_root = LayoutReader::read("donation_row.ccbi").root;
    setContentSize(m_root->getContentSize());
    addChild(m_root);
    // Kinds count from AwardObj::Metal, so kind 0 gets the look of Metal itself and kind 2 that of
    // the value two further on.
    RewardLook look = RewardLook::of(AwardObj::Metal + kind);
    setLabel(*m_root, Name, look.name);
    m_root->getChildByTag<Sprite>(Picture)->setSpriteFrame(look.icon);
    // The coin beside the gem price isn't set here, so it keeps the picture from the layout.
    m_root->getChildByPath<Sprite>({ WithResource, Coin })->setSpriteFrame(look.icon);
    for (int button : { WithResource, WithGems })
        m_root->getChildByPath<MenuItem>({ Buttons, button })->setHandler([donate, button](Object*) { donate(button == WithGems); });
    return true;
}

// A step of 500 costs 1000 while the factor is 2. show multiplies the points by the same factor,
// so price and reward rise together.
int DonationRow::getNowDonateResource(const Donate& step) { return step.amount * Alliance::own()->getDoubleDonation().getFactor(); }
int DonationRow::getNowDonateGem(const Donate& step) { return step.gems * Alliance::own()->getDoubleDonation().getFactor(); }

void DonationRow::show(const Donate* step, bool isOpen)
{
    // Without a step the factor counts as 1, which keeps the empty points label white.
    int factor = step ? Alliance::own()->getDoubleDonation().getFactor() : 1;
    auto* points = m_root->getChildByTag<Label>(Points);
    points->setString(step ? Global::translate("donatePoint", step->points * factor) : "");
    points->setColor(factor > 1 ? green : white);
    auto* count = m_root->getChildByTag<Label>(Count);
    count->setString(
        Global::translate("donateCount") + " " + std::to_string(Alliance::own()->getDonateCount(m_kind)) + "/" + std::to_string(stepsADay));
    count->setColor(step ? pale : red);
    const Player& player = *Global::player;
    // With no step the price is 0, so a stock of 0 or more isn't shown in red.
    showPayment(WithResource, step ? getNowDonateResource(*step) : 0, player.getResourceByType(m_kind), step, isOpen);
    showPayment(WithGems, step ? getNowDonateGem(*step) : 0, player.getGemNum(), step, isOpen);
}

void DonationRow::showPayment(int button, int price, std::int64_t stock, const Donate* step, bool isOpen) const
{
    // The coin takes up room: beside it the text moves 16 to the right and has to fit into 110
    // instead of 150.
    constexpr float room = 150, roomBesideCoin = 110, middle = 0, besideCoin = 16;
    Node* payment = m_root->getChildByTag(button);
    // A stock that is too small doesn't disable the button. It just turns red below, and a press
    // still reaches the callback.
    m_root->getChildByPath<MenuItem>({ Buttons, button })->setEnabled(step && isOpen);
    payment->getChildByTag(Coin)->setVisible(step);
    auto* label = payment->getChildByTag<Label>(Price);
    label->setString(step ? str_kit::getLongNumString(price) : Global::translate("donatePointMax"));
    label->setColor(step && Alliance::own()->getDoubleDonation().isOn() ? yellow : white);
    label->setPositionX(step ? besideCoin : middle);
    fit(*label, step ? roomBesideCoin : room);
    auto* owned = payment->getChildByTag<Label>(Stock);
    owned->setString(Global::translate("donate_stock", str_kit::getLongNumString(stock)));
    owned->setColor(stock < price ? red : pale);
}
