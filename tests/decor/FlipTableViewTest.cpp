#include "decor/FlipTableView.h"
#include "decor/CCScrollMenu.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

// The table has six pages of 580 x 480 points, and shows one at a time.
class FlipTableViewTest : public Stage {
protected:
    struct Screen : Object, FlipTableViewDataSource, FlipTableViewDelegate {
        Size cellSizeForTable(FlipTableView*) override { return { width, 480 }; }
        unsigned numberOfCellsInTableView(FlipTableView*) override { return pages; }
        Ref<TableCell> tableCellAtIndex(FlipTableView* table, unsigned index) override
        {
            EXPECT_LT(index, pages);
            if (Ref<TableCell> cell = table->dequeueCell())
                return cell;
            ++made;
            return TableCell::create();
        }
        void scrollOver(Scroller*) override { ++settled; }
        float width = 580;
        unsigned pages = 6;
        int made = 0;
        int settled = 0;
    };

    FlipTableViewTest()
    {
        table = FlipTableView::create(screen.get(), { 580, 480 });
        table->setDirection(ScrollDirection::Horizontal);
        table->setDelegate(screen.get());
        scene->addChild(table);
        table->reloadData();
    }
    float offset() const { return table->getContentOffset().x; }
    // Drags the table to the offset "target"; lastMove is how far the finger moves just before it is lifted.
    void dragTo(float target, float lastMove)
    {
        Point place { 560, 200 };
        touches.began(0, place);
        touches.moved(0, place = place + Point { 0, 5 }); // moves far enough to start a drag
        touches.moved(0, place = place + Point { target - lastMove - offset(), 0 });
        touches.moved(0, place = place + Point { lastMove, 0 });
        touches.ended(0, place);
        pass(0.25f);
    }

    Ref<Screen> screen = make<Screen>();
    Ref<FlipTableView> table;
};

} // namespace

TEST_F(FlipTableViewTest, ADragSnapsToAPage)
{
    struct Case {
        int page;
        float target;
        float lastMove;
        float settles;
    };
    const Case cases[] = {
        { 0, -250, -10, -580 }, // quickly to the left: turns the page, which is 580 wide
        { 0, -250, 10, 0 }, // the finger goes quickly back at the end: the page stays
        { 0, -200, 1, 0 }, // slowly, less than half a page: the page stays
        { 0, -250, -1, 0 }, { 1, -869, -1, -580 }, { 1, -870, -1, -1160 }, // slowly: the page turns only after half of its width
    };
    for (const Case& c : cases) {
        table->setContentOffset({ c.page * -580.f, 0 });
        table->scrollOver();
        dragTo(c.target, c.lastMove);
        EXPECT_FLOAT_EQ(offset(), c.settles) << c.target << " " << c.lastMove;
        EXPECT_EQ(table->getCurrentIdx(), std::lround(c.settles / -580));
    }
}

TEST_F(FlipTableViewTest, ButtonsTurnPagesOneAtATime)
{
    table->addIdx();
    pass(0.3f);
    table->addIdx(); // ignored, as a page is turning
    pass(0.3f);
    EXPECT_FLOAT_EQ(offset(), -580);
    EXPECT_EQ(table->getCurrentIdx(), 1);
    EXPECT_EQ(screen->settled, 1);
    table->addIdx(3);
    pass(0.1f);
    EXPECT_EQ(table->getCurrentIdx(), 4);
    EXPECT_TRUE(table->cellAtIndex(4));
    EXPECT_FALSE(table->cellAtIndex(1));
    table->subIdx();
    pass(0.6f);
    EXPECT_EQ(table->getCurrentIdx(), 3);
    EXPECT_LE(screen->made, 3) << "cells are used again";
}

