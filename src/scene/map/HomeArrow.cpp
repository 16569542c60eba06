#include "scene/map/HomeArrow.h"

#include "common/MapGrid.h"
#include "decor/TransMaker.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Menu.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"

#include <cmath>

using namespace engine;

namespace {

// Roughly how far a ray from the middle of the view gets along one axis before it leaves the view. `ownHalf` is half the
// view's size along this axis.
float reach(float own, float other, float ownHalf, float otherHalf)
{
    return own >= other ? ownHalf : std::min(ownHalf, std::trunc(otherHalf * own / other));
}

} // namespace

bool HomeArrow::init(MenuItem::Handler goHome)
{
    auto picture = [] { return Sprite::createWithSpriteFrameName("location_arrow.png"); };
    auto button = MenuItemSprite::create(picture(), picture(), nullptr, std::move(goHome));
    float middle = button->getContentSize().width / 2;
    button->setAnchorPoint(0.5f, 0.5f);
    button->setPosition(middle, 0);
    auto menu = Menu::createWithItem(button);
    addChild(menu, 0, 1);
    m_house = Sprite::createWithSpriteFrameName("location_back.png");
    m_house->setPosition(middle + 40, 0);
    addChild(m_house, 0, 2);
    m_distance = Label::create({}, "Helvetica-Bold", 19);
    m_distance->setPosition(middle - 30, 0);
    addChild(m_distance, 0, 3);
    setVisible(false);
    return true;
}

void HomeArrow::point(Point way, Size view, bool mayShow)
{
    float x = std::abs(way.x);
    float y = std::abs(way.y);
    if (x == 0 && y == 0)
        return setVisible(false);
    float halfWidth = std::trunc(view.width / 2);
    float halfHeight = std::trunc(view.height / 2);
    float dx = reach(x, y, halfWidth, halfHeight);
    float dy = reach(y, x, halfHeight, halfWidth);
    Point inCells { dx / MapGrid::cellWidth, dy / MapGrid::cellHeight };
    setVisible(mayShow && std::trunc(way.length()) >= std::trunc(inCells.length()) + 1);

    float angle = toDegrees(std::atan2(way.y, way.x));
    angle = angle < 0 ? angle + 360 : angle;
    setRotation(angle);
    // Keeps the house and the distance upright, whichever way the arrow points.
    m_house->setRotation(-angle);
    m_distance->setRotation(-angle);
    m_distance->setString(Global::translate("location_distance", static_cast<int>(way.length())));
    Point middle = TransMaker::transPoint(320, 520, 2);
    Point place = middle + Point { way.x > 0 ? -dx : dx, way.y > 0 ? dy : -dy };
    // The arrow stays below the main quest, above the tabs and the search button, which begins at this x, and right of the shortcuts.
    constexpr float searchButton = 540;
    constexpr float shortcuts = 90;
    float highest = TransMaker::transPoint(0, 742, 1).y;
    float lowestShortcut = TransMaker::transPoint(0, 430, 1).y;
    place.y = std::clamp(place.y, place.x > searchButton ? 330.f : 232.f, highest);
    setPosition(place.y > lowestShortcut ? std::max(place.x, shortcuts) : place.x, place.y);
}
