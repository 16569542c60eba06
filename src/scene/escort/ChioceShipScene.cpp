/*
 * Shows the types of ships for an escort, in two modes. In a normal escort the server draws the
 * type, and flushShip asks for another draw, free or for gems. In a high escort choiceShipType
 * records the player's own choice in m_chosen. Either way sureEscort opens the fleet popup, which
 * sends the escort off. flushScene notes the state that the rows are built from, and change
 * compares it with the current state to decide how much to renew.
 */
#include "scene/escort/ChioceShipScene.h"

#include "decor/GraySprite.h"
#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Tell.h"
#include "game/escort/ChargeDartDataManager.h"
#include "game/escort/ChargeDartHandler.h"
#include "game/escort/ChargeDartPort.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Cashier.h"
#include "scene/activity/AwardIcons.h"
#include "scene/building/SpeedUp.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <utility>

using namespace engine;

namespace {

// Nodes of choiceShipNode.ccbi
enum Part { Foot = 2, Head };
constexpr int description = 1;
enum FootPart { GemIcon = 1, FreeCaption = 5, StartCaption, Price, Buttons };
constexpr int startButton = 6;
constexpr int drawButton = 7;

// Nodes of ship_info.ccbi
enum RowPart { Name = 2, Picture, Mark, Empty = 5, Choice = 7, PriceTag = 8 };
constexpr int choiceItem = 1;
constexpr int choiceCaption = 2;
constexpr int priceText = 2;

const ChargeDartDataManager& convoys() { return ChargeDartDataManager::instance(); }

} // namespace

bool ChioceShipScene::init(bool isHigh)
{
    constexpr float headHeight = 66, footHeight = 104;
    if (!SlidingScreen::init("choiceShipNode.ccbi"))
        return false;
    m_isHigh = isHigh;
    // Read once; later refreshes build the rows from this same list.
    m_goods = convoys().getChargeDartGoodsList();
    setLabel(*m_root, { Head, description }, Global::translate(isHigh ? "chioce_ship_describe_high" : "chioce_ship_describe"));
    if (isHigh) // the start button stands alone, since the player chooses the ship himself and draws none
        m_root->getChildByPath({ Foot, Buttons, startButton })->setPositionX(getContentSize().width / 2);
    m_list = BuildScrollView::create({ listWidth, getContentSize().height - screenTitleHeight - headHeight - footHeight }, {}, this, 6);
    m_list->setPosition(listLeft, footHeight);
    addChild(m_list);
    flushScene();
    // Set after the first fill, so that the mark doesn't blink when the screen opens.
    m_isBuilt = true;
    return true;
}

void ChioceShipScene::flushScene()
{
    // Both values must be noted before the list is reset, because the rows take their prices and
    // award numbers from m_escortsLeft.
    m_escortsLeft = convoys().getEscortsLeft();
    m_goodsType = convoys().getGoodsType();
    flushPrice();
    m_list->reset(m_goods, this);
}

void ChioceShipScene::flushPrice() const
{
    Node* foot = m_root->getChildByTag(Foot);
    const bool isFree = convoys().isFreeFlushGoodsType();
    // Another draw could only bring a worse ship
    const bool isBest = !m_goods.empty() && m_goods.back()->type == convoys().getGoodsType();
    const bool canDraw = !m_isHigh && !isBest;
    foot->getChildByPath({ Buttons, drawButton })->setVisible(canDraw);
    // The caption for a free draw and the gem price exclude each other. If no draw is possible,
    // both are hidden together with the button.
    foot->getChildByTag(FreeCaption)->setVisible(canDraw && isFree);
    for (int part : { GemIcon, Price })
        foot->getChildByTag(part)->setVisible(canDraw && !isFree);
    setLabel(*foot, Price, std::to_string(ChargeDartRules::flushGoodsTypeGemCost));
}

// With a price of 20 for the type and 3 escorts left, this is 60; with none left it is 0, and the
// row hides its price tag.
int ChioceShipScene::highPrice(int type) const { return ChargeDartDataManager::getHighPrice(type) * m_escortsLeft; }

