/*
 * Shows the player's own port: it follows events about buildings, the guide and the login, and
 * keeps progress bars over the sites where something is being upgraded. A tick only renews the
 * text and fill of one bar, while a building that starts, finishes or goes makes the build menu
 * refresh, and a replaced player refreshes everything. The bars live in m_bars by site and hang on
 * the map, not on the buildings' buttons, so showJobs has to remove them itself. The rest are
 * helpers for opening buildings, bubbles, weather and tips.
 */
#include "scene/port/HomeView.h"

#include "decor/BalancedLines.h"
#include "decor/CCActionLight.h"
#include "decor/SnowCover.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/ProgressBar.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/building/BuildHandler.h"
#include "game/core/Global.h"
#include "game/guide/GuideDisplay.h"
#include "game/guide/GuideDriver.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/building/JobProgress.h"
#include "scene/port/MyAnimManager.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int barFill = 1;
constexpr int barText = 2;

// Keeps the offset within the view's limits. With limits of -800 and 0, an offset of 50 becomes 0
// and one of -900 becomes -800.
void scrollTo(Scroller& view, Point offset)
{
    Point least = view.getMinContainerOffset();
    Point most = view.getMaxContainerOffset();
    view.setContentOffset({ std::clamp(offset.x, least.x, most.x), std::clamp(offset.y, least.y, most.y) });
}

// Moves the view if the place is hidden or close to the view's edge.
void bringIntoView(Scroller& view, Point place)
{
    constexpr float margin = 90;
    Rect seen = view.getVisibleContent();
    // The part in which a place counts as well visible. If the view shows 0 to 960 across, a place
    // between 90 and 870 doesn't move it.
    Rect inner { { seen.left() + margin, seen.bottom() + margin }, { seen.size.width - 2 * margin, seen.size.height - 2 * margin } };
    if (inner.contains(place))
        return;
    float scale = view.getZoomScale();
    Size size = view.getViewSize();
    // The offset that puts the place in the middle: in a view 640 wide, at a zoom of 0.8, a place
    // at 500 gives 320 - 400 = -80. Near the map's border scrollTo limits it, and the place ends
    // up off the middle.
    scrollTo(view, { size.width / 2 - place.x * scale, size.height / 2 - place.y * scale });
}

} // namespace

bool HomeView::init(const Ref<Node>& map, float minScale)
{
    constexpr Window betweenPanels { 182, 670 }; // bottom and height of what the main screen's panels leave to the port
    return MapView::init(map, minScale, betweenPanels);
}

void HomeView::addSite(int site, const Ref<MenuItemSprite>& item, Point place)
{
    MapView::addSite(site, item, place);
    // Gives the button a name such as site_12, by which the guide can refer to it.
    GuideTarget::name("site_" + std::to_string(site), *item);
}

void HomeView::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        flushAll();
    else if (code == BuildHandler::eventReplaced || code == Player::eventLevelUp || code == Player::eventChanged)
        flashBuildMenu();
}

void HomeView::changeI(Object* source, int code, int)
{
    // The cast gives null for another kind of source, so it is tested before use.
    if (auto* building = as<Building>(source); code == Building::eventTick && building)
        updateBar(*building);
}

void HomeView::changeII(Object*, int code, int x, int y)
{
    // A hidden view leaves the guide's scrolling alone.
    if (code == GuideDriver::eventScrollView && isVisible())
        scrollTo(*getScrollView(), { static_cast<float>(x), static_cast<float>(y) });
}

void HomeView::changeO(Object* source, int code, Object* object)
{
    // Shows a building that the player has just ordered, perhaps from a list. What the server begins by itself doesn't
    // move the view.
    auto* building = as<Building>(object);
    // While the guide leads, it alone moves the view, through eventScrollView.
    if (code == Building::eventStarted && as<Island>(source) && building && !GuideDisplay::isLeading())
        if (const MenuItemSprite* item = getBuildItem(building->getIndex()))
            bringIntoView(*getScrollView(), item->getPosition());
    if (code == Building::eventStarted || code == Building::eventFinished || code == Building::eventCancelled
        || code == Building::eventRemoved || code == BuildHandler::eventConverted)
        flashBuildMenu();
}

// Keeps a progress bar over each building that is being upgraded, and removes all other bars.
void HomeView::showJobs()
{
    // Bars that are still needed move from the old map to the new one, and what is left in the old
    // map is removed. With bars on sites 3 and 5 and jobs on 5 and 8, the bar on 5 stays, 8 gets a
    // new one and 3 loses its own.
    std::map<int, Ref<Node>> before = std::exchange(m_bars, {});
    // Loops over a copy, so that a change to the island's array in the meantime can't upset the
    // loop.
    for (const Ref<Building>& building : std::vector(Global::player->getIsland()->getBuildingProcessArray())) {
        int site = building->getIndex();
        // makeBar relies on this test, as m_sites.at throws for an unknown site.
        if (!building->isUpgrading() || !m_sites.contains(site))
            continue;
        auto bar = before.find(site);
        // The bar must be in m_bars before updateBar is called, which finds it there.
        m_bars[site] = bar == before.end() ? makeBar(*building) : bar->second;
        before.erase(site);
        updateBar(*building);
    }
    for (auto& [site, bar] : before)
        bar->removeFromParent();
}

