/*
 * Tests a list of cells that open a detail part when tapped. Screen plays the game's side: it
 * makes cells and detail parts, says which shown cell fits an item, and notes the events, counts
 * and taps that reach it. The fixture puts a list with that screen on the stage; the tests then
 * tap, call showInfo or reset, let frames pass and compare heights within the view. A detail part
 * has its cell's tag plus 10000, and opening or closing one is over after 0.6 seconds.
 */
#include "ui/BuildScrollView.h"
#include "client/ClientHelpers.h"
#include "client/Timer.h"
#include "decor/CCScrollMenu.h"
#include "engine/draw/Sprite.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

// Child tags. Indicator and OpenMark can share the 4, as they hang under different parents.
enum CellPart { Indicator = 4, TapMenu = 9 };
enum IndicatorPart { OpenMark = 4, ClosedMark };

// Cells are 300 x 100 points large. Their detail parts are 300 wide and detailHeight high.
struct Screen : Object, ScrollViewContentProducer, BuildScrollViewDelegate {
    Ref<Node> createInfoNode(Object* item) override
    {
        ++made;
        int number = as<Integer>(item)->value;
        if (number == leftOut)
            return nullptr;
        auto cell = Node::create();
        cell->setContentSize(300, 100);
        // With noTag the list hands out tags of its own, from 15555 on.
        cell->setTag(tagged ? number : Node::noTag);
        auto menu = CCScrollMenu::create();
        cell->addChild(menu, 0, TapMenu);
        BuildScrollView::createMenuItem(cell.get());
        auto indicator = Node::create();
        cell->addChild(indicator, 0, Indicator);
        indicator->addChild(Node::create(), 0, ClosedMark);
        indicator->addChild(Node::create(), 0, OpenMark);
        indicator->getChildByTag(OpenMark)->setVisible(false);
        return cell;
    }
    Ref<Node> createContentNode(Object* item, BuildScrollView*) override
    {
        opened = item;
        if (detailHeight == 0)
            return nullptr;
        auto detail = Sprite::createWithTexture(Texture::white(), { {}, { 300, detailHeight } });
        detail->setAnchorPoint(0, 0);
        return detail;
    }
    // Matches by text, so a new Integer with the same number still finds its cell. With reuses off
    // nothing matches, and each item gets a new cell.
    int hasNode(Object* item, const Cells& cells) override
    {
        for (const auto& [tag, shown] : cells)
            if (reuses && textOf(shown.get()) == textOf(item))
                return tag;
        return newCell;
    }
    void flashContentNode(Object*, Node*) override { ++refreshedDetails; }
    void showInfoCallFunc(BuildScrollView*) override
    {
        if (whenOpen)
            whenOpen();
        events += "open ";
    }
    void closeInfo(BuildScrollView*) override { events += "closed "; }
    // Climbs from the menu item over its menu to the cell, whose tag tells the test which one was
    // hit.
    void tapped(Object* sender) { taps.push_back(as<Node>(sender)->getParent()->getParent()->getTag()); }
    std::string takeEvents() { return std::exchange(events, {}); }

    bool tagged = true;
    bool reuses = false;
    int leftOut = -1;
    float detailHeight = 150;
    int made = 0;
    int refreshedDetails = 0;
    Object* opened = nullptr;
    std::string events;
    std::vector<int> taps;
    std::function<void()> whenOpen;
};

ListItems numbers(int count)
{
    ListItems items;
    for (int i = 1; i <= count; ++i)
        items.push_back(make<Integer>(i));
    return items;
}

class BuildScrollViewTest : public Stage {
protected:
    BuildScrollView& show(Ref<BuildScrollView> created)
    {
        list = std::move(created);
        list->setBuildScrollViewDelegate(screen.get());
        scene->addChild(list);
        return *list;
    }
    // Shows a list that is 600 points high, with gaps of 10 between the cells.
    BuildScrollView& showList(int count) { return show(BuildScrollView::create({ 300, 600 }, numbers(count), screen.get(), 10)); }
    // The height of a cell's lower edge above the lower edge of the view; also for detail parts.
    float inView(int tag) const { return list->getInfoBuild(tag)->getPositionY() + list->getScrollView()->getContentOffset().y; }
    std::vector<float> heights(std::vector<int> tags) const
    {
        std::vector<float> result;
        for (int tag : tags)
            result.push_back(inView(tag));
        return result;
    }

    Ref<Screen> screen = make<Screen>();
    Ref<BuildScrollView> list;
};

using Heights = std::vector<float>;

} // namespace

