/*
 * Fills a page of the screen's layout with a list of damaged ships and takes the order to repair
 * them. flush rebuilds the list, for which createInfoNode makes a cell and a Row for each entry.
 * Each change of a slider leads to flushPrice, which derives the chosen ships and both prices from
 * the rows. repair sends what flushPrice has stored last, so m_chosen, m_gold and m_gems must
 * never be set elsewhere.
 */
#include "scene/fleet/RepairPage.h"

#include "client/ClientHelpers.h"
#include "decor/ContinuousMenu.h"
#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/NineSlice.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetHandler.h"
#include "kit/str_kit.h"
#include "sample/island/Island.h"
#include "sample/island/Troop.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/building/SpeedUp.h"
#include "scene/fleet/ShipPicture.h"
#include "scene/shop/UsePropBorder.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <cmath>

using namespace engine;

namespace {

constexpr int goldBlock = 95;
constexpr int gemBlock = 96;
constexpr int priceLabel = 97;
constexpr int priceCaption = 98;
constexpr int payMenu = 9;
constexpr int payItem = 1001;
constexpr int allCaption = 99;
constexpr int emptyHolder = 100;
constexpr int tipLabel = 102;
constexpr int allMenu = 103;
enum RowPart { Picture = 1, NameLabel, NumberLabel, SliderPlace, Steps, TorpedoMark = 69 }; // nodes of repair_new_node.ccbi
constexpr int torpedoMenu = 1;
enum Step { More = 1, Fewer };
// The list gets the height that these two leave free: a page 800 high has a list of 800 - 170 -
// 176 = 454.
constexpr float listBottom = 170;
constexpr float headHeight = 176;
constexpr float pictureWidth = 92;

void showTorpedoTip()
{
    // The text wraps at a width of 494, and the height of 0 lets it grow with its lines.
    auto text = Label::create(
        str_kit::replace(Global::translate("repair_ship_torpedo_tip"), "#n", "\n"), "Helvetica", 24, { 494, 0 }, HorizontalAlignment::Left);
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    auto ground = NineSlice::createWithSpriteFrameName("new_tip_480.png");
    // Leaves 60 around the text, but is at least 200 high: a text of 100 gets 200, one of 180 gets
    // 240.
    ground->setContentSize(540, std::max(text->getContentSize().height + 60, 200.f));
    Size room = pane->getContentSize();
    // The ground comes first, so that the text is drawn over it.
    for (const Ref<Node>& part : { Ref<Node>(ground), Ref<Node>(text) }) {
        part->setPosition(room.width / 2, room.height / 2);
        pane->addChild(part);
    }
    Director::instance().getRunningScene()->addChild(pane, ZOrder::panes);
    NodeTranslator::transZoomIn(pane.get());
}

} // namespace

Ref<RepairPage> RepairPage::create(Node* page, Yard yard) { return createNode<RepairPage>(page, yard); }

// The handlers set here keep a bare `this`, so this node must live as long as the buttons of
// `page` can be tapped.
bool RepairPage::init(Node* page, Yard yard)
{
    if (!Node::init())
        return false;
    m_page = page;
    m_yard = yard;
    setLabel(*page, allCaption, Global::translate("repair_new_choice_all"));
    // Rounds, because a rate such as 0.29 times 100 can come out just below 29, which a bare cast
    // would turn into 28.
    auto saved = static_cast<int>(std::lround(Global::player->getIsland()->getRepairRate() * 100));
    setLabel(*page, tipLabel, Global::translate(yard == StealthYard ? "newship_repair_tip" : "fleetRepairText", saved));
    page->getChildByPath<MenuItem>({ allMenu, 1 })->setHandler([this](Object*) { choiceAll(); });
    for (auto [tag, withGems] : { std::pair(goldBlock, false), std::pair(gemBlock, true) }) {
        Node* block = page->getChildByTag(tag);
        // A page may lack one of the two price blocks. The page of the stealth yard must have the
        // one for gems, since flush uses it there without a check.
        if (!block)
            continue;
        setLabel(*block, priceCaption, Global::translate("repairItem"));
        block->getChildByPath<MenuItem>({ payMenu, payItem })->setHandler([this, withGems](Object*) { repair(withGems); });
    }
    page->getChildByTag(emptyHolder)->addChild(createEmptySign("haveNoDamageFleet"));
    // The list begins empty; the flush below fills it.
    m_list = BuildScrollView::create({ listWidth, page->getContentSize().height - listBottom - headHeight }, {}, this, 6);
    m_list->setPosition(listLeft, listBottom);
    page->addChild(m_list);
    flush();
    return true;
}

