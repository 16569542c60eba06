/*
 * Lets the player pay to search places on a chart, with crosshairs that glide to the place found.
 * challengeLevel sends the request, and found keeps the awards and starts the move. stopAction
 * shows them when the crosshairs arrive, and rest ends the search, also when the request brings no
 * find. m_isSearching spans this whole path: meanwhile new searches are refused, updates are
 * ignored and closing is put off.
 */
#include "scene/lottery/LevelDrawActivityScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "dialogs/AwardPane.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/LevelQuestActivity.h"
#include "game/login/LoginHandle.h"
#include "game/lottery/LevelQuestHandler.h"
#include "game/main/MainRequests.h"
#include "game/shop/Cashier.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<LevelDrawActivityScene> levelDrawActivityScene("LevelDrawActivityScene");

enum Part { Places = 1, Sight = 100, Across = 1000, Upright, Target = 2000 }; // nodes of LevelDrawMapNode.ccbi

LevelQuestActivity* chart() { return ActivityManager::find<LevelQuestActivity>(); }
// Without the activity this is 0, which change treats like an activity that has run out.
int secondsLeft() { return chart() ? chart()->getEndTime() - client::currentRectifiedTimeSeconds() : 0; }
Point placeOf(const LevelQuestInfo& quest) { return { static_cast<float>(quest.getPosX()), static_cast<float>(quest.getPosY()) }; }

} // namespace

bool LevelDrawActivityScene::init()
{
    // Without the activity the page isn't opened at all, as flush uses chart() without a check.
    if (!chart() || !ActivityPage::init("levelDrawActivity", "promotion_chart.png"))
        return false;
    setText(Global::translate("levelDrawActivity_des"));
    countDown(secondsLeft);
    // The order has to come first, because the chart is fitted into the room above it.
    createItemNode();
    createLevelMapNode();
    flush();
    return true;
}

MenuItem::Handler LevelDrawActivityScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "goShipping", { this, &LevelDrawActivityScene::challengeLevel } } }, ActivityPage::onResolveCCBCCMenuItemSelector(name));
}

void LevelDrawActivityScene::createItemNode()
{
    m_order = LayoutReader::read("ShippingItemNode.ccbi", this).root;
    m_order->setPosition(margin, 10);
    setLabel(*m_order, ShippingItem::Caption, Global::translate("levelDraw_go"));
    m_order->getChildByPath<MenuItemSprite>({ ShippingItem::Buttons, 1 })
        ->setDisabledImage(Sprite::createWithSpriteFrameName("button_off_wide.png"));
    addChild(m_order);
}

void LevelDrawActivityScene::createLevelMapNode()
{
    m_chart = LayoutReader::read("LevelDrawMapNode.ccbi", this).root;
    // Centres the chart between the order and the text. If the order ends at 110, the room ends at
    // 710 and the chart is 400 high, it sits at 110 + (600 - 400) / 2 = 210.
    const float bottom = m_order->getPositionY() + m_order->getContentSize().height;
    const float top = 10 + roomBelowText().height;
    m_chart->setPosition(margin, bottom + (top - bottom - m_chart->getContentSize().height) / 2);
    addChild(m_chart);
    // Places that the static data lacks are left out.
    for (int sid : LevelQuestActivity::theLevelQuestsSidArray)
        if (const LevelQuestInfo* quest = LevelQuestActivity::getOneLevelQuestInfoWithSid(sid)) {
            auto place = Sprite::createWithSpriteFrameName("level_place.png");
            place->setPosition(placeOf(*quest));
            m_chart->addChild(place, Places);
        }
}

// Moves the crosshairs to the player's place. If the static data lacks that place, they stay where they are.
void LevelDrawActivityScene::aim(float time)
{
    const LevelQuestInfo* quest = chart() ? LevelQuestActivity::getOneLevelQuestInfoWithSid(chart()->getCurrentLevelQuestSid()) : nullptr;
    if (!quest)
        return;
    const Point place = placeOf(*quest);
    auto move = [&](int part, Point to) {
        Node* node = m_chart->getChildByTag(part);
        // Ends an earlier move, which would otherwise go on pulling the node to its old goal.
        node->stopAllActions();
        if (time > 0)
            node->runAction(easeOut(moveTo(time, to), 2));
        else
            node->setPosition(to);
    };
    // The sight moves both ways. The horizontal line only follows the height of the place and the
    // upright one only its x, so each keeps its other coordinate.
    move(Sight, place);
    move(Across, { m_chart->getChildByTag(Across)->getPositionX(), place.y });
    move(Upright, { place.x, m_chart->getChildByTag(Upright)->getPositionY() });
    // The target jumps to the place even when the crosshairs glide. This is why found hides it
    // first, or it would give the place away.
    m_chart->getChildByTag(Target)->setPosition(place);
}