Ref<Node> HomeView::makeBar(const Building& building) const
{
    auto border = Sprite::createWithSpriteFrameName("build_upgrade_border.png");
    auto fill = ProgressBar::createWithSpriteFrameName("build_upgrade_label.png");
    Size size = border->getContentSize();
    fill->setPosition(size.width / 2, size.height / 2);
    border->addChild(fill, 0, barFill);
    const Point aboveBar { size.width / 2, size.height / 2 + 24 };
    auto ground = NineSlice::createWithSpriteFrameName("float_text.png", { 11, 11, 11, 11 });
    ground->setContentSize(100, 26);
    ground->setPosition(aboveBar);
    border->addChild(ground);
    // The text stays empty until updateBar fills it in.
    auto text = Label::create({}, "Helvetica-Bold", 20);
    text->setPosition(aboveBar);
    border->addChild(text, 0, barText);
    MenuItemSprite& item = *m_sites.at(building.getIndex());
    Point place = levelLoc(building.getType());
    // The place is measured within the button, but the bar is a child of the map, so the point
    // goes from the button to the world and from there to the map.
    border->setPosition(getMap()->toNode(item.toWorld({ place.x, place.y - 50 })));
    getMap()->addChild(border, 999);
    return border;
}

void HomeView::updateBar(const Building& building)
{
    auto found = m_bars.find(building.getIndex());
    // Ticks may also come from buildings without a bar here.
    if (found == m_bars.end())
        return;
    const Node& bar = *found->second;
    showJobProgress(*bar.getChildByTag<ProgressBar>(barFill), *bar.getChildByTag<Label>(barText), building.getBuildCompleteTime(),
        building.getBuildTime());
}

void HomeView::openAfterFlash(Node& item, std::function<void()> open)
{
    constexpr float half = 0.15f;
    // Given the length of both light actions together, 0.3 seconds, after which open is called.
    // Whoever changes the sequence must change this too.
    AnimationLayer::instance()->increaseCountWithTime(2 * half);
    item.runAction(sequence(CCActionLight::create(half, 100, 30), CCActionLight::create(half, 30, 100), call([open](Node*) { open(); })));
}

Ref<Sprite> HomeView::makeBubble(const std::string& icon)
{
    auto bubble = Sprite::createWithSpriteFrameName("build_produce_border.png");
    auto sign = Sprite::createWithSpriteFrameName(icon);
    constexpr float room = 46;
    // Fits the icon into the bubble without enlarging it much: one 92 wide is halved, while one 20
    // wide grows by 1.2 and not by 2.3. A width of zero is taken as 1, so nothing is divided by
    // zero.
    sign->setScale(std::min(room / std::max(sign->getContentSize().width, 1.f), 1.2f));
    sign->setPosition(bubble->getContentSize().width / 2, bubble->getContentSize().height / 2 + 3);
    bubble->addChild(sign, 0, signTag);
    return bubble;
}

void HomeView::addRainOrSnow(Sprite& ground)
{
    constexpr int rain = 1, snow = 2, overMap = 1002;
    const int weather = Global::player->getWeatherType();
    if (weather == snow)
        SnowCover::layOn(ground);
    // Rain hangs on the map and moves along with it, while other weather is added to this view.
    MyAnimManager::sharedAnimManager()->addWeatherEffect(weather, weather == rain ? getMap() : this, overMap, { .rainDrops = this });
}

void HomeView::createTip(const std::string& text)
{
    constexpr float width = 540;
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    auto label = Label::create(text, "Helvetica", 26, { 480, 0 });
    balanceLines(*label);
    // Measured after the lines are balanced, since that can change the label. A text 60 high gets
    // the least height of 200, and one 150 high gets 260.
    float height = std::max(200.f, label->getContentSize().height + 110);
    auto box = NineSlice::createWithSpriteFrameName("ty_64.png");
    box->setContentSize(width, height);
    Size screen = Director::instance().getVisibleSize();
    box->setPosition(screen.width / 2, screen.height / 2);
    label->setPosition(width / 2, height / 2);
    box->addChild(label);
    pane->addChild(box);
    Director::instance().getRunningScene()->addChild(pane, ZOrder::dialogs);
    NodeTranslator::transZoomIn(box.get());
}
