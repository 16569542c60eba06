/*
 * Runs the screen of a building that makes products to order, with one list of products and one of
 * the orders in its queue. Both lists take their items from itemsOf and their cells from
 * createInfoNode, which tells a product from an order by the item's type. Orders, cancellations
 * and help requests go out through ProduceHandler. Events of buildings and of the player reset the
 * lists, while a timer moves the bar of the running order.
 */
#include "scene/building/ProductionScene.h"

#include "client/ClientHelpers.h"
#include "decor/BalancedLines.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/ProgressBar.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/building/ProductTime.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "game/shop/LimitUseHandler.h"
#include "kit/str_kit.h"
#include "sample/Consumer.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/PropBuilding.h"
#include "sample/island/Island.h"
#include "sample/island/PlayerEvent.h"
#include "sample/prop/NormalProp.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/building/JobProgress.h"
#include "scene/building/OrderPanel.h"
#include "scene/building/ProductRow.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum OrderPart { Countdown = 1, Title, Buttons, BarPlace, Bar = 9 };
enum OrderButton { Hurry = 1, Cancel, AskFriends };

} // namespace

void ProductionScene::onEnter()
{
    BuildingScene::onEnter();
    // Twice a second, so that a countdown in seconds doesn't visibly skip.
    schedule(&ProductionScene::showProgress, 0.5f);
}

// Looks the building up on the site at each call, so the answer is the queue as it is now. Empty
// if the site has no building or one that doesn't produce. The first order is the running one.
std::vector<Ref<Product>> ProductionScene::getQueue() const
{
    Ref<Building> building = BuildBoard::buildingOn(getSite());
    auto* producer = dynamic_cast<Produce*>(building.get());
    return producer ? producer->getProduceQueue() : std::vector<Ref<Product>> {};
}

// A flat list of pairs, each a needed building level followed by a product's sid. For example, 1,
// 501, 3, 502 means that product 501 needs level 1 and product 502 needs level 3.
std::vector<int> ProductionScene::getProducts() const
{
    Ref<Building> building = getBuilding();
    auto* producer = as<PropBuilding>(building);
    return producer ? producer->getBuildPropSid() : std::vector<int> {};
}

Ref<Object> ProductionScene::makeProduct(int sid) const { return PropFactory::instance()->create<Prop>(sid); }

std::string ProductionScene::nameOf(int sid) const
{
    const auto* prop = PropFactory::instance()->getSample<Prop>(sid);
    return prop ? Global::translate(prop->getName()) : "";
}

std::string ProductionScene::iconOf(int sid) const
{
    const auto* prop = PropFactory::instance()->getSample<Prop>(sid);
    return prop ? prop->getIcon() : "";
}

std::string ProductionScene::countOf(int sid) const
{
    return Global::translate("currentNum") + std::to_string(Global::player->getPropNum(sid));
}

// A needed level below 1 counts as 1, so a building that is still at level 0 can't produce
// anything: for a needed level of 0 the text asks for level 1.
std::string ProductionScene::lockOf(int neededLevel, int) const
{
    return getLevel() >= std::max(neededLevel, 1) ? "" : Global::translate("chuanwu_level_require", std::max(neededLevel, 1));
}

int ProductionScene::mostPieces(int) const { return NormalProp::m_NewMaxproduceNum; }

// While checkGuide is false, the slider begins at 3 pieces or fewer: 8 affordable pieces give 3,
// and 2 give 2. Otherwise it begins at all that the player can afford.
int ProductionScene::firstPieces(int affordable) const
{
    constexpr int inTutorial = 3; // few enough to be done soon
    return GuideManager::checkGuide() ? affordable : std::min(affordable, inTutorial);
}

// A building at level 0 is reckoned as level 1, so that its locked products can show a time too.
// `plain` asks for the usual time, to compare the current one with.
int ProductionScene::timeOf(const Consumer& product, bool plain) const { return getProductTime(product, std::max(getLevel(), 1), plain); }

Ref<Node> ProductionScene::makeDescription(int sid) const
{
    const auto* prop = PropFactory::instance()->getSample<Prop>(sid);
    auto text = Label::create(Global::translate(prop->getDescription()), "Helvetica", 21, { 540, 0 }, HorizontalAlignment::Left);
    text->setColor({ 200, 222, 235 });
    return text;
}

