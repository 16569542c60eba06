/*
 * Scrolls a table of 10000 rows and taps on it, to show that a few cells serve all rows and that a
 * tap finds the right one. Rows is both the data source and the delegate: it counts the cells it
 * has to make and keeps the index of the last one touched.
 */
#include "engine/widget/TableView.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

struct Rows : Object, TableViewDataSource, TableViewDelegate {
    unsigned numberOfCellsInTableView(TableView*) override { return count; }
    Size tableCellSizeForIndex(TableView*, unsigned index) override { return { 200, index % 2 ? 30.f : 50.f }; }
    Ref<TableCell> tableCellAtIndex(TableView* table, unsigned) override
    {
        // A new cell is made only when the table has none to spare, so made tells how many were
        // needed at once.
        if (Ref<TableCell> cell = table->dequeueCell())
            return cell;
        ++made;
        return TableCell::create();
    }
    void tableCellTouched(TableView*, TableCell* cell) override { touched = cell->getIdx(); }
    unsigned count = 10000;
    int made = 0;
    unsigned touched = TableCell::noIndex;
};

using TableViewTest = Stage;

} // namespace

TEST_F(TableViewTest, UsesItsCellsAgain)
{
    auto rows = make<Rows>();
    auto table = TableView::create(rows.get(), { 200, 400 });
    table->setVerticalFillOrder(TableFillOrder::TopDown);
    table->setDelegate(rows.get());
    scene->addChild(table);
    table->reloadData();
    tap({ 100, 340 }); // 60 points below the top, where the second cell is
    EXPECT_EQ(rows->touched, 1u);
    for (int i = 0; i < 100; ++i)
        table->setContentOffset(table->getContentOffset() + Point { 0, 90 });
    // 80 points hold two rows, so at most 11 are in sight in a height of 400. The bound leaves a
    // little room above that.
    EXPECT_LT(rows->made, 14);
    EXPECT_FALSE(table->cellAtIndex(0));
    tap({ 100, 399 }); // 9001 points down; rows are 50 and 30 points high by turns, so this is in row 224
    EXPECT_EQ(rows->touched, 224u);

    rows->count = 2;
    table->reloadData();
    // Forgets the 224 from before, so that a tap which hits nothing can be told from one that
    // does.
    rows->touched = TableCell::noIndex;
    tap({ 100, 300 }); // below the last cell, where nothing is
    EXPECT_EQ(rows->touched, TableCell::noIndex);
    tap({ 100, 390 });
    EXPECT_EQ(rows->touched, 0u);
}
