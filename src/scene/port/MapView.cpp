/*
 * Puts a map into a scroll view and a menu of building items onto the map, so that the items move
 * and zoom with it. `m_sites` finds an item by its site, while the menu holds it for drawing and
 * taps; `addSite` and `removeSite` keep the two in step. Subclasses add their sites, sort them
 * once they have their places, and then set pictures and levels.
 */
#include "scene/port/MapView.h"

#include "decor/GraySprite.h"
#include "decor/TransMaker.h"
#include "engine/text/Label.h"
#include "kit/FindIn.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int badgeTag = 129;
constexpr int levelTag = 130;
constexpr float maxScale = 1.3f;

constexpr Point badgePlaces[] = { { 0, 0 }, { 60, 50 }, { 54, 42 }, { 53, 44 }, { 47, 49 }, { 58, 45 }, { 81, 103 }, { 119, 102 },
    { 70, 67 }, { 85, 50 }, { 63, 61 }, { 158, 100 }, { 94, 93 }, { 87, 95 }, { 116, 89 }, { 116, 89 } };

} // namespace

// Type 1 gives (60, 50). Types outside the table get (0, 0) instead of reading past its end.
Point MapView::levelLoc(int type) { return type >= 0 && type < static_cast<int>(std::size(badgePlaces)) ? badgePlaces[type] : Point {}; }

bool MapView::init(const Ref<Node>& map, float minScale, Window window)
{
    if (!Layer::init())
        return false;
    m_map = map;
    m_map->setAnchorPoint(0, 0);
    m_scrollView = ScrollView::create(TransMaker::transSize(640, window.height), m_map);
    m_scrollView->setTouchPriority(-127);
    m_scrollView->setPosition(0, window.bottom);
    m_scrollView->setInsetRatio(0);
    m_scrollView->setBounceable(false);
    m_scrollView->setMinScale(minScale);
    m_scrollView->setMaxScale(maxScale);
    m_scrollView->setDecelerationRate(0.65f);
    m_scrollView->setDelegate(this);
    addChild(m_scrollView, 2);

    m_buildMenu = CCScrollMenu::create();
    m_buildMenu->setIsRevertTouchPriority(true);
    m_buildMenu->setAnchorPoint(0, 0);
    m_map->addChild(m_buildMenu, 5);
    // The menu lies inside the scrolled map, so the scroll view has to know it to deal with
    // touches on both.
    m_scrollView->registerMenuDelegate(m_buildMenu.get());

    Size view = m_scrollView->getContentSize();
    Size size = m_map->getContentSize();
    // Starts in the middle of the map: a view 640 wide on a map 1440 wide gives an offset of -400.
    m_scrollView->setContentOffset({ (view.width - size.width) / 2, (view.height - size.height) / 2 });
    return true;
}

void MapView::setVisible(bool visible)
{
    Layer::setVisible(visible);
    // The scroll view is still null if this is called before `init`. A hidden map must not take
    // touches.
    if (m_scrollView)
        m_scrollView->setTouchEnabled(visible);
}

MenuItemSprite* MapView::getBuildItem(int site) const { return findIn(m_sites, site); }

// Remove a site's old item before adding another: the map entry is replaced here, but the old item
// would stay in the menu.
void MapView::addSite(int site, const Ref<MenuItemSprite>& item, Point place)
{
    item->setPosition(place);
    m_buildMenu->addChild(item);
    m_sites[site] = item;
}

void MapView::removeSite(int site)
{
    if (auto found = m_sites.find(site); found != m_sites.end()) {
        found->second->removeFromParent();
        m_sites.erase(found);
    }
}

// Draws buildings from back to front.
void MapView::sortBuildMenu()
{
    // Works on a copy, so changing the depths can't disturb the list being read. Items higher on
    // the map lie further back: those at y 900 and 500 get the depths 0 and 1.
    std::vector<Ref<Node>> items(m_buildMenu->getChildren().begin(), m_buildMenu->getChildren().end());
    std::ranges::stable_sort(items, std::greater(), [](const Ref<Node>& item) { return item->getPositionY(); });
    int zOrder = 0;
    for (const Ref<Node>& item : items)
        item->setZOrder(zOrder++);
}

void MapView::showPicture(MenuItemSprite& item, const std::string& frame, bool isGrey, std::uint8_t opacity) const
{
    Ref<Sprite> picture = isGrey ? Ref<Sprite>(GraySprite::createWithSpriteFrameName(frame)) : Sprite::createWithSpriteFrameName(frame);
    // If there is no such picture, the item keeps the one it has.
    if (!picture)
        return;
    picture->setOpacity(opacity);
    item.setNormalImage(picture);
    item.setSelectedImage(picture);
}

// Makes badge and number at the first call and reuses them later, so `place` counts only the first
// time. Both are hidden together at level 0.
void MapView::showLevel(MenuItemSprite& item, Point place, int level)
{
    auto* label = item.getChildByTag<Label>(levelTag);
    if (!label) {
        auto badge = Sprite::createWithSpriteFrameName("build_level_border.png");
        badge->setPosition(place);
        item.addChild(badge, 100, badgeTag);
        auto text = Label::create({}, "Helvetica-Bold", 21);
        text->setPosition(place.x, place.y + 3);
        item.addChild(text, 100, levelTag);
        label = text.get();
    }
    label->setString(std::to_string(level));
    label->setVisible(level > 0);
    item.getChildByTag(badgeTag)->setVisible(level > 0);
}