ListItems ProductionScene::itemsOf(Page page) const
{
    if (page == ProcessPage)
        return getQueue();
    ListItems items;
    std::vector<int> products = getProducts();
    // Takes the second number of each pair, the sid: from 1, 501, 3, 502 come the items 501 and
    // 502.
    for (std::size_t i = 1; i < products.size(); i += 2)
        items.push_back(make<Integer>(products[i]));
    return items;
}

Ref<Node> ProductionScene::makePage(Page page)
{
    auto node = Node::create();
    m_lists[page] = BuildScrollView::create(pageSize(), itemsOf(page), this, 6);
    m_lists[page]->setPosition(listLeft, 10);
    node->addChild(m_lists[page]);
    // Only the page with the queue has this sign, so a screen without that page leaves
    // m_emptyQueue null.
    if (page == ProcessPage) {
        m_emptyQueue = addEmptySign(*node, emptyText(), { getContentSize().width / 2, getContentSize().height / 2 });
        m_emptyQueue->setVisible(getQueue().empty());
    }
    return node;
}

void ProductionScene::flush()
{
    BuildingScene::flush();
    resetLists();
}

void ProductionScene::resetLists()
{
    // Remembers the length of the queue shown now, by which `change` later recognises a new order.
    m_orders = getQueue().size();
    for (Page page : { ProducePage, ProcessPage })
        if (m_lists[page])
            m_lists[page]->reset(itemsOf(page), this);
    if (m_emptyQueue)
        m_emptyQueue->setVisible(getQueue().empty());
}

void ProductionScene::change(Object* source, int code)
{
    BuildingScene::change(source, code);
    auto* building = as<Building>(source);
    // Other buildings send the same event, so the site is compared as well.
    if (code == Produce::eventRunning && building && building->getIndex() == getSite()) {
        // Has to be worked out before resetLists, which overwrites m_orders. If 2 orders were
        // shown and there are now 3, one is new; if 1 is left, the queue has only moved on.
        bool isNew = getQueue().size() > m_orders; // a new order; otherwise the next one of the queue has begun by itself
        // While this is set, hasNode finds no row for a product, so the reset builds all rows anew
        // and closed. It has to be cleared again, or each later reset would close the row that the
        // player has open.
        m_closesRows = isNew;
        resetLists();
        m_closesRows = false;
        // A player who is already looking at the queue needs no jump.
        if (isNew && getPage() == ProducePage)
            showOrder();
    }
    // Keeps touches away while the button for gems takes the place of the button for help under the player's finger.
    if (code == ProduceHandler::eventHelpAsked)
        AnimationLayer::instance()->increaseCountWithTime(0.5f);
    constexpr int eventTroops = Island::eventTroops;
    if (code == ProduceHandler::eventCancelled || code == ProduceHandler::eventHelpAsked || code == eventTroops)
        resetLists();
}

// Shows the orders, on their own page or else at the top of the list of products.
void ProductionScene::showOrder()
{
    if (pageNames().size() > 1)
        return choose(ProcessPage);
    ScrollView* list = m_lists[ProducePage]->getScrollView();
    // The smallest offset brings the top of the list into view.
    list->setContentOffset(list->getMinContainerOffset());
}

void ProductionScene::changeO(Object* source, int code, Object* object)
{
    BuildingScene::changeO(source, code, object);
    if (code == PlayerEvent::eventAdded || code == PlayerEvent::eventRemoved) // the numbers of free ships have changed
        resetLists();
}

void ProductionScene::changeOO(Object* source, int code, Object*, Object*)
{
    auto* building = as<Building>(source);
    // The site is compared because deliveries of other buildings arrive here too.
    if (code != Produce::eventDelivered || !building || building->getIndex() != getSite())
        return;
    resetLists();
    // The question is asked only about the running order, and that is the one just delivered, so
    // there is nothing left to cancel.
    if (m_cancelQuestion)
        m_cancelQuestion->removeFromParent();
}

Ref<Node> ProductionScene::createInfoNode(Object* item)
{
    // The items of the two lists differ in type: an order is a Product, a product on offer an
    // Integer with its sid. Anything else gets no cell.
    if (auto* order = as<Product>(item))
        return makeOrderCell(Ref<Product>(order));
    auto* sid = as<Integer>(item);
    return sid ? makeProductCell(sid->value) : nullptr;
}

