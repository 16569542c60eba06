/*
 * Lays out a chapter's points as cells and brings them up to date whenever show is called. A cell
 * is made once and then reused, so its picture, handler and sid stay those of the point it was
 * made for; callers have to pass the same points in the same order each time. Stars, lock and
 * beaten sign are refreshed on each call. What a cell displays also serves as memory: a mark that
 * was hidden and is now due is stamped in, and the lock's visibility decides which reason a closed
 * point gives.
 */
#include "scene/campaign/PointGrid.h"

#include "common/CampaignRules.h"
#include "decor/GraySprite.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideTarget.h"
#include "scene/GreyReason.h"
#include "scene/Picture.h"

using namespace engine;

namespace {

constexpr std::size_t columns = 4;

// Nodes of checkPointNode.ccbi
constexpr int menuTag = 9;
constexpr int buttonTag = 9;
constexpr int lockTag = 7;
constexpr int beatenTag = 8;
constexpr int firstStar = 20;

// Lets a star, or the sign of a beaten point, land like a stamp.
ActionRef stamp(const Node& mark, int place)
{
    // Marks land one after another: the third star, at place 2, waits 0.6 seconds. The mark is
    // enlarged while still hidden, so that it doesn't flash up at its normal size first. The final
    // scale is read here, before the enlargement changes it.
    return sequence(delay(0.3f * static_cast<float>(place)), scaleTo(0, 3.5f), show(), scaleTo(0.3f, mark.getScaleX()));
}

void setShown(Node& mark, bool isShown, int place)
{
    // Only a mark that goes from hidden to shown on a running node is stamped. When a screen is
    // filled before it is on display, its stars simply appear.
    if (!isShown || mark.isVisible() || !mark.isRunning())
        return mark.setVisible(isShown);
    mark.runAction(stamp(mark, place));
}

void tellWhyClosed(const Node& cell)
{
    const bool isLocked = cell.getChildByTag(lockTag)->isVisible();
    // The button is disabled for a locked or a beaten point, so a closed point without a lock has
    // been won.
    toast(isLocked ? "battle_before" : "battle_won");
}

} // namespace

Ref<PointGrid> PointGrid::create(Tapped tapped)
{
    auto grid = make<PointGrid>();
    grid->m_tapped = std::move(tapped);
    return grid;
}

Ref<Node> PointGrid::makeCell(const Point& point)
{
    Ref<Node> cell = LayoutReader::read("checkPointNode.ccbi").root;
    auto* button = cell->getChildByPath<MenuItemSprite>({ menuTag, buttonTag });
    const std::string picture = pictureOr(point.picture, "point_1.png");
    button->setNormalImage(Sprite::createWithSpriteFrameName(picture));
    button->setSelectedImage(Sprite::createWithSpriteFrameName(picture));
    button->setDisabledImage(GraySprite::createWithSpriteFrameName(picture));
    GuideTarget::name("point_" + std::to_string(point.sid), *button);
    button->setHandler([this, sid = point.sid](Object*) { m_tapped(sid); });
    // A plain pointer, because the button belongs to the cell: a counted reference here would make
    // the cell keep itself alive.
    addGreyReason(*button, [cell = cell.get()](Object*) { tellWhyClosed(*cell); });
    // Hidden at the start whatever the layout says, since setShown takes a visible mark for one
    // that has been shown before.
    for (int mark : { firstStar, firstStar + 1, firstStar + 2, beatenTag })
        cell->getChildByTag(mark)->setVisible(false);
    return cell;
}

void PointGrid::flush(Node& cell, const Point& point)
{
    for (int star = 0; star < CampaignRules::allStars; ++star)
        setShown(*cell.getChildByTag(firstStar + star), star < point.stars, star);
    // Its place comes after the last star, so the sign lands when the stars have had their turns.
    setShown(*cell.getChildByTag(beatenTag), point.isBeaten, CampaignRules::allStars);
    cell.getChildByTag(lockTag)->setVisible(point.isLocked);
    cell.getChildByPath<MenuItem>({ menuTag, buttonTag })->setEnabled(!point.isLocked && !point.isBeaten);
}

void PointGrid::show(const std::vector<Point>& points)
{
    for (std::size_t i = m_cells.size(); i < points.size(); ++i) {
        Ref<Node> cell = makeCell(points[i]);
        // Rows grow downwards from the grid's origin. Cell 5 is in column 1 of the second row, at
        // x 139 and y -278.
        cell->setPosition(pitch * static_cast<float>(i % columns), -pitch * static_cast<float>(i / columns + 1));
        addChild(cell);
        m_cells.push_back(cell);
    }
    if (!m_marker) {
        m_marker = NineSlice::createWithSpriteFrameName("next_target.png");
        m_marker->runAction(repeatForever(sequence(scaleTo(0.5f, 0.92f), scaleTo(0.5f, 1.04f))));
        addChild(m_marker, 1);
    }
    // Hidden first, so that no marker remains when none of the points is next. If several were,
    // the last would get it.
    m_marker->setVisible(false);
    for (std::size_t i = 0; i < points.size(); ++i) {
        flush(*m_cells[i], points[i]);
        if (!points[i].isNext)
            continue;
        Size size = m_cells[i]->getContentSize();
        // The engine's Point has to be named in full, because the grid's own Point hides it in
        // here.
        m_marker->setPosition(m_cells[i]->getPosition() + engine::Point { size.width / 2, size.height / 2 });
        m_marker->setVisible(true);
    }
}
