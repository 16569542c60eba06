/*
 * Shows four kinds of scrolling: a draggable map with buttons, a long table, a strip of coloured
 * pages and a book of flipping pages. The two table pages are layers that act as data source and
 * delegate of their own table: the table asks them for the number, size and content of cells and
 * reports back touches or the end of a scroll. Cells are reused, so the content is written anew on
 * each request.
 */
#include "gallery/GamePage.h"

#include "decor/CCScrollMenu.h"
#include "decor/CCScrollViewRewrite.h"
#include "decor/FlipTableView.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/widget/MenuItemSprite.h"
#include "engine/widget/TableView.h"

using namespace engine;

namespace {

constexpr int cellText = 1; // tag of the label in each cell

// A map with buttons on it, which can be dragged and pinched (the right mouse button is the second finger).
Page map("Map", [](Layer& stage) {
    // The sheets are loaded first because the sprites below are looked up by frame name.
    for (const char* sheet : { "common.plist", "port_scene.plist" })
        SpriteFrameCache::instance().addSheet(sheet);
    auto ground = Sprite::createWithSpriteFrameName("port_scene.png");
    auto menu = CCScrollMenu::create();
    for (Point place : { Point { 500, 500 }, Point { 800, 700 }, Point { 1100, 500 } }) {
        // A tap turns the button by 45 degrees from where it stands, so eight taps bring it round
        // again.
        auto item = MenuItemSprite::create(Sprite::createWithSpriteFrameName("ty_101.png"), Sprite::createWithSpriteFrameName("ty_102.png"),
            nullptr, [](Object* sender) { as<Node>(sender)->setRotation(as<Node>(sender)->getRotation() + 45); });
        item->setPosition(place);
        menu->addChild(item);
    }
    ground->addChild(menu);
    auto view = ScrollView::create({ 600, 760 }, ground);
    view->setPosition(20, 40);
    view->setInsetRatio(0);
    view->setMinScale(0.6f);
    view->setMaxScale(1.3f);
    // The menu lies inside the scrolled ground, so the view is told of it to sort out taps on
    // buttons from drags of the map.
    view->registerMenuDelegate(menu.get());
    // The offset moves the ground left and down: at scale 1 its point (400, 300) comes to the
    // lower left corner of the view.
    view->setContentOffset({ -400, -300 });
    stage.addChild(view);
    addButton(stage, "Tour", { 320, 850 }, [view = view.get()] { view->startMove({ 0, 0 }, 300); });
});

// A book of six pages. The buttons change the table's index, and the page number is written when
// the table reports the end of the scroll.
class Book : public Layer, public FlipTableViewDataSource, public FlipTableViewDelegate {
public:
    bool init() override
    {
        Layer::init();
        SpriteFrameCache::instance().addSheet("common.plist");
        m_table = FlipTableView::create(this, { 580, 480 });
        m_table->setDirection(ScrollDirection::Horizontal);
        m_table->setDelegate(this);
        m_table->setPosition(30, 240);
        addChild(m_table);
        // The load comes after the direction and the delegate are set, since it makes the table
        // ask for its cells.
        m_table->reloadData();
        addButton(*this, "Back", { 130, 160 }, [this] {
            if (m_table->getCurrentIdx() > 0)
                m_table->subIdx();
        });
        addButton(*this, "On", { 510, 160 }, [this] {
            // Index 5 is the last of the six cells, so the button does nothing there, as the other
            // one does nothing at 0.
            if (m_table->getCurrentIdx() < 5)
                m_table->addIdx();
        });
        m_number = Label::create("1 / 6", "Helvetica-Bold", 26);
        m_number->setPosition(320, 160);
        addChild(m_number);
        return true;
    }
    // The cell is as large as the table, so one page fills the view.
    Size cellSizeForTable(FlipTableView*) override { return { 580, 480 }; }
    // The count is repeated in the limit of the forward button and in both texts of the page
    // number, so these must change together.
    unsigned numberOfCellsInTableView(FlipTableView*) override { return 6; }
    Ref<TableCell> tableCellAtIndex(FlipTableView* table, unsigned index) override
    {
        // This is null when no used cell is free. A new cell gets its background and label once,
        // and a reused one still carries the text of another page until it is set below.
        Ref<TableCell> cell = table->dequeueCell();
        if (!cell) {
            cell = TableCell::create();
            auto back = NineSlice::createWithSpriteFrameName("ty_64.png");
            back->setContentSize(560, 470);
            back->setPosition(290, 240);
            cell->addChild(back);
            auto label = Label::create({}, "Helvetica-Bold", 60);
            label->setPosition(290, 240);
            cell->addChild(label, 0, cellText);
        }
        cell->getChildByTag<Label>(cellText)->setString("Formation " + std::to_string(index + 1));
        return cell;
    }
    // The index starts at 0 and the display at 1, so index 2 reads "3 / 6".
    void scrollOver(Scroller*) override { m_number->setString(std::to_string(m_table->getCurrentIdx() + 1) + " / 6"); }

private:
    Ref<FlipTableView> m_table;
    Ref<Label> m_number;
};

// A list of ten thousand rows. Only the rows in sight have a cell.
class Log : public Layer, public TableViewDataSource, public TableViewDelegate {
public:
    bool init() override
    {
        Layer::init();
        auto table = TableView::create(this, { 560, 700 });
        // Row 0, "Day 1 at sea", stands at the top.
        table->setVerticalFillOrder(TableFillOrder::TopDown);
        table->setDelegate(this);
        table->setPosition(40, 60);
        addChild(table);
        table->reloadData();
        m_chosen->setPosition(320, 820);
        addChild(m_chosen);
        return true;
    }
    unsigned numberOfCellsInTableView(TableView*) override { return 10000; }
    // Rows are 50 high in a table of 700, so 14 fit at once, while the whole list would be 500000
    // high.
    Size cellSizeForTable(TableView*) override { return { 560, 50 }; }
    Ref<TableCell> tableCellAtIndex(TableView* table, unsigned index) override
    {
        Ref<TableCell> cell = table->dequeueCell();
        if (!cell) {
            cell = TableCell::create();
            auto text = Label::create({}, "Helvetica", 26);
            // The text starts 10 from the left edge and is centred on 25, half the height of the
            // row.
            text->setAnchorPoint(0, 0.5f);
            text->setPosition(10, 25);
            cell->addChild(text, 0, cellText);
        }
        cell->getChildByTag<Label>(cellText)->setString("Day " + std::to_string(index + 1) + " at sea");
        return cell;
    }
    // The label of the touched cell already names the row that the cell shows at present, so no
    // index is needed.
    void tableCellTouched(TableView*, TableCell* cell) override { m_chosen->setString(cell->getChildByTag<Label>(cellText)->getString()); }

private:
    Ref<Label> m_chosen = Label::create("Choose a day", "Helvetica-Bold", 30);
};

Page log("Table", [](Layer& stage) { stage.addChild(createNode<Log>()); });

Page strip("Page by page", [](Layer& stage) {
    const Color4 colors[] = { { 60, 110, 150, 255 }, { 70, 140, 110, 255 }, { 160, 120, 60, 255 }, { 150, 70, 80, 255 } };
    auto pages = Node::create();
    for (int i = 0; i < 4; ++i) {
        auto page = ColorLayer::create(colors[i], 480, 400);
        // The pages stand side by side, with left edges at 0, 480, 960 and 1440, and the view is
        // as wide as one of them.
        page->setPosition(static_cast<float>(i) * 480, 0);
        auto number = Label::create("Fleet " + std::to_string(i + 1), "Helvetica-Bold", 48);
        number->setPosition(240, 200);
        page->addChild(number);
        pages->addChild(page);
    }
    pages->setContentSize(3 * 480, 400);
    auto view = CCScrollViewRewrite::create({ 480, 400 }, pages);
    view->setDirection(ScrollDirection::Horizontal);
    view->setPaged(true);
    view->setPosition(80, 300);
    stage.addChild(view);
});

Page book("Pages", [](Layer& stage) { stage.addChild(createNode<Book>()); });

} // namespace