// Searches the pairs of getProducts: with 1, 501, 3, 502, product 502 needs level 3. A product
// that isn't listed needs level 1. The bound of the loop skips a last number without a partner.
int ProductionScene::levelFor(const std::vector<int>& products, int sid)
{
    for (std::size_t i = 0; i + 1 < products.size(); i += 2)
        if (products[i + 1] == sid)
            return products[i];
    return 1;
}

// The check has to come first, as rowFor uses the product without one.
Ref<Node> ProductionScene::makeProductCell(int sid) { return makeProduct(sid) ? rowFor(sid).make() : nullptr; }

// Keeps the row of a product that is already shown, so that an open row stays open when the list is reset.
int ProductionScene::hasNode(Object* item, const Cells& cells)
{
    // For an order, or while rows are to be closed, `sid` is null and no cell matches. Orders
    // therefore get new cells at each reset, which sets up their buttons and running state afresh.
    auto* sid = m_closesRows ? nullptr : as<Integer>(item);
    auto found = std::ranges::find_if(cells, [sid](const auto& entry) {
        auto* shown = as<Integer>(entry.second);
        return sid && shown && shown->value == sid->value;
    });
    return found == cells.end() ? newCell : found->first;
}

void ProductionScene::flashNode(Object* item, Node* cell)
{
    // Refills the row in place from the current data, and leaves it open if it is.
    if (auto* sid = as<Integer>(item))
        rowFor(sid->value).fill(*cell);
}

// Gathers all that a row shows, both for new rows and for refreshed ones. The sid must be one for
// which makeProduct gives a Consumer: null isn't checked here, and the cast throws for another
// type.
ProductRow ProductionScene::rowFor(int sid) const
{
    Ref<Object> product = makeProduct(sid);
    const auto& consumer = dynamic_cast<const Consumer&>(*product);
    int seconds = timeOf(consumer, false);
    int usual = timeOf(consumer, true);
    std::string time = str_kit::getTimeString(seconds);
    std::string plain = str_kit::getTimeString(usual);
    return {
        .icon = iconOf(sid),
        .name = nameOf(sid),
        .count = countOf(sid),
        .lock = lockOf(levelFor(getProducts(), sid), sid),
        .time = time,
        .usualTime = time == plain ? "" : plain,
        .isHurried = seconds < usual, // other players' spies can also make the time longer
        .tip = tipName(),
        .tipParameter = tipParameter(sid),
    };
}

Ref<Node> ProductionScene::createContentNode(Object* item, BuildScrollView*)
{
    auto* sid = as<Integer>(item);
    // Makes a product of its own for the panel, which the costs and the time function share.
    Ref<Object> product = sid ? makeProduct(sid->value) : nullptr;
    if (!product)
        return nullptr;
    int most = mostPieces(sid->value);
    const auto* prop = as<Prop>(product); // null if the product is a technology
    // A prop works out its own limit for the player; for a technology the player's means decide.
    std::int64_t pieces
        = prop ? prop->getMaxProduce(Global::player.get()) : Global::player->affordable(dynamic_cast<const Consumer&>(*product));
    // Keeps the start within the slider's range: with at most 100 pieces, 700 affordable ones
    // become 100, and 0 become 1, so the panel still shows the costs of one piece.
    auto affordable = static_cast<int>(std::clamp<std::int64_t>(pieces, 1, most));
    return OrderPanel {
        .product = product,
        .action = actionName(),
        .order = [this, sid = sid->value](int count) { produce(sid, count); },
        .most = most,
        .chosen = firstPieces(affordable),
        .time
        = [this, product](int count) { return str_kit::getTimeString(count * timeOf(dynamic_cast<const Consumer&>(*product), false)); },
        .description = makeDescription(sid->value),
    }
        .make();
}

std::string ProductionScene::titleOf(const Product& order) const
{
    // The count appears only from 2 pieces on.
    return nameOf(order.sid) + (order.count > 1 ? " x " + std::to_string(order.count) : "");
}