TEST_F(BuildScrollViewTest, StacksCellsFromTheTop)
{
    // A gap and a cell below the top of 600 is 490, and each further cell is 110 lower. Three
    // cells take 330, but the container is at least as high as the view.
    showList(3);
    EXPECT_EQ(list->getContainer()->getContentSize().height, 600);
    EXPECT_EQ(heights({ 1, 2, 3 }), (Heights { 490, 380, 270 }));
    EXPECT_EQ(list->getNodeByIndex(1)->getTag(), 1);
    EXPECT_EQ(list->getNodeByIndex(3)->getTag(), 3);
    EXPECT_EQ(list->getNodeByIndex(4), nullptr);
    EXPECT_EQ(list->getTotalNodeHeight(), 330);

    list->reset({}, screen.get());
    EXPECT_EQ(list->size(), 0);
    EXPECT_EQ(list->getContainer()->getContentSize().height, 600);

    screen->tagged = false;
    list->reset(numbers(2), screen.get());
    EXPECT_TRUE(list->getInfoBuild(15555) && list->getInfoBuild(15556));
}

TEST_F(BuildScrollViewTest, AGridCountsItsLastRowWhateverItHolds)
{
    for (int leftOut : { -1, 6 }) {
        screen->leftOut = leftOut;
        // Four columns of 300 with three gaps of 10 are 1230 wide, so the fourth cell starts at
        // 930. The fifth item begins a second row, which keeps its full height when the sixth is
        // left out.
        show(BuildScrollView::create(true, 4, { 1230, 150 }, numbers(leftOut == -1 ? 5 : 6), screen.get(), 10));
        EXPECT_EQ(list->getContainer()->getContentSize().height, 10 + 100 + 10 + 100);
        EXPECT_EQ(list->getInfoBuild(4)->getPositionX(), 930);
        EXPECT_EQ(list->getInfoBuild(4)->getPositionY(), 110);
        EXPECT_EQ(list->getInfoBuild(5)->getPosition(), Point {});
        list->removeFromParent();
    }
}

TEST_F(BuildScrollViewTest, ATapOpensAndClosesACell)
{
    struct Case {
        int cells;
        float detailHeight;
        int tapped;
        Heights open; // positions of the cells 1, 2 and 3 and of the detail part
        Heights closed;
    };
    // In the first case the detail part ends at 380 - 150 = 230, and cell 3 follows at 230 - 110 =
    // 120. In the third, cell 2 moves up to 490, the place of a first cell, and stays there after
    // closing.
    const Case cases[] = {
        { 3, 150, 2, { 490, 380, 120, 230 }, { 490, 380, 270 } }, // all cells stay in view
        { 3, 400, 1, { 490, -20, -130, 90 }, { 490, 380, 270 } }, // the detail part pushes the last cell out of view
        { 9, 150, 2, { 600, 490, 230, 340 }, { 600, 490, 380 } }, // the list scrolls until the opened cell is at the top
        { 9, 700, 1, { 700, -110, -220, 0 }, { 700, 590, 480 } }, // the detail part is taller than the view, which shows its end
    };
    for (const Case& c : cases) {
        screen->detailHeight = c.detailHeight;
        showList(c.cells);
        tap({ 150, inView(c.tapped) + 50 });
        pass(0.1f);
        tap({ 150, inView(1) + 50 }); // ignored, as cells are moving
        pass(0.5f);
        EXPECT_EQ(screen->takeEvents(), "open ");
        for (int i = 0; i < 3; ++i)
            EXPECT_NEAR(inView(i + 1), c.open[i], 0.01f) << c.cells << " " << c.detailHeight << " cell " << i + 1;
        EXPECT_NEAR(inView(c.tapped + 10000), c.open[3], 0.01f);
        EXPECT_EQ(as<Sprite>(list->getInfoBuild(c.tapped + 10000))->getOpacity(), 255);

        list->showInfo(c.tapped); // closes the cell; unlike a tap, this works even if the cell is out of view
        pass(0.6f);
        EXPECT_EQ(screen->takeEvents(), "closed ");
        EXPECT_FALSE(list->getInfoBuild(c.tapped + 10000));
        for (int i = 0; i < 3; ++i)
            EXPECT_NEAR(inView(i + 1), c.closed[i], 0.01f) << c.cells << " " << c.detailHeight << " cell " << i + 1;
        list->removeFromParent();
    }
}

