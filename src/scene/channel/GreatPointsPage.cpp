/*
 * Shows the points as a table that is flipped sideways, one point to a cell, with the tasks of the
 * current point in a separate list below the same root. The table asks tableCellAtIndex for its
 * cells, and at the end of a scroll flushScene brings the arrows and the task list in line with
 * the current index. Both draw on the manager's point array, which this page does not copy. When
 * the points or stars change, the cells have to be reloaded and flushScene called as well, since
 * neither does the other's work.
 */
#include "scene/channel/GreatPointsPage.h"

#include "client/ClientHelpers.h"
#include "dialogs/TipPanel.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/battle/FightManager.h"
#include "game/channel/GreatChannelHandler.h"
#include "game/channel/GreatChannelManager.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/campaign/GreatPoint.h"
#include "sample/prop/Prop.h"
#include "sample/task/GreatTask.h"
#include "scene/PageArrows.h"
#include "scene/battle/FightScene.h"
#include "scene/campaign/ChestTip.h"
#include "scene/fleet/MultFleetInfoBorder.h"
#include "scene/fleet/MultFleetSetting.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"
#include "ui/PulseLight.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum Part { Points = 1, Aims, Arrows, TimeLeft = 6 }; // nodes of greatPoints.ccbi
enum Arrow { Back = 1, Next };
// FirstFleet and FirstStar each begin a run of three tags: 5 to 7 for the fleets and 18 to 20 for
// the stars. Chest is looked up within Buttons, where the tap areas of the fleets also use 5 to 7,
// so other buttons there must not take those tags.
enum PointPart { FirstFleet = 5, Name = 8, FirstStar = 18, Buttons = 100, Chest = 1, ChestLight = 1000 }; // tags of greatChallengeNode.ccbi
constexpr int shipPicture = 1; // tag of the picture within each fleet of a point
constexpr int fleets = 3;
constexpr int stars = 3;
constexpr Size pointSize { listWidth, 386 };

// Gives the manager's own array, so a pointer or index taken from it holds only until the array
// changes.
std::vector<GreatPointInfo>& points() { return GreatChannelManager::instance().getPointArray(); }

// A line in the list of a point's tasks and conditions
struct Line : Object {
    Ref<Label> text;
    bool isHeading = false;
    bool isDone = false;
};

Ref<Line> createLine(const Ref<Label>& text)
{
    auto line = make<Line>();
    line->text = text;
    return line;
}

Ref<Line> createHeading(const std::string& text, bool isDone)
{
    // The text is at most 500 wide and starts at 12 in createInfoNode, so it ends at 512 and
    // leaves room for the tick, whose middle is at 562.
    Ref<Line> line = createLine(Label::create(text, Global::globalDefaultFontBold, 22, { 500, 0 }, HorizontalAlignment::Left));
    line->text->setColor({ 255, 192, 90 });
    line->isHeading = true;
    line->isDone = isDone;
    return line;
}

// Lists the tasks of a point with their conditions, and what is special about the point.
ListItems aimsOf(const GreatPointInfo& info)
{
    constexpr Size room { 530, 0 };
    ListItems lines;
    GreatPoint* point = info.getPoint();
    if (!point)
        return lines;
    int number = 0;
    for (int sid : point->getGreatTaskArray()) {
        auto* task = TaskFactory::instance()->getSample<GreatTask>(sid);
        if (!task)
            continue;
        // The number rises only for tasks that have a sample, so a missing one leaves no gap.
        // showChest counts in the same way, which keeps the numbers in the list and in the chest
        // equal.
        std::string title = Global::translate("great_effect_condition_" + std::to_string(++number));
        // Any state but NotClaimable counts as done, so the tick stays after the award has been
        // claimed.
        lines.push_back(createHeading(title, info.getTaskState(sid) != GreatPointInfo::NotClaimable));
        for (const Ref<GreatCondition>& condition : task->getConditionArray())
            lines.push_back(createLine(condition->readDescription(room)));
    }
    lines.push_back(createHeading(Global::translate("great_channel_characteristics"), false));
    lines.push_back(createLine(
        Label::create(Global::translate(point->getDescription()), Global::globalDefaultFont, 24, room, HorizontalAlignment::Left)));
    return lines;
}

Ref<GlassPane> showChest(int pointSid)
{
    // The point is looked up again at the tap, because its data may have changed since the cell
    // was built.
    const GreatPointInfo* info = GreatChannelManager::instance().getPointInfo(pointSid);
    GreatPoint* point = info ? info->getPoint() : nullptr;
    if (!point)
        return nullptr;
    ChestTip tip { .title = "great_point_chest_award" };
    auto add = [&tip](const std::string& caption, int bag, ClaimState::State award) {
        tip.parts.push_back({ Global::translate(caption), bag, award });
        // One claimable part is enough: if the point's own award is not claimable but that of its
        // second task is, the tip is ready.
        tip.isReady |= award == GreatPointInfo::Claimable;
    };
    add("great_point_award_title", point->getAwardSid(), info->getAwardButState());
    int number = 0;
    for (int sid : point->getGreatTaskArray())
        if (auto* task = TaskFactory::instance()->getSample<GreatTask>(sid))
            add("great_effect_task_" + std::to_string(++number), task->getAwardSid(), info->getTaskState(sid));
    tip.isOpened = info->isEmptied();
    // The request names the point and not a part, so it does not depend on which of the listed
    // awards are claimable.
    return tip.show([pointSid] { make<GreatChannelHandler>()->getAward(pointSid); });
}