TEST_F(FlipTableViewTest, AnUprightDragTurnsNoPageWhateverTheWidth)
{
    screen->width = 271.7f;
    table->setViewSize({ 271.7f, 480 });
    screen->pages = 9;
    table->reloadData();
    for (int page = 1; page < 9; ++page) {
        table->addIdx();
        pass(0.6f);
        drag({ 100, 200 }, { 100, 300 });
        pass(0.3f);
        ASSERT_EQ(table->getCurrentIdx(), page);
    }
}

TEST_F(FlipTableViewTest, AFingerThatSlipsUpwardsAtTheEndTurnsThePage)
{
    touches.began(0, { 560, 200 });
    for (Point place : { Point { 550, 200 }, { 200, 200 }, { 199, 200 }, { 199, 201 } })
        touches.moved(0, place);
    touches.ended(0, { 199, 201 });
    pass(0.25f);
    EXPECT_EQ(offset(), -580);
}

TEST_F(FlipTableViewTest, ADragThatIsCancelledLeavesAWholePage)
{
    touches.began(0, { 560, 200 });
    for (float x : { 550.f, 200.f })
        touches.moved(0, { x, 200 });
    EXPECT_EQ(offset(), -350);
    touches.cancelled(0);
    pass(0.25f);
    EXPECT_EQ(offset(), 0);
}

TEST_F(FlipTableViewTest, ATableThatLosesItsPageShowsTheLast)
{
    table->addIdx(5);
    pass(0.1f);
    screen->pages = 2;
    table->reloadData();
    EXPECT_EQ(offset(), -580);
    EXPECT_EQ(table->getCurrentIdx(), 1);
    screen->pages = 0;
    table->reloadData();
    EXPECT_EQ(offset(), 0);
}

TEST_F(FlipTableViewTest, PagesMoveUpToThePlaceOfOneThatIsRemoved)
{
    table->setContentOffset({ -3.5f * 580, 0 });
    TableCell* fifth = table->cellAtIndex(4);
    --screen->pages;
    table->removeCellAtIndex(0); // out of sight
    EXPECT_EQ(table->cellAtIndex(3), fifth);
    EXPECT_EQ(fifth->getPositionX(), 3 * 580);

    table->setContentOffset({});
    --screen->pages;
    table->removeCellAtIndex(4);
    table->setContentOffset({ -4 * 580, 0 }); // the table asks for no page that is gone
}

TEST_F(FlipTableViewTest, ARecycledCellLeavesNoMenuBehind)
{
    struct Presses : Object {
        void press() { ++count; }
        int count = 0;
    };
    auto presses = make<Presses>();
    auto item = MenuItem::create({ presses.get(), &Presses::press });
    item->setContentSize(580, 480);
    item->setAnchorPoint(0, 0);
    auto menu = CCScrollMenu::createWithItem(item);
    table->cellAtIndex(0)->addChild(menu);
    table->registerMenuRecursively(table->cellAtIndex(0));
    tap({ 100, 100 });
    EXPECT_EQ(presses->count, 1);
    screen->pages = 0;
    table->reloadData();
    scene->addChild(menu->removeFromParent()); // gets no touches on the scene either, unless the table still passes them on
    tap({ 100, 100 });
    EXPECT_EQ(presses->count, 1);
}

TEST_F(FlipTableViewTest, UprightTablesFillFromEitherEnd)
{
    table->setDirection(ScrollDirection::Vertical);
    table->reloadData();
    EXPECT_EQ(table->getContentOffset().y, -5 * 480);
    EXPECT_EQ(table->cellAtIndex(5)->getPositionY(), 5 * 480);
    table->setVerticalFillOrder(FlipTableViewVerticalFillOrder::TopDown);
    EXPECT_EQ(table->cellAtIndex(0)->getPositionY(), 5 * 480);
    table->scrollOver();
    EXPECT_EQ(table->getCurrentIdx(), 0);
    TableCell* first = table->cellAtIndex(0);
    screen->pages = 7;
    table->insertCellAtIndex(0);
    EXPECT_EQ(first->getIdx(), 1u);
    EXPECT_EQ(first->getPositionY(), 5 * 480);
}