// Returns the island's own list, not a copy, so what the caller changes in it changes the island's
// data.
std::vector<Ref<DamageShip>>& RepairPage::damagedShips() const
{
    Island& island = *Global::player->getIsland();
    return m_yard == StealthYard ? island.getDamageNewShipLish() : island.getDamageShipList();
}

void RepairPage::setShown(bool shown) { m_page->setVisible(shown); }

void RepairPage::flush()
{
    // Empties m_rows before the list is built, because createInfoNode appends to it. The old rows
    // hold references to their sliders, so the old values can still be read after their cells are
    // gone.
    const std::vector<Row> before = std::exchange(m_rows, {});
    m_list->reset(damagedShips(), this);
    for (const Row& row : before)
        chooseAgain(row);
    // Asks m_rows and not the island's list, so that the sign also shows when no entry could be
    // turned into a cell.
    m_page->getChildByTag(emptyHolder)->setVisible(m_rows.empty());
    for (int tag : { allCaption, allMenu })
        m_page->getChildByTag(tag)->setVisible(!m_rows.empty());
    if (m_yard == StealthYard)
        m_page->getChildByTag(gemBlock)->setVisible(!m_rows.empty());
    // Needed even if no slider has moved: the number labels of the new rows are still unwritten,
    // and the prices may belong to rows that are gone.
    flushPrice();
}

// Keeps the number of ships that the player has chosen, unless some of them are repaired by now.
void RepairPage::chooseAgain(const Row& before)
{
    // Ordinary and torpedo-damaged ships of one kind have rows of their own, hence both
    // comparisons. With 4 of 10 chosen, a new maximum of 13 keeps the 4, while a maximum of 6
    // leaves the new slider at 0.
    for (const Row& row : m_rows)
        if (row.ships->getSid() == before.ships->getSid() && row.ships->getIsTorpedo() == before.ships->getIsTorpedo()
            && row.slider->getMaximumValue() >= before.slider->getMaximumValue())
            row.slider->setValue(before.slider->getValue());
}

// Returns null for an entry that is no DamageShip or whose kind the data doesn't know. Such an
// entry gets no Row either, so it is neither counted nor paid for.
Ref<Node> RepairPage::createInfoNode(Object* item)
{
    Ref<DamageShip> ships(as<DamageShip>(item));
    Ref<Node> cell = LayoutReader::read("repair_new_node.ccbi").root;
    if (!ships || !showShip(*cell->getChildByTag<Sprite>(Picture), cell->getChildByTag<Label>(NameLabel), ships->getSid(), pictureWidth))
        return nullptr;
    Node* mark = cell->getChildByTag(TorpedoMark);
    mark->setVisible(ships->getIsTorpedo());
    mark->getChildByPath<MenuItem>({ torpedoMenu, 1 })->setHandler([](Object*) { showTorpedoTip(); });

    auto progress = Sprite::createWithSpriteFrameName("ty_29.png");
    // An empty sprite of the same size as the progress bar: it gives the slider its length but
    // shows no track of its own.
    auto track = Sprite::create();
    track->setContentSize(progress->getContentSize());
    auto slider = ControlSlider::create(track, progress, Sprite::createWithSpriteFrameName("ty_hua_dong_tiao.png"));
    slider->setTouchPriority(-128);
    slider->setPosition(cell->getChildByTag(SliderPlace)->getPosition());
    slider->setMinimumValue(0);
    // The number of damaged ships is asked for the present time and held at 0 or more, so that the
    // maximum can't fall below the minimum.
    slider->setMaximumValue(static_cast<float>(std::max(0, ships->getNum(client::currentTimeSeconds()))));
    slider->setValue(0);
    // Added only after the first values are set, so that building a row doesn't run flushPrice
    // while m_rows is incomplete.
    slider->addHandler(ControlEvent::ValueChanged, [this](Object*, ControlEvent) { flushPrice(); });
    cell->addChild(slider, 0, 1024);

    // The layout's Steps node only tells where the two buttons belong. Their positions must be
    // read before it is removed; the new menu then takes over its tag.
    auto steps = ContinuousMenu::create();
    auto button = [&](int tag, const char* normal, const char* pressed, float by) {
        auto item = MenuItemSprite::create(Sprite::createWithSpriteFrameName(normal), Sprite::createWithSpriteFrameName(pressed), nullptr,
            [this, slider, by](Object*) { step(slider, by); });
        item->setScale(1.3f);
        item->setPosition(cell->getChildByPath({ Steps, tag })->getPosition());
        steps->addChild(item, 0, tag);
    };
    button(More, "ty_33.png", "ty_31.png", 1);
    button(Fewer, "ty_32.png", "ty_30.png", -1);
    cell->removeChildByTag(Steps);
    cell->addChild(steps, 0, Steps);
    m_rows.push_back({ ships, slider, Ref<Label>(cell->getChildByTag<Label>(NumberLabel)) });
    return cell;
}