// Shows the first ship of an enemy fleet. A tap on the ship lists the whole fleet.
void showFleet(Node& page, int fleet, int pointSid, GreatPoint* point)
{
    constexpr std::size_t shipPlace = 1;
    constexpr float width = 96;
    Node* place = page.getChildByTag(FirstFleet + fleet);
    std::vector<int>* troops = point ? point->getTroopArray(fleet) : nullptr;
    // The picture comes from entry 1 of the fleet, so a fleet with fewer than two entries is
    // hidden, as is each fleet of a point without a sample.
    place->setVisible(troops && troops->size() > shipPlace);
    if (!place->isVisible())
        return;
    if (auto* ship = PropFactory::instance()->getSample<Prop>((*troops)[shipPlace])) {
        auto* picture = place->getChildByTag<Sprite>(shipPicture);
        picture->setSpriteFrame(ship->getIcon());
        // Scales the picture to a width of 96, so one that is 192 wide gets 0.5. The lower bound
        // of 1 prevents a division by zero for an empty picture.
        picture->setScale(width / std::max(picture->getContentSize().width, 1.f));
    }
    // Fleets count from 0 here but are passed on from 1, so the three places open fleets 1 to 3.
    auto area = MenuItem::create([pointSid, fleet](Object*) { MultFleetInfoBorder::showGreat(pointSid, fleet + 1); });
    area->setContentSize(place->getContentSize());
    // The place belongs to the page and the area to the Buttons node, yet the position is copied
    // as it is. The two match only while that node sits at the page's origin.
    area->setPosition(place->getPosition());
    page.getChildByTag(Buttons)->addChild(area, 0, FirstFleet + fleet);
}

void showChestButton(Node& page, const GreatPointInfo& info, const MenuItem::Handler& open)
{
    bool isEmptied = info.isEmptied();
    auto* chest = page.getChildByPath<MenuItemSprite>({ Buttons, Chest });
    chest->setNormalImage(Sprite::createWithSpriteFrameName(isEmptied ? "chest_unvisible_1.png" : "chest_lock_1.png"));
    chest->setSelectedImage(Sprite::createWithSpriteFrameName(isEmptied ? "chest_unvisible_1.png" : "chest_activity_1.png"));
    chest->setHandler(open);
    auto* light = page.getChildByTag<Sprite>(ChestLight);
    light->setVisible(info.isReceiveAward());
    pulseLight(*light, 0);
}

Ref<Node> createPoint(const GreatPointInfo& info, const MenuItem::Handler& openChest)
{
    Ref<Node> page = LayoutReader::read("greatChallengeNode.ccbi").root;
    GreatPoint* point = info.getPoint();
    setLabel(*page, Name, point ? Global::translate(point->getName()) : "");
    for (int star = 0; star < stars; ++star)
        page->getChildByTag(FirstStar + star)->setVisible(info.star > star);
    for (int fleet = 0; fleet < fleets; ++fleet)
        showFleet(*page, fleet, info.pointSid, point);
    showChestButton(*page, info, openChest);
    return page;
}

void tellTimeLeft(Node& label)
{
    int left = GreatChannelManager::instance().getFlushTime() - client::currentRectifiedTimeSeconds();
    static_cast<Label&>(label).setString(str_kit::getTimeString(std::max(left, 0)));
}

// Index of the point to show first: one with a chest to claim, or else the next one to conquer.
std::ptrdiff_t firstToShow()
{
    // The first point in the array with a chest wins, even if the next point to conquer lies
    // further on.
    auto chest = std::ranges::find_if(points(), &GreatPointInfo::isReceiveAward);
    return chest == points().end() ? GreatChannelManager::instance().getScrollViewIdx() : chest - points().begin();
}

void tellStars() { createDescribeInfo("great_channel_get_star_tips_text", "great_channel_get_star_tips_title"); }

} // namespace

