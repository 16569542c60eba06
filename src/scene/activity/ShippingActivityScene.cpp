/*
 * Shows a chart of ports and sends the player's ship on paid voyages between them. goShipping
 * picks a target and asks the server; the arrival event then reaches changeO, which runs a moving
 * line across the chart, and the line's end leads to arrive and the awards. m_isSailing covers the
 * time from the request to the landing, while m_line exists only during the animation. A close
 * asked for while sailing is put off until the voyage ends or is refused. The activity can vanish
 * in the meantime, so voyages() is checked again before the counts are redrawn.
 */
#include "scene/activity/ShippingActivityScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "decor/GraySprite.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/ShippingHandler.h"
#include "game/login/LoginHandle.h"
#include "game/main/MainRequests.h"
#include "game/shop/Cashier.h"
#include "scene/ShowTips.h"
#include "scene/activity/ShippingAwardRecordScene.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<ShippingActivityScene> shippingActivityScene("ShippingActivityScene");

// Drawing order on the chart, from bottom to top: the port pictures cover the ends of the ways,
// and the ship lies above everything else.
enum Layer { Ways, Ports, Mark, Route, Ship };
constexpr int recordMenu = 1; // in shipping_map.ccbi
constexpr const char* sheet = "shippingLevelActivity.plist";
constexpr const char* shipFrames = "shipping_"; // 0 shows the ship heading right, 1 heading left
constexpr double voyageSeconds = 3;

ShippingActivity* voyages() { return ActivityManager::find<ShippingActivity>(); }
// Handed to countDown as a function, so it looks the activity up at each call and gives 0 once
// that is gone.
int secondsLeft() { return voyages() ? voyages()->getEndTime() - client::currentRectifiedTimeSeconds() : 0; }
Point placeOf(const ShippingPortInfo& port) { return { static_cast<float>(port.getPosX()), static_cast<float>(port.getPosY()) }; }

} // namespace

bool ShippingActivityScene::init()
{
    if (!voyages() || !ActivityPage::init("shippingActivityTitle", "promotion_voyage.png"))
        return false;
    setText(Global::translate("shipping_text"));
    countDown(secondsLeft);
    m_port = ShippingActivity::getOneShippingPortInfoWithSid(voyages()->getCurrentShippingPortSid());
    if (!m_port)
        return false;
    // The order matters: the chart is placed by the height of the order panel, and
    // flushShippingCount sets buttons on both.
    createShippingItemNode();
    createShippingMapNode();
    flushShippingCount();
    return true;
}

MenuItem::Handler ShippingActivityScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "goShipping", { this, &ShippingActivityScene::goShipping } },
            { "openAwardRecordScene", [](Object*) { createNode<ShippingAwardRecordScene>()->slideIn(); } } },
        ActivityPage::onResolveCCBCCMenuItemSelector(name));
}

void ShippingActivityScene::createShippingItemNode()
{
    m_order = LayoutReader::read("ShippingItemNode.ccbi", this).root;
    m_order->setPosition(margin, 10);
    setLabel(*m_order, ShippingItem::Caption, Global::translate("shipping_go"));
    addChild(m_order);
}

// Places the chart in the middle between the text and the order panel.
void ShippingActivityScene::createShippingMapNode()
{
    m_chart = LayoutReader::read("shipping_map.ccbi", this).root;
    const float bottom = m_order->getPositionY() + m_order->getContentSize().height;
    const float top = 10 + roomBelowText().height;
    // With bottom at 110, top at 510 and a chart 300 high, 100 is left over; half of it goes below
    // the chart, which starts at 160.
    m_chart->setPosition(margin, bottom + (top - bottom - m_chart->getContentSize().height) / 2);
    addChild(m_chart);
    for (int sid : ShippingActivity::theShippingPortsSidArray) {
        const Ref<ShippingPortInfo> port = ShippingActivity::getOneShippingPortInfoWithSid(sid);
        addWays(*port);
        auto picture = Sprite::createWithSpriteFrameName("chart_" + port->getIcon());
        picture->setScale(0.44f);
        picture->setPosition(placeOf(*port));
        m_chart->addChild(picture, Ports);
    }
    m_mark = Sprite::createWithSpriteFrameName("red_point.png");
    m_chart->addChild(m_mark, Mark);
    m_ship = Sprite::createWithSpriteFrameName(std::string(shipFrames) + "0.png");
    m_chart->addChild(m_ship, Ship);
    showShip();
}