// Uses the same layout as a product's row, but hides the offer and fills the part for an order.
// Gives null if the order has left the queue or its product has no icon.
Ref<Node> ProductionScene::makeOrderCell(const Ref<Product>& order)
{
    const std::vector<Ref<Product>> queue = getQueue();
    auto found = std::ranges::find(queue, order);
    std::string icon = iconOf(order->sid);
    if (found == queue.end() || icon.empty())
        return nullptr;
    bool isRunning = found == queue.begin();
    Ref<Node> cell = LayoutReader::read("produceInfo.ccbi").root;
    ProductRow::setIcon(*cell, icon);
    // An order has nothing to open, so a tap on its row does nothing.
    BuildScrollView::createMenuItem(cell.get())->setEnabled(false);
    cell->getChildByTag(ProductRow::TipMenu)->setVisible(false);
    cell->getChildByTag(ProductRow::Offer)->setVisible(false);
    Node* part = cell->getChildByTag(ProductRow::Order);
    auto bar = ProgressBar::createWithSpriteFrameName("ty_80.png");
    bar->setPosition(part->getChildByTag(BarPlace)->getPosition());
    part->addChild(bar, 0, Bar);
    // Lifts the text above the bar, which was added after it and would otherwise cover it.
    part->getChildByTag(Countdown)->setZOrder(10);
    // Stays for orders that wait their turn; for the running one, showProgress below replaces it
    // with the time left.
    setLabel(*part, Countdown, Global::translate("waiting"));
    setLabel(*part, Title, titleOf(*order));
    fit(*part->getChildByTag<Label>(Title), 340);
    // Help can be offered until it has been asked for the running order; then the button for gems
    // takes its place. Orders that wait show one of the two as well, but disabled.
    bool canAsk = canFriendsHelp() && !(isRunning && Global::player->getPropIsRequest(getSite()));
    auto button = [part](int tag) { return part->getChildByPath<MenuItem>({ Buttons, tag }); };
    for (int tag : { Hurry, AskFriends })
        button(tag)->setEnabled(isRunning);
    button(Hurry)->setVisible(!canAsk);
    button(Hurry)->setHandler([this, order](Object*) { hurry(order); });
    button(Cancel)->setHandler([this, order](Object*) { cancel(order); });
    button(AskFriends)->setVisible(canAsk);
    // Captures the site and the sid by value, so this request doesn't depend on the scene.
    button(AskFriends)->setHandler([site = getSite(), sid = helpedSid(order->sid)](Object*) {
        make<ProduceHandler>(site)->requestHelp(sid);
    });
    if (isRunning) {
        // Has to be set first, since showProgress draws into this cell. The timer then goes on
        // with the same cell until another running order is shown.
        m_runningCell = cell;
        showProgress();
    }
    return cell;
}

void ProductionScene::showProgress()
{
    const std::vector<Ref<Product>> queue = getQueue();
    // The timer also runs while nothing is produced or before the cell of the running order
    // exists.
    if (!m_runningCell || queue.empty())
        return;
    const Product& order = *queue.front();
    Node* part = m_runningCell->getChildByTag(ProductRow::Order);
    showJobProgress(*part->getChildByTag<ProgressBar>(Bar), *part->getChildByTag<Label>(Countdown), order.finishTime, order.produceTime,
        getSpeedUpKind());
}

void ProductionScene::produce(int sid, int count) { make<ProduceHandler>(getSite())->produce(getKind(), sid, count); }

void ProductionScene::hurry(const Ref<Product>& order)
{
    // The time is a function and not a number, so the question can keep counting down while it is
    // open. Holding the order itself makes sure that the gems go to this one, even if the queue
    // moves on.
    SpeedUp::ask([order] { return order->finishTime - client::currentTimeSeconds(); }, getSpeedUpKind(),
        [site = getSite(), order] { make<ProduceHandler>(site)->produceGemConsumer(order); },
        LimitUseHandler::ownsFor(getBuilding()->getType()));
}

void ProductionScene::cancel(const Ref<Product>& order)
{
    if (Global::player->getProductionStatus()) // the player may have meant the order that stood here a moment ago
        return toast("production_finish");
    // Has the form of a button's handler, so it can serve the dialog below or be called at once.
    // It holds the order and not its place in the queue, which may shift before the player
    // answers.
    auto sure = [site = getSite(), order](Object*) { make<ProduceHandler>(site)->cancelProduce(order); };
    // An order that still waits is cancelled without a question; only the running one needs a
    // "yes".
    if (getQueue().empty() || getQueue().front() != order)
        return sure(nullptr);
    auto question = PromptDialogLayer::create(Global::translate("dialog_title_prompt"), Global::translate(cancelPrompt()),
        { Global::translate("confirm"), sure, nullptr }, { Global::translate("cancel"), {}, nullptr });
    // Kept so that changeOO can close the question when the order is delivered first.
    m_cancelQuestion = question;
    question->show();
}