TEST_F(BuildScrollViewTest, ACellWithoutAPartStaysClosedAndTheListGoesOn)
{
    screen->detailHeight = 0;
    showList(9);
    tap({ 150, 550 });
    EXPECT_TRUE(list->getScrollView()->isTouchEnabled());
    EXPECT_TRUE(list->getInfoBuild(1)->getChildByPath({ Indicator, ClosedMark })->isVisible());
    // With a negative time, opening and closing are over at once: no frame passes before the
    // checks below.
    list->setAniTime(-1);
    screen->detailHeight = 150;
    tap({ 150, 550 });
    EXPECT_TRUE(list->getInfoBuild(10001));
    EXPECT_EQ(screen->takeEvents(), "open ");
    list->showInfo(1);
    EXPECT_FALSE(list->getInfoBuild(10001));
    EXPECT_EQ(inView(1), 490);
}

TEST_F(BuildScrollViewTest, ARebuildKeepsThePlaceAndWhatIsOpen)
{
    screen->reuses = true;
    ListItems items = numbers(20);
    show(BuildScrollView::create({ 300, 600 }, items, screen.get(), 10));
    list->showInfo(8);
    pass(0.6f);
    Heights before = heights({ 8, 9, 10008 });
    // The reference keeps the old cell alive, so a new one can't turn up at the same address and
    // pass for it.
    Ref<Node> cell = list->getInfoBuild(8);
    screen->made = 0;
    items.push_back(make<Integer>(21));
    list->reset(items, screen.get());
    EXPECT_EQ(heights({ 8, 9, 10008 }), before);
    EXPECT_EQ(list->getInfoBuild(8), cell.get());
    // Twenty cells are kept and the one for 21 is made; the open detail part is refreshed, not
    // replaced.
    EXPECT_EQ(screen->made, 1);
    EXPECT_EQ(screen->refreshedDetails, 1);
    EXPECT_EQ(list->size(), 21);

    items = numbers(2); // new objects for the first two items, as after a message from the server
    list->reset(items, screen.get());
    EXPECT_EQ(heights({ 1, 2 }), (Heights { 490, 380 }));
    EXPECT_EQ(list->getContainer()->getChildrenCount(), 2u);
    list->showInfo(1);
    // Cell 1 may be kept for its text, yet opening it has to hand over the new object, not the one
    // it was made for.
    EXPECT_EQ(screen->opened, items[0].get());
}

TEST_F(BuildScrollViewTest, ARowInSightStaysInItsPlaceWhenOthersMove)
{
    auto place = [this](int row) { return list->getNodeByIndex(row)->getPositionY() + list->getScrollView()->getContentOffset().y; };
    // In the last case the eighth item moves to the front: rows 1 to 7 go down by one, while row 9
    // keeps its number, as eight rows still stand above it.
    const struct {
        const char* what;
        std::function<void(ListItems&)> change;
        int seen; // a row that is in view before the change
        int then; // its number after the change
    } cases[] = {
        { "one comes above", [](ListItems& items) { items.insert(items.begin(), make<Integer>(100)); }, 7, 8 },
        { "two go above", [](ListItems& items) { items.erase(items.begin(), items.begin() + 2); }, 7, 5 },
        { "one goes below", [](ListItems& items) { items.pop_back(); }, 7, 7 },
        { "one that was in sight goes to the top",
            [](ListItems& items) { std::rotate(items.begin(), items.begin() + 7, items.begin() + 8); }, 9, 9 },
    };
    // The third pair has neither tags nor reuse, so a row can be found again just by its item
    // object, which is the same before and after.
    for (auto [isTagged, isReused] : { std::pair(true, true), { true, false }, { false, false } })
        for (const auto& c : cases) {
            screen->tagged = isTagged;
            screen->reuses = isReused;
            ListItems items = numbers(20);
            show(BuildScrollView::create({ 300, 600 }, items, screen.get(), 10));
            ScrollView& view = *list->getScrollView();
            // The minimum offset shows the top of the list; 570 more puts row 7 at 600 - 770 + 570
            // = 400 and row 9 at 180, both in view.
            view.setContentOffset({ 0, view.getMinContainerOffset().y + 570 });
            const float before = place(c.seen);
            c.change(items);
            list->reset(items, screen.get());
            EXPECT_EQ(place(c.then), before) << c.what << (isTagged ? ", known by its tag" : ", known by its item");
            list->removeFromParent();
        }
}

