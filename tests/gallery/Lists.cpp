/*
 * Shows two lists that get their cells from a producer, and a column of buttons. The list asks the
 * page's layer for a node per item, and the layer fills it from the item's data. Taps arrive at a
 * button deep inside a cell, so the handlers climb from the sender to the cell to find what was
 * meant. That makes the nesting of item, menu and cell something to keep.
 */
#include "gallery/GamePage.h"

#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/LayoutReader.h"
#include "kit/Comparator.h"
#include "ui/BuildScrollView.h"
#include "ui/ListNode.h"

using namespace engine;

namespace {

// Name is 1, Crew follows as 2 and Picture is 6. They must agree with the tags in the layout file.
enum ShipPart { Name = 1, Crew, Picture = 6 }; // tags of lists/ship.ccbi
constexpr int berthPicture = 1;
constexpr int tapMenu = 9; // the tag by which BuildScrollView finds a cell's menu

struct Ship : Object {
    explicit Ship(int number)
        : number(number)
    {
    }
    int number;
    int crew = 40;
};

// A list of a thousand ships, which is filled in batches. A tap on a row unfolds its details; the button in the row
// hires a sailor.
class Fleet : public Layer, public ScrollViewContentProducer, public SelectorResolver, public Comparator {
public:
    static Ref<Fleet> create() { return createNode<Fleet>(); }
    bool init() override
    {
        Layer::init();
        // The ships are created before the list, which gets them together with this layer as the
        // producer of their cells.
        for (int number = 1; number <= 1000; ++number)
            m_ships.push_back(make<Ship>(number));
        m_list = BuildScrollView::create({ 580, 680 }, m_ships, this, 10, {}, 10, true, 10, 20, 200, 500);
        m_list->setPosition(30, 40);
        addChild(m_list);
        addButton(*this, "Turn round", { 130, 800 }, [this] {
            m_descending = !m_descending;
            // Sorts the layer's own vector through compare(). The list must then be reset to show
            // the new order.
            shellSort(m_ships, this, m_descending);
            m_list->reset(m_ships, this);
        });
        // Takes the first ten in the current order, so after one turn these are other ships than
        // before. The copied vector shares the ships, so sailors hired here also count in the full
        // list.
        addButton(*this, "Only ten", { 320, 800 }, [this] { m_list->reset(std::vector(m_ships.begin(), m_ships.begin() + 10), this); });
        addButton(*this, "All", { 510, 800 }, [this] { m_list->reset(m_ships, this); });
        return true;
    }

    Ref<Node> createInfoNode(Object* item) override
    {
        Ref<Node> cell = LayoutReader::read("lists/ship.ccbi", this).root;
        // Ties the row to its ship. hire() reads it back from the cell.
        cell->setUserObject(item);
        cell->getChildByTag<Sprite>(Picture)->setSpriteFrame("ship_icon_zhan_lie_jian_1.png");
        // Makes the row react to taps, for which the list needs the menu in the cell.
        BuildScrollView::createMenuItem(cell.get());
        flashNode(item, cell.get());
        return cell;
    }
    // Is read without a resolver, so buttons in the details would have no handler from this layer.
    Ref<Node> createContentNode(Object*, BuildScrollView*) override { return LayoutReader::read("lists/details.ccbi").root; }
    // Searches the cells one by one for the item and returns the key of its cell, or newCell if it
    // has none yet.
    int hasNode(Object* item, const Cells& cells) override
    {
        auto found = std::find_if(cells.begin(), cells.end(), [item](const auto& cell) { return cell.second.get() == item; });
        return found == cells.end() ? newCell : found->first;
    }
    // Writes the ship's current values into a cell. It serves both a new row and one whose crew
    // has changed, so the texts are put together in one place.
    void flashNode(Object* item, Node* cell) override
    {
        auto* ship = as<Ship>(item);
        cell->getChildByTag<Label>(Name)->setString("Frigate No. " + std::to_string(ship->number));
        cell->getChildByTag<Label>(Crew)->setString("Crew " + std::to_string(ship->crew));
    }

    MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override
    {
        return handlerNamed(name, { { "add", { this, &Fleet::hire } } });
    }
    void hire(Object* sender)
    {
        // The sender is the menu item, its parent the menu and the next one the cell. Another node
        // in between would make this end at the wrong place.
        Node* cell = as<Node>(sender)->getParent()->getParent();
        auto* ship = cell->getUserObject<Ship>();
        ++ship->crew;
        // Without this the crew would grow, but the row would go on showing the old number.
        flashNode(ship, cell);
    }
    // Never returns 0, so equal numbers would count as greater. The ships are numbered 1 to 1000
    // without repeats, so two different ones are never equal.
    int compare(Object* a, Object* b) override { return as<Ship>(a)->number < as<Ship>(b)->number ? -1 : 1; }

private:
    std::vector<Ref<Ship>> m_ships;
    Ref<BuildScrollView> m_list;
    bool m_descending = false;
};

Page fleet("List", [](Layer& stage) {
    prepareGame(stage);
    stage.addChild(Fleet::create());
});

// Buttons in a column. A tap hides a button, and the others close the gap.
class Shortcuts : public ListNode {
public:
    bool init() override
    {
        ListNode::init();
        const char* icons[]
            = { "resourse_normal_metal.png", "resourse_normal_oil.png", "resourse_normal_gold.png", "resourse_normal_gem.png" };
        int index = 0;
        for (const char* icon : icons) {
            auto image = Sprite::createWithSpriteFrameName(icon);
            // Uses one image for both the normal and the pressed state, so a tap changes nothing
            // in the look before the button hides.
            auto item = MenuItemSprite::create(image, image, nullptr, { this, &Shortcuts::hide });
            item->setAnchorPoint(0, 1);
            // The index rises by one per icon and gives the order in the column.
            addNode(index++, item);
        }
        return true;
    }
    void hide(Object* sender)
    {
        as<Node>(sender)->setVisible(false);
        // Has to follow the hiding, since the new places depend on which buttons are still
        // visible.
        resetLocation();
    }
};

// A grid of fifty berths beside the shortcuts. Its cells are built in code instead of being read
// from a layout, and a tap switches a ship's tint on or off.
class Harbour : public Layer, public ScrollViewContentProducer {
public:
    bool init() override
    {
        Layer::init();
        std::vector<Ref<Integer>> berths;
        for (int number = 1; number <= 50; ++number)
            berths.push_back(make<Integer>(number));
        // The grid passes taps on its cells to mark(), so the cells need no handler of their own.
        auto grid = BuildScrollView::create(true, 4, { 460, 700 }, berths, this, 10, { this, &Harbour::mark });
        grid->setPosition(30, 60);
        addChild(grid);
        auto shortcuts = createNode<Shortcuts>();
        shortcuts->setPosition(520, 760);
        addChild(shortcuts);
        return true;
    }
    Ref<Node> createInfoNode(Object* item) override
    {
        auto cell = Node::create();
        cell->setContentSize(100, 100);
        auto ship = Sprite::createWithSpriteFrameName("ship_icon_zhan_lie_jian_1.png");
        ship->setPosition(50, 50);
        cell->addChild(ship, 0, berthPicture);
        addCaption(*cell, textOf(item), { 50, 12 });
        // The empty menu must be in place under this tag before the next call, which looks for it
        // to add the tappable item.
        cell->addChild(Menu::create(), 0, tapMenu);
        BuildScrollView::createMenuItem(cell.get());
        return cell;
    }
    void mark(Object* sender)
    {
        // Climbs from the item over the menu to the cell, then goes down to the picture by its
        // tag.
        auto* ship = as<Node>(sender)->getParent()->getParent()->getChildByTag<Sprite>(berthPicture);
        // The colour itself is the only record of the mark: a default colour means unmarked. A
        // cell that is created again therefore starts unmarked.
        bool isMarked = ship->getColor() != Color3 {};
        ship->setColor(isMarked ? Color3 {} : Color3 { 255, 210, 90 });
    }
};

Page harbour("Grid", [](Layer& stage) {
    prepareGame(stage);
    // The sheets must be loaded before the layer is created, because its init and its cells ask
    // for sprites by frame name.
    for (const char* sheet : { "common.plist", "common2.plist", "ship_icon.plist" })
        SpriteFrameCache::instance().addSheet(sheet);
    stage.addChild(createNode<Harbour>());
});

} // namespace