Ref<Node> ChioceShipScene::createInfoNode(Object* item)
{
    auto* goods = as<ChargeDartGoods>(item);
    Ref<Node> row = LayoutReader::read("ship_info.ccbi").root;
    std::string number = std::to_string(goods->type);
    row->getChildByTag<Sprite>(Picture)->setSpriteFrame("escort_shipBg0" + number + ".png");
    setLabel(*row, Name, Global::translate("escort_shipName0" + number));
    // Multiplied in a copy, since the goods are used again at each refresh. An award of 100 with 3
    // escorts left shows 300; in the goods themselves the next refresh would make it 900.
    std::vector<AwardObj> awards = goods->awards;
    for (AwardObj& award : awards)
        award.setNum(award.getNum() * (m_isHigh ? m_escortsLeft : 1));
    AwardIcons::commonCreateAwardIcon(*row, awards);
    row->getChildByTag(Empty)->setVisible(awards.empty());
    // In a high escort no row is marked until the player chooses, as m_chosen is 0 until then.
    bool isCurrent = goods->type == (m_isHigh ? m_chosen : convoys().getGoodsType());
    row->getChildByTag(Mark)->setVisible(isCurrent);
    if (isCurrent && m_isBuilt)
        row->getChildByTag(Mark)->runAction(blink(1, 4));
    row->getChildByTag(Choice)->setVisible(m_isHigh);
    row->getChildByTag(PriceTag)->setVisible(m_isHigh && highPrice(goods->type) > 0);
    if (m_isHigh)
        addChoice(*row, goods->type);
    return row;
}

void ChioceShipScene::addChoice(Node& row, int type)
{
    bool isChosen = type == m_chosen;
    auto* button = row.getChildByPath<MenuItemSprite>({ Choice, choiceItem });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_91.png"));
    // The chosen ship can't be chosen again; its button turns grey and its caption says so.
    button->setEnabled(!isChosen);
    button->setHandler([this, type](Object*) { choiceShipType(type); });
    setLabel(*button, choiceCaption, Global::translate(isChosen ? "escortMaterial_escort_choiced" : "escortMaterial_escort_choice"));
    setLabel(row, { PriceTag, priceText }, std::to_string(highPrice(type)));
}

MenuItem::Handler ChioceShipScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", [this](Object*) { close(); } }, { "flushShip", [this](Object*) { flushShip(); } },
            { "sureEscort", [this](Object*) { sureEscort(); } } });
}

void ChioceShipScene::flushShip() const
{
    if (MenuItem::isSecondTap) // the first tap may have drawn the day's free ship, and this one would ask for gems
        return;
    auto draw = [] { make<ChargeDartHandler>()->getGoodsTypeFromServer(); };
    if (convoys().isFreeFlushGoodsType())
        draw();
    else
        SpeedUp::askForGems(ChargeDartRules::flushGoodsTypeGemCost, "flush_ship_cost_gem", "confirm", SpeedUp::NoKind, draw);
}

void ChioceShipScene::choiceShipType(int type)
{
    // Without enough gems for all the escorts left, the earlier choice stays as it is.
    if (!Cashier::hasGems(highPrice(type)))
        return;
    m_chosen = type;
    // All rows are built again, since the mark and the disabled button move from the old choice to
    // the new one.
    flushScene();
}

void ChioceShipScene::sureEscort()
{
    if (m_isHigh && m_chosen == 0)
        return showDialog("escortMaterial_escort_no_choice");
    // The type is fixed when the fleet popup opens, and the callback holds copies instead of a
    // pointer to this screen.
    auto send = [isHigh = m_isHigh, type = m_isHigh ? m_chosen : convoys().getGoodsType()](
                    const FleetPreset& fleets) { make<ChargeDartHandler>()->chargeDart(fleets, isHigh, type); };
    Ref<EscortFightSetting> fleets = EscortFightSetting::create(EscortFightSetting::Escort, send, m_isHigh ? highPrice(m_chosen) : 0);
    fleets->show();
    // Kept so that change can close the popup if the price it was opened with no longer holds.
    m_fleets = fleets;
}

void ChioceShipScene::change(Object*, int code)
{
    switch (code) {
    case ChargeDartHandler::eventUnderWay:
        return close();
    case ChargeDartPort::eventState:
    case LoginHandle::eventPlayerReplaced: { // a new login may bring another drawn ship, and other prices
        // Compared before flushScene runs, as that overwrites the noted values.
        bool isOtherPrice = m_escortsLeft != convoys().getEscortsLeft();
        // Neither ship nor price has changed, but the free draw may have been used up. Renewing
        // the foot is enough, and the mark doesn't blink for nothing.
        if (!isOtherPrice && m_goodsType == convoys().getGoodsType())
            return flushPrice();
        // A choice made at the old price is dropped: if 3 escorts become 2, the player must choose
        // again, and a fleet popup opened for that choice closes. If the price is the same, the
        // test stops before the exchange and m_chosen survives.
        if (isOtherPrice && std::exchange(m_chosen, 0) != 0 && m_fleets)
            m_fleets->close();
        return flushScene();
    }
    case ChargeDartHandler::eventGoodsType:
        // Fills the list even if the draw brought the same type again; the blinking mark then
        // shows the player that a draw took place.
        flushScene();
    }
}