TEST_F(BuildScrollViewTest, AnOpenPartThatFillsTheViewStaysInItsPlaceToo)
{
    screen->reuses = true;
    // Higher than the view of 600, so the open part fills it and no cell is in sight to hold on
    // to.
    screen->detailHeight = 700;
    ListItems items = numbers(20);
    show(BuildScrollView::create({ 300, 600 }, items, screen.get(), 10));
    list->showInfo(3);
    pass(0.6f);
    const float before = inView(10003);
    items.insert(items.begin(), make<Integer>(100));
    list->reset(items, screen.get());
    EXPECT_EQ(inView(10003), before);
}

TEST_F(BuildScrollViewTest, AtItsTopAListShowsWhatIsNewThere)
{
    ListItems items = numbers(20);
    show(BuildScrollView::create({ 300, 600 }, items, screen.get(), 10));
    items.insert(items.begin(), make<Integer>(100));
    // The list hasn't been scrolled, so it stays at its top: the new item takes 490 and item 1
    // moves down to 380. In a scrolled list, the rows in sight would hold still instead.
    list->reset(items, screen.get());
    EXPECT_EQ(heights({ 100, 1 }), (Heights { 490, 380 }));
}

TEST_F(BuildScrollViewTest, ARowThatOpensStaysInItsPlaceWhenRowsCameAboveItMeanwhile)
{
    Heights last;
    screen->reuses = true;
    for (bool hasNews : { false, true }) {
        ListItems items = numbers(20);
        show(BuildScrollView::create({ 300, 600 }, items, screen.get(), 10));
        ScrollView& view = *list->getScrollView();
        view.setContentOffset({ 0, view.getMinContainerOffset().y + 570 });
        const float before = inView(7);
        list->showInfo(7);
        director.step(0.1f); // a long frame, as the first one after a tap can be
        EXPECT_EQ(inView(7), before);
        if (hasNews) {
            items.insert(items.begin(), make<Integer>(100));
            // Comes while cell 7 is still opening. The cells have to end up at the same heights as
            // in the first round, which had no news.
            list->reset(items, screen.get());
        }
        pass(0.6f);
        const Heights now = heights({ 6, 7, 8, 10007 });
        EXPECT_TRUE(last.empty() || now == last) << testing::PrintToString(now);
        last = now;
        list->removeFromParent();
    }
}

TEST_F(BuildScrollViewTest, ARowWhosePartClosesStaysInItsPlaceInEachFrame)
{
    showList(20);
    list->showInfo(7);
    pass(0.6f);
    const float before = inView(7);
    list->showInfo(7);
    // 36 frames are 0.6 seconds, the whole of the closing; a single check at the end would miss a
    // jump on the way.
    for (int frame = 0; frame < 36; ++frame) {
        pass(1.f / 60);
        ASSERT_NEAR(inView(7), before, 0.01f) << frame;
    }
    EXPECT_FALSE(list->getInfoBuild(10007));
}

TEST_F(BuildScrollViewTest, ARowThatMovesDownIsDrawnOverThoseAbove)
{
    screen->reuses = true;
    ListItems items = numbers(3);
    show(BuildScrollView::create({ 300, 600 }, items, screen.get(), 10));
    // Items 1, 2, 3 become 2, 3, 1. Later children are drawn over earlier ones, so the kept cells
    // have to be put in the new order as well.
    std::ranges::rotate(items, items.begin() + 1);
    list->reset(items, screen.get());
    std::vector<int> drawn;
    for (const Ref<Node>& cell : list->getContainer()->getChildren())
        drawn.push_back(cell->getTag());
    EXPECT_EQ(drawn, (std::vector { 2, 3, 1 }));
}

TEST_F(BuildScrollViewTest, ARebuildWaitsForACellThatOpens)
{
    showList(9);
    list->showInfo(2);
    pass(0.1f);
    // Both calls come during the opening. The list keeps its 9 cells until that is over and then
    // follows the later call, with 4.
    list->reset(numbers(5), screen.get());
    list->reset(numbers(4), screen.get());
    EXPECT_EQ(list->size(), 9);
    pass(0.6f);
    EXPECT_EQ(list->size(), 4);
    tap({ 150, 550 });
    pass(0.6f);
    EXPECT_TRUE(list->getInfoBuild(10001));
}

TEST_F(BuildScrollViewTest, AListThatIsTakenAwayWhileACellMovesWorksWhenItComesBack)
{
    showList(9);
    for (const char* event : { "open ", "closed " }) {
        list->showInfo(2);
        pass(0.1f);
        // Leaves the scene and comes back in mid-movement. The event must still arrive; the second
        // round closes what the first one opened.
        scene->addChild(list->removeFromParent());
        pass(0.6f);
        EXPECT_EQ(screen->takeEvents(), event);
    }
}