// Draws the ways from a port to its neighbours with a higher sid; the neighbours with a lower sid draw the ways to this port.
void ShippingActivityScene::addWays(ShippingPortInfo& port)
{
    constexpr float gap = 16;
    for (int sid : port.getNearbyShippingPortsIdArray()) {
        const Ref<ShippingPortInfo> other = ShippingActivity::getOneShippingPortInfoWithSid(sid);
        // A way therefore appears only if the port with the lower sid lists the other as its
        // neighbour.
        if (other->getSid() <= port.getSid())
            continue;
        const Point way = placeOf(*other) - placeOf(port);
        // Rounding down keeps the dots at least 16 apart. A way of 100 gives 6 steps and so 5
        // dots, about 16.7 apart, with none on the ports themselves. Ways shorter than 32 get no
        // dots.
        const auto dots = static_cast<int>(way.length() / gap);
        for (int i = 1; i < dots; ++i) {
            auto dot = Sprite::createWithSpriteFrameName("shipping_way.png");
            dot->setPosition(placeOf(port) + way * (static_cast<float>(i) / static_cast<float>(dots)));
            m_chart->addChild(dot, Ways);
        }
    }
}

// Puts the mark 22 below the port and the ship 22 above it, and brings back the ship that changeO
// hides for the voyage.
void ShippingActivityScene::showShip()
{
    constexpr Point besideThePort { 0, 22 };
    m_mark->setPosition(placeOf(*m_port) - Point { 0, 22 });
    m_ship->setPosition(placeOf(*m_port) + besideThePort);
    m_ship->setSpriteFrame(std::string(shipFrames) + (m_port->getDirection() ? "1.png" : "0.png"));
    m_ship->setVisible(true);
}

// Needs the activity to be there, and m_isSailing to be up to date, since the records button
// follows it.
void ShippingActivityScene::flushShippingCount()
{
    const int used = voyages()->getShippingChanceUsed();
    const int most = voyages()->getMaxShippingChance();
    // A maximum of 0 means no limit: the count is hidden and the button stays enabled. With a
    // maximum of 5, 3 used gives a green 3/5, and 5 used gives a red 5/5 and a disabled button.
    const bool isOver = most > 0 && used >= most;
    setLabel(*m_order, { ShippingItem::Numbers, ShippingItem::Price }, std::to_string(voyages()->getPriceForShipping()));
    auto* count = m_order->getChildByPath<Label>({ ShippingItem::Numbers, ShippingItem::Count });
    count->setVisible(most > 0);
    count->setString(Global::translate("shipping_count") + std::to_string(used) + "/" + std::to_string(most));
    count->setColor(isOver ? Global::globalRed : Global::globalGreen);
    setShippingMenuState(!isOver);
}

// The argument governs the sailing button only; the records button depends on m_isSailing.
void ShippingActivityScene::setShippingMenuState(bool enabled)
{
    auto* button = m_order->getChildByPath<MenuItemSprite>({ ShippingItem::Buttons, 1 });
    button->setDisabledImage(Sprite::createWithSpriteFrameName("button_off_wide.png"));
    button->setEnabled(enabled);
    // Closed at sea: the list would tell what the next port has before the ship gets there.
    auto* records = m_chart->getChildByPath<MenuItemSprite>({ recordMenu, 1 });
    records->setDisabledImage(GraySprite::createWithSpriteFrameName("shipping_record.png"));
    records->setEnabled(!m_isSailing);
}

void ShippingActivityScene::goShipping()
{
    if (!voyages() || m_isSailing)
        return;
    const int price = voyages()->getPriceForShipping();
    if (!Cashier::maySpend(price))
        return;
    const Ref<ShippingPortInfo> target = voyages()->getOneShippingPortInfoAsNewTarget();
    // Set before the request goes out, so a second tap cannot order another voyage while the
    // answer is pending.
    m_isSailing = true;
    make<ShippingHandler>(Callback<>(this, &ShippingActivityScene::stay))
        ->sendShippingRequestToServerWithTargetShippingPortSid(target->getSid());
}