bool GreatPointsPage::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("greatPoints.ccbi", this).root;
    addChild(m_root);
    keepFresh(Ref<Node>(m_root->getChildByTag(TimeLeft)), tellTimeLeft);
    Node* place = m_root->getChildByTag(Aims);
    // Has to exist before the table is reloaded and scrolled below, because flushScene fills it.
    m_aims = BuildScrollView::create(place->getContentSize(), {}, this, 3);
    place->addChild(m_aims);
    m_points = FlipTableView::create(this, pointSize);
    m_points->setDirection(ScrollDirection::Horizontal);
    m_points->setDelegate(this);
    m_root->getChildByTag(Points)->addChild(m_points);
    m_points->reloadData();
    for (int arrow : { Back, Next })
        swayArrow(*m_root->getChildByPath({ Arrows, arrow }), 15);
    // The content moves left by one page width for each point before the wanted one: index 2 gives
    // an offset of minus two widths.
    m_points->setContentOffset({ -static_cast<float>(firstToShow()) * pointSize.width, 0 });
    // Setting the offset is no scroll by the player, so its end is declared here. init does not
    // call flushScene itself and relies on this for the first arrows and tasks.
    m_points->scrollOver();
    return true;
}

// Closes an open chest: if the page leaves because the period is over, nobody can claim the chest any more.
void GreatPointsPage::onExit()
{
    // The reference is weak, so it is empty if the chest has been closed and freed before.
    if (m_chest)
        m_chest->close();
    GameScreen::onExit();
}

MenuItem::Handler GreatPointsPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "lastPoint", [this](Object*) { turn(-1); } }, { "nextPoint", [this](Object*) { turn(1); } },
            { "goFight", [this](Object*) { goFight(); } }, { "showTips", [](Object*) { tellStars(); } } });
}

Size GreatPointsPage::cellSizeForTable(FlipTableView*) { return pointSize; }

unsigned GreatPointsPage::numberOfCellsInTableView(FlipTableView*) { return static_cast<unsigned>(points().size()); }

Ref<TableCell> GreatPointsPage::tableCellAtIndex(FlipTableView* table, unsigned index)
{
    Ref<TableCell> cell = table->dequeueCell();
    if (!cell)
        cell = TableCell::create();
    // Has to happen before the children are removed, while the old page's menus can still be found
    // below the cell.
    table->unregisterMenuRecursively(cell.get());
    cell->removeAllChildren();
    const GreatPointInfo& point = points()[index];
    // Captures the point's sid and not the reference, which a change of the array could leave
    // dangling.
    Ref<Node> page = createPoint(point, [this, sid = point.pointSid](Object*) { m_chest = showChest(sid); });
    cell->addChild(page);
    table->registerMenuRecursively(page.get());
    return cell;
}

GreatPointInfo* GreatPointsPage::current() const
{
    // A negative index counts as 0. With no points at all, 0 is not below the size either, and the
    // result is null, which callers have to check.
    auto index = static_cast<std::size_t>(std::max(m_points->getCurrentIdx(), 0));
    return index < points().size() ? &points()[index] : nullptr;
}

void GreatPointsPage::turn(int step)
{
    int page = m_points->getCurrentIdx() + step;
    // Stops at both ends: with five points, a step of 1 from index 4 gives 5 and does nothing.
    if (page < 0 || page >= static_cast<int>(points().size()))
        return;
    // Only the sign of the step counts from here on, since the table moves by one index. Callers
    // pass -1 or 1.
    if (step < 0)
        m_points->subIdx();
    else
        m_points->addIdx();
}

void GreatPointsPage::flushScene()
{
    int page = m_points->getCurrentIdx();
    m_root->getChildByPath({ Arrows, Back })->setVisible(page > 0);
    m_root->getChildByPath({ Arrows, Next })->setVisible(page + 1 < static_cast<int>(points().size()));
    const GreatPointInfo* info = current();
    m_aims->reset(info ? aimsOf(*info) : ListItems(), this);
}

Ref<Node> GreatPointsPage::createInfoNode(Object* item)
{
    constexpr float width = 590, indent = 34, gap = 3;
    auto* line = as<Line>(item);
    float height = line->text->getContentSize().height + gap;
    auto row = Node::create();
    row->setContentSize(width, height);
    // The label lives in the item and outlasts the row. If the list asks for the same item again,
    // the label may still hang in the earlier row and has to leave it first.
    line->text->removeFromParent();
    line->text->setAnchorPoint(0, 0.5f);
    line->text->setPosition(line->isHeading ? 12 : indent, height / 2);
    row->addChild(line->text);
    if (line->isDone) {
        auto tick = Sprite::createWithSpriteFrameName("ty_02.png");
        tick->setPosition(width - 28, height / 2);
        row->addChild(tick);
    }
    return row;
}

void GreatPointsPage::goFight() const
{
    if (const GreatPointInfo* info = current())
        MultFleetSetting::create(info->pointSid, MultFleetChoicer::GreatChannel)->show();
}

// Shows new stars and chests. While a battle is shown, they wait for its end.
void GreatPointsPage::change(Object*, int code)
{
    // Only new points wait for the end of a battle. Changed stars and a replaced player are shown
    // at once.
    const bool areNewPoints = code == GreatChannelManager::eventPoints && !FightManager::isShowing();
    if (!areNewPoints && code != FightScene::eventStarsChanged && code != LoginHandle::eventPlayerReplaced)
        return;
    // Renews the cells from the array; the task list and the arrows lie outside the table and need
    // flushScene.
    m_points->reloadData();
    flushScene();
}