void LevelDrawActivityScene::flush()
{
    aim(0);
    setLabel(*m_order, { ShippingItem::Numbers, ShippingItem::Price }, std::to_string(chart()->getPriceForShipping()));
    flushCount();
}

void LevelDrawActivityScene::flushCount()
{
    const int used = chart()->getShippingChanceUsed(), most = chart()->getMaxShippingChance();
    // A maximum of 0 means that there is no limit: the count is hidden and the button stays on.
    // With 5 of 5 used, the count turns red and the button goes off.
    const bool isOver = most > 0 && used >= most;
    auto* count = m_order->getChildByPath<Label>({ ShippingItem::Numbers, ShippingItem::Count });
    count->setVisible(most > 0);
    count->setString(Global::translate("levelDraw_count") + std::to_string(used) + "/" + std::to_string(most));
    count->setColor(isOver ? Global::globalRed : Global::globalGreen);
    setMenuState(!isOver);
}

void LevelDrawActivityScene::setMenuState(bool enabled)
{
    m_order->getChildByPath<MenuItem>({ ShippingItem::Buttons, 1 })->setEnabled(enabled);
}

void LevelDrawActivityScene::challengeLevel()
{
    // The activity may have ended while the page was open.
    if (!chart())
        return close();
    const LevelQuestInfo* target = chart()->getOneLevelQuestInfoAsNewTarget();
    // The Cashier comes last, so the player isn't bothered about gems when there is no place left
    // to find or a search is already running.
    if (!target || m_isSearching || !Cashier::maySpend(chart()->getPriceForShipping()))
        return;
    // The search counts as running only if the handler reports that the request went out. After
    // that, either found or rest has to end it.
    m_isSearching = make<LevelQuestHandler>(
        Callback<const LevelQuestHandler::Awards&>(this, &LevelDrawActivityScene::found), Callback<>(this, &LevelDrawActivityScene::rest))
                        ->sendLevelQuestRequestToServerWithTargetLevelQuestSid(target->getSid());
}

void LevelDrawActivityScene::found(const std::vector<AwardObj>& awards)
{
    constexpr float time = 0.5f;
    // Kept until the crosshairs have arrived, when stopAction shows them.
    m_awards = awards;
    setMenuState(false);
    m_chart->getChildByTag(Target)->setVisible(false);
    aim(time);
    // The delay equals the duration of the move, so both end together.
    scheduleOnce(&LevelDrawActivityScene::stopAction, time);
}

void LevelDrawActivityScene::stopAction()
{
    m_chart->getChildByTag(Target)->setVisible(true);
    AwardPane::showPictures(m_awards);
    MainRequests::tellPower(29);
    rest();
}

void LevelDrawActivityScene::rest()
{
    // Has to be cleared before close is called, which would otherwise just put the closing off
    // again.
    m_isSearching = false;
    if (m_closesAfterwards || !chart())
        return close();
    // Also sets the crosshairs, the price and the count anew, and turns the button back on if
    // searches are left.
    flush();
}

void LevelDrawActivityScene::close()
{
    // During a search this only notes the wish. rest calls close again when the search is over,
    // and then the page really closes.
    m_closesAfterwards = m_isSearching;
    if (!m_isSearching)
        ActivityPage::close();
}

void LevelDrawActivityScene::change(Object*, int code)
{
    // A flush in the middle of a search would make the crosshairs jump to the new place instead of
    // gliding there. Nothing is lost, as rest does the flush later.
    if (m_isSearching || isClosing() || (code != ActivityManager::eventRecords && code != LoginHandle::eventPlayerReplaced))
        return;
    // This also catches a missing activity, so flush can rely on chart().
    if (secondsLeft() < 1)
        return close();
    flush();
}