// Stops at the ends of the slider: with a maximum of 7, a step up from 6.5 gives 7, and a step
// down from 0 stays at 0. The prices follow through the slider's ValueChanged event, as they do in
// choiceAll.
void RepairPage::step(const Ref<ControlSlider>& slider, float by)
{
    slider->setValue(std::clamp(slider->getValue() + by, slider->getMinimumValue(), slider->getMaximumValue()));
}

// Chooses all damaged ships. In the stealth yard, a second tap chooses none again.
void RepairPage::choiceAll()
{
    bool takesBack = m_yard == StealthYard && isAllChosen();
    // Goes over a copy, since each setValue can run handlers in the middle of the loop.
    for (const Row& row : std::vector(m_rows))
        row.slider->setValue(takesBack ? 0 : row.slider->getMaximumValue());
}

// Also true if there are no rows. A row with a maximum of 0 counts as chosen.
bool RepairPage::isAllChosen() const
{
    return std::ranges::all_of(m_rows, [](const Row& row) { return row.slider->getValue() == row.slider->getMaximumValue(); });
}

// Computes everything anew from the sliders instead of adding differences, so it can be called at
// any time and any number of times.
void RepairPage::flushPrice()
{
    m_chosen.clear();
    m_gold = m_gems = 0;
    for (const Row& row : m_rows) {
        // Cuts off fractions: a slider at 2.7 of 3 stands for 2 ships, in the label as well as in
        // the prices and the order.
        auto num = static_cast<int>(row.slider->getValue());
        row.number->setString(Global::translate("repair_new_num", num, static_cast<int>(row.slider->getMaximumValue())));
        m_gold += row.ships->getRepairGoldbyNum(num);
        m_gems += row.ships->getRepairGembyNum(num);
        // A row without chosen ships still needs its label written above, but must not get into
        // the order.
        if (num == 0)
            continue;
        auto chosen = make<Troop>(row.ships->getSid(), num);
        chosen->setType(row.ships->getIsTorpedo() ? Troop::torpedoRepair : Troop::ordinaryRepair);
        m_chosen.push_back(chosen);
    }
    for (auto [block, price] : { std::pair(goldBlock, m_gold), std::pair(gemBlock, m_gems) })
        if (auto* label = m_page->getChildByPath<Label>({ block, priceLabel }))
            label->setString(str_kit::getLongNumString(price));
    auto* all = m_page->getChildByPath<MenuItem>({ allMenu, 1 });
    // Keeps the button pressed while all ships are chosen in the stealth yard, where its next tap
    // takes the choice back. At the dock it never stays pressed.
    isAllChosen() && m_yard == StealthYard ? all->selected() : all->unselected();
}

void RepairPage::repair(bool withGems)
{
    if (m_chosen.empty())
        return toast(m_rows.empty() ? "haveNoDamageFleet" : "needFleet");
    // Copies the order, because the question about gems is answered later. What is sent is then
    // the choice that the question was about, even if the rows have changed since.
    auto send = [ships = m_chosen, withGems, yard = m_yard] {
        if (yard == StealthYard)
            make<FleetHandler>()->repairStealthShips(ships);
        else
            make<FleetHandler>()->repair(ships, withGems);
    };
    if (withGems)
        return SpeedUp::askWith(Global::translate("repairForGems", m_gems), m_gems, "repairItem", SpeedUp::Repairs, send);
    if (m_gold < Global::player->getMoney())
        send();
    else
        UsePropBorder::offer(Global::translate("repairNoMoney"), "money");
}