void ShippingActivityScene::changeO(Object*, int code, Object* object)
{
    // A line on the chart means a voyage is still being shown, and a second one would replace
    // m_line and m_port under it.
    if (code != ShippingActivity::eventArrival || m_line)
        return;
    m_awards = as<AwardList>(object);
    // The old port is kept for the start of the line, because m_port changes to the destination
    // before the ship moves. The mark jumps there at once.
    const Ref<ShippingPortInfo> from = m_port;
    m_port = ShippingActivity::getOneShippingPortInfoWithSid(voyages()->getCurrentShippingPortSid());
    m_mark->setPosition(placeOf(*m_port) - Point { 0, 22 });
    // The moving line brings its own ship, so the resting one is hidden until showShip.
    m_ship->setVisible(false);
    setShippingMenuState(false);
    shippingAction(placeOf(*from), placeOf(*m_port));
}

void ShippingActivityScene::shippingAction(Point start, Point end)
{
    constexpr float arrowSpeed = 50;
    // The ship's parent is the chart and not the line, which is why arrive must remove it
    // separately.
    const MovingLine::Ship ship {
        .framesFile = sheet, .framePrefix = shipFrames, .parent = m_chart.get(), .zOrder = Ship, .frameCount = 2
    };
    m_line = MovingLine::createWithFileName_startPos_endPos_moveXSpeed("movingLineArrow.png", start, end, arrowSpeed);
    m_line->mySetAndAddTheShipWithFileName_FrameNamePrefix_theParent_theZorder(ship);
    m_line->mySetTheLineColor({ 190, 70, 50 });
    // Times are in seconds: a clock of 5500 ms gives a start of 5.5 and an end of 8.5. Every
    // voyage takes three seconds, however far the port is.
    m_line->startTime = static_cast<double>(client::currentTimeMillis()) / 1000;
    m_line->endTime = m_line->startTime + voyageSeconds;
    m_chart->addChild(m_line, Route);
}

void ShippingActivityScene::change(Object* source, int code)
{
    if (code == MovingLine::eventArrived && m_line && source == m_line.get())
        return arrive();
    // After a login during the animation nothing is done here; arrive checks the activity again
    // when the line ends.
    if (code != LoginHandle::eventPlayerReplaced || m_line)
        return;
    // A voyage ordered before the login is no longer waited for, so the page can sail or close
    // again.
    m_isSailing = false;
    if (m_closesAfterwards || !voyages())
        return close();
    m_port = ShippingActivity::getOneShippingPortInfoWithSid(voyages()->getCurrentShippingPortSid());
    showShip();
    flushShippingCount();
}

// Both m_line and m_isSailing are cleared before anything else can follow: changeO ignores
// arrivals while there is a line, and close would only be put off again. The awards come before
// the close, so they are shown even if the page goes away.
void ShippingActivityScene::arrive()
{
    m_line->removeTheShip();
    m_line->removeFromParent();
    m_line = nullptr;
    m_isSailing = false;
    showShip();
    showAwards();
    if (m_closesAfterwards || !voyages())
        return close();
    flushShippingCount();
}

void ShippingActivityScene::showAwards()
{
    if (m_awards && !m_awards->value.empty()) {
        auto news = make<Array>();
        // Moving the awards out leaves m_awards empty, so they are not shown a second time. The
        // pane gets the awards first and the port second.
        news->add(std::exchange(m_awards, nullptr));
        news->add(m_port);
        // This button is never added to the page; it only carries the tip's content to createTips.
        auto carrier = MenuItemSprite::create();
        carrier->setUserObject(TipItem::create("shipping_award_pane.ccbi", news));
        ShowTips::createTips(carrier.get());
    }
    MainRequests::tellPower(29);
}

// The server has refused the voyage, so the ship stays in port.
void ShippingActivityScene::stay()
{
    // The sailing button needs no redraw, because goShipping does not disable it.
    m_isSailing = false;
    if (m_closesAfterwards)
        close();
}

void ShippingActivityScene::close()
{
    // At sea this only notes the wish to close. arrive, stay or change clears m_isSailing and
    // calls again, and that call resets the note and really closes the page.
    m_closesAfterwards = m_isSailing;
    if (!m_isSailing)
        ActivityPage::close();
}