TEST_F(BuildScrollViewTest, ALazyListMakesOnlyTheCellsItAdds)
{
    show(BuildScrollView::create(
        { 300, 600 }, numbers(10000), screen.get(), 10, { screen.get(), &Screen::tapped }, 10, true, 5, 10, 500, 1000));
    EXPECT_EQ(screen->made, 10);
    // Read after the list was made, so 1100 later is past its interval of one second, while 900 is
    // still too early if making the list was quick.
    std::int64_t now = client::currentTimeMillis();
    client::getTimer()->fire(now + 900);
    EXPECT_EQ(list->size(), 10);
    touches.began(0, { 150, 500 });
    touches.moved(0, { 150, 490 });
    touches.moved(0, { 150, 420 }); // drags the list down, beyond its first cell
    float before = inView(5);
    client::getTimer()->fire(now + 1100);
    touches.ended(0, { 150, 420 });
    // Cells 11 to 20 arrive during the drag. Cell 5 must not move under the finger, and 11 follows
    // 10 at the usual distance.
    EXPECT_EQ(screen->made, 20);
    EXPECT_EQ(inView(5), before);
    EXPECT_EQ(inView(11), inView(10) - 110);
    pass(1); // until the list rests
    // Row 11 is now at 600 - 1210 + 1100 = 490, so the tap at 550 hits it.
    list->getScrollView()->setContentOffset({ 0, list->getScrollView()->getMinContainerOffset().y + 1100 });
    tap({ 150, 550 });
    EXPECT_EQ(screen->taps, std::vector { 11 }) << "later cells have the screen's handler, too";

    list->reset(numbers(12), screen.get());
    EXPECT_EQ(list->size(), 12);
    EXPECT_FALSE(client::getTimer()->contain(list.get(), 999));
}

TEST_F(BuildScrollViewTest, AScreenMayEndWhenItHearsThatACellIsOpen)
{
    showList(9);
    // Drops the fixture's reference from inside the list's own call; the list has to go on with
    // its producer and delegate gone.
    screen->whenOpen = [this] { screen = nullptr; };
    list->showInfo(2);
    pass(0.6f);
    EXPECT_FALSE(screen);
    tap({ 150, 550 }); // what makes the cells' details is gone, so nothing opens
    pass(0.6f);
    EXPECT_FALSE(list->getInfoBuild(10001));
}

TEST_F(BuildScrollViewTest, ATapMayRebuildOrRemoveTheList)
{
    showList(9);
    auto tapDoes = [this](std::function<void()> action) {
        list->reset(numbers(9), screen.get(), [action](Object*) { action(); });
        tap({ 150, 550 });
    };
    tapDoes([this] { list->reset(numbers(3), screen.get()); });
    EXPECT_EQ(list->size(), 3);
    // The list leaves the scene and loses the fixture's reference while it is still handling the
    // tap; the frames at the end run after that.
    tapDoes([this] {
        list->removeFromParent();
        list = nullptr;
    });
    EXPECT_FALSE(list);
    pass(0.5f);
}

TEST_F(BuildScrollViewTest, ARebuildEndsWhatMoves)
{
    screen->reuses = true;
    ListItems items = numbers(9);
    show(BuildScrollView::create({ 300, 600 }, items, screen.get(), 10));
    list->showInfo(2);
    pass(0.1f);
    list->reset(items, screen.get());
    // The reset before this came while cell 2 was opening. From here on nothing may move: another
    // second changes no height, and cells 3 and 4 stand 110 apart, as in a list at rest.
    list->resetIsMoving();
    Heights placed = heights({ 1, 2, 3, 4 });
    pass(1);
    EXPECT_EQ(heights({ 1, 2, 3, 4 }), placed);
    EXPECT_EQ(placed[2] - placed[3], 110);
}

TEST_F(BuildScrollViewTest, ACellThatWasTakenOutGetsNoTouches)
{
    show(BuildScrollView::create({ 300, 600 }, numbers(2), screen.get(), 10, { screen.get(), &Screen::tapped }));
    Ref<Node> cell = list->getInfoBuild(1);
    cell->removeFromParent(); // without a parent, its position counts as one on the screen, where the test taps
    tap(cell->getPosition() + Point { 50, 50 });
    EXPECT_TRUE(screen->taps.empty());
    // The remaining cell still answers, so the first tap wasn't lost because the whole list had
    // stopped listening.
    tap({ 150, inView(2) + 50 });
    EXPECT_EQ(screen->taps, std::vector { 2 });
}
