#include "scene/building/ProductionScene.h"

#include "client/ClientHelpers.h"
#include "decor/SliderGetter.h"
#include "engine/draw/ProgressBar.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/building/ProductTime.h"
#include "game/core/Global.h"
#include "game/task/GuideManager.h"
#include "kit/str_kit.h"
#include "parser/Factories.h"
#include "sample/building/PropBuilding.h"
#include "sample/prop/NormalProp.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "scene/PromptDialogLayer.h"
#include "scene/ShowTips.h"
#include "scene/building/JobProgress.h"
#include "scene/building/ResourceBorder.h"
#include "scene/main/MainScene.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float iconWidth = 92;
constexpr int barTag = 9;
constexpr int tipMenu = 10;

// Chooses how many, and orders them.
class PropSliderAdapter : public SliderAdapter {
public:
    PropSliderAdapter(int site, int level, ProduceHandler::Kind kind, int sid)
        : m_site(site)
        , m_level(level)
        , m_kind(kind)
        , m_sid(sid)
    {
    }
    void produce(Object*) override
    {
        if (int count = static_cast<int>(getSlider()->getValue()); count > 0)
            make<ProduceHandler>(m_site)->produce(m_kind, m_sid, count);
    }
    void flush() override
    {
        const auto& consumer = dynamic_cast<const Consumer&>(*getTarget());
        int count = static_cast<int>(getSlider()->getValue());
        SliderGetter::getTimeLabel(getSlider())
            ->setString(str_kit::getTimeString(count * getProductTime(consumer, std::max(m_level, 1), false)));
    }

private:
    int m_site;
    int m_level;
    ProduceHandler::Kind m_kind;
    int m_sid;
};

void setIcon(Node& cell, const std::string& frame)
{
    auto* icon = cell.getChildByTag<Sprite>(6);
    icon->setSpriteFrame(frame);
    icon->setScale(iconWidth / std::max(icon->getContentSize().width, 1.f));
}

} // namespace

void ProductionScene::onEnter()
{
    BuildingScene::onEnter();
    schedule(&ProductionScene::showProgress, 0.5f);
}

const std::vector<Ref<Product>>& ProductionScene::getQueue() const
{
    static const std::vector<Ref<Product>> none;
    Ref<Building> building = BuildBoard::buildingOn(getSite());
    auto* producer = dynamic_cast<Produce*>(building.get());
    return producer ? producer->getProduceQueue() : none;
}

std::vector<int> ProductionScene::getProducts() const
{
    auto* building = as<PropBuilding>(getBuilding());
    return building ? building->getBuildPropSid() : std::vector<int> {};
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

std::string ProductionScene::lockOf(int neededLevel, int) const
{
    return getLevel() >= std::max(neededLevel, 1) ? "" : Global::translate("chuanwu_level_require", std::max(neededLevel, 1));
}

int ProductionScene::mostPieces() const { return NormalProp::m_NewMaxproduceNum; }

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
    for (std::size_t i = 1; i < products.size(); i += 2)
        items.push_back(make<Integer>(products[i]));
    return items;
}

Ref<Node> ProductionScene::makePage(Page page)
{
    auto node = Node::create();
    m_lists[page] = BuildScrollView::create(pageSize(), itemsOf(page), this, 6);
    m_lists[page]->setPosition(17, 10);
    node->addChild(m_lists[page]);
    if (page == ProcessPage) {
        m_emptyQueue = MainScene::createEmptyUINode(emptyText());
        m_emptyQueue->setPosition(getContentSize().width / 2, getContentSize().height / 2);
        m_emptyQueue->setVisible(getQueue().empty());
        node->addChild(m_emptyQueue);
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
    if (code == Produce::eventRunning && building && building->getIndex() == getSite()) {
        resetLists();
        if (getPage() == ProducePage && pageNames().size() > 1)
            choose(ProcessPage);
    }
    constexpr int eventTroops = Island::eventTroops;
    if (code == ProduceHandler::eventCancelled || code == ProduceHandler::eventHelpAsked || code == eventTroops)
        resetLists();
}

void ProductionScene::changeOO(Object* source, int code, Object*, Object*)
{
    auto* building = as<Building>(source);
    if (code == Produce::eventDelivered && building && building->getIndex() == getSite())
        resetLists();
}

Ref<Node> ProductionScene::createInfoNode(Object* item)
{
    if (auto* order = as<Product>(item))
        return makeOrderCell(Ref<Product>(order));
    auto* sid = as<Integer>(item);
    return sid ? makeProductCell(sid->value) : nullptr;
}

int ProductionScene::levelFor(const std::vector<int>& products, int sid)
{
    for (std::size_t i = 0; i + 1 < products.size(); i += 2)
        if (products[i + 1] == sid)
            return products[i];
    return 1;
}

Ref<Node> ProductionScene::makeProductCell(int sid)
{
    if (!makeProduct(sid))
        return nullptr;
    Ref<Node> cell = LayoutReader::read("produceInfo.ccbi").root;
    setIcon(*cell, iconOf(sid));
    BuildScrollView::createMenuItem(cell.get());
    ShowTips::attach(*cell->getChildByPath<MenuItem>({ tipMenu, 1 }), tipName(), tipParameter(sid));
    cell->getChildByTag(5)->setVisible(false);
    cell->getChildByPath({ 4, 4 })->setVisible(false);
    flashProduct(sid, *cell);
    return cell;
}

// One that is open stays so, whatever news comes while the player chooses.
int ProductionScene::hasNode(Object* item, const Cells& cells)
{
    auto* sid = as<Integer>(item);
    auto found = std::ranges::find_if(cells, [sid](const auto& entry) {
        auto* shown = as<Integer>(entry.second);
        return sid && shown && shown->value == sid->value;
    });
    return found == cells.end() ? newCell : found->first;
}

void ProductionScene::flashNode(Object* item, Node* cell)
{
    if (auto* sid = as<Integer>(item))
        flashProduct(sid->value, *cell);
}

void ProductionScene::flashProduct(int sid, Node& cell)
{
    Ref<Object> product = makeProduct(sid);
    Node* info = cell.getChildByTag(4);
    info->getChildByTag<Label>(1)->setString(nameOf(sid));
    info->getChildByTag<Label>(2)->setString(countOf(sid));
    std::string lock = lockOf(levelFor(getProducts(), sid), sid);
    bool isOpen = lock.empty();
    info->getChildByTag<Label>(3)->setString(lock);
    for (int part : { 6, 7 })
        info->getChildByTag(part)->setVisible(isOpen);
    bool showsDetail = info->getChildByTag(4)->isVisible();
    info->getChildByTag(5)->setVisible(isOpen && !showsDetail);
    cell.getChildByPath<MenuItem>({ 9, 1001 })->setEnabled(isOpen);
    const auto& consumer = dynamic_cast<const Consumer&>(*product);
    int level = std::max(getLevel(), 1);
    std::string time = str_kit::getTimeString(getProductTime(consumer, level, false));
    std::string plain = str_kit::getTimeString(getProductTime(consumer, level, true));
    auto* timeLabel = info->getChildByTag<Label>(7);
    timeLabel->setString(time == plain ? time : time + "  (" + plain + ")");
    timeLabel->setColor(time == plain ? Color3 { 255, 255, 255 } : Global::globalGreen);
}

Ref<Node> ProductionScene::createContentNode(Object* item, BuildScrollView*)
{
    auto* sid = as<Integer>(item);
    Ref<Object> product = sid ? makeProduct(sid->value) : nullptr;
    if (!product)
        return nullptr;
    Ref<Node> slider;
    Ref<PropSliderAdapter> adapter;
    Ref<MenuItem> button;
    if (mostPieces() > 1) {
        adapter = make<PropSliderAdapter>(getSite(), getLevel(), getKind(), sid->value);
        adapter->init(product);
        slider = SliderGetter::creatSlider(adapter, "sliderBorder.ccbi", "ty_29.png", "ty_hua_dong_tiao.png", "startProduce");
        button = SliderGetter::getSliderButton(adapter->getSlider());
    } else {
        slider = LayoutReader::read("orderButton.ccbi").root;
        slider->getChildByTag<Label>(0)->setString(Global::translate(pageNames().front()));
        button = slider->getChildByPath<MenuItem>({ 1, 1 });
        button->setHandler(
            [site = getSite(), kind = getKind(), sid = sid->value](Object*) { make<ProduceHandler>(site)->produce(kind, sid, 1); });
    }
    auto costs = ResourceBorder::create(product, button.get());
    Ref<Node> description = makeDescription(sid->value);

    constexpr float gap = 12;
    float sliderHeight = slider->getContentSize().height;
    float costsHeight = costs->getContentSize().height;
    float textHeight = description ? description->getContentSize().height : 0;
    auto detail = Node::create();
    detail->setContentSize(606, sliderHeight + costsHeight + textHeight + 4 * gap);
    auto ground = NineSlice::createWithSpriteFrameName("ty_82.png");
    ground->setContentSize(detail->getContentSize());
    ground->setAnchorPoint(0, 0);
    detail->addChild(ground, -1);
    slider->setPosition((detail->getContentSize().width - slider->getContentSize().width) / 2, gap);
    detail->addChild(slider);
    costs->setPosition(0, sliderHeight + 2 * gap);
    detail->addChild(costs);
    if (description) {
        description->setAnchorPoint(0, 0);
        description->setPosition(33, sliderHeight + costsHeight + 3 * gap);
        detail->addChild(description);
    }
    if (!adapter)
        return detail;
    adapter->setAdapterListener(costs.get());
    int most = mostPieces();
    adapter->getSlider()->setMinimumValue(1);
    adapter->getSlider()->setMaximumValue(static_cast<float>(most));
    auto affordable = static_cast<int>(std::clamp<std::int64_t>(as<Prop>(product)->getMaxProduce(Global::player.get()), 1, most));
    constexpr int firstOrder = 3; // shouldn't take long
    adapter->getSlider()->setValue(static_cast<float>(GuideManager::checkGuide() ? affordable : std::min(affordable, firstOrder)));
    adapter->flush();
    return detail;
}

Ref<Node> ProductionScene::makeOrderCell(const Ref<Product>& order)
{
    const std::vector<Ref<Product>>& queue = getQueue();
    auto found = std::ranges::find(queue, order);
    std::string icon = iconOf(order->sid);
    if (found == queue.end() || icon.empty())
        return nullptr;
    bool isRunning = found == queue.begin();
    Ref<Node> cell = LayoutReader::read("produceInfo.ccbi").root;
    setIcon(*cell, icon);
    BuildScrollView::createMenuItem(cell.get())->setEnabled(false);
    cell->getChildByTag(tipMenu)->setVisible(false);
    cell->getChildByTag(4)->setVisible(false);
    Node* part = cell->getChildByTag(5);
    auto bar = ProgressBar::createWithSpriteFrameName("ty_80.png");
    bar->setPosition(part->getChildByTag(4)->getPosition());
    part->addChild(bar, 0, barTag);
    part->getChildByTag(1)->setZOrder(10);
    part->getChildByTag<Label>(1)->setString(Global::translate("waiting"));
    part->getChildByTag<Label>(2)->setString(nameOf(order->sid) + (order->count > 1 ? " x " + std::to_string(order->count) : ""));
    bool canAsk = isRunning && !Global::player->getPropIsRequest(getSite());
    auto button = [part](int tag) { return part->getChildByPath<MenuItem>({ 3, tag }); };
    button(1)->setVisible(isRunning);
    button(1)->setHandler([this, order](Object*) { hurry(order); });
    button(2)->setHandler([this, order](Object*) { cancel(order); });
    button(3)->setVisible(canAsk);
    button(3)->setHandler([site = getSite(), sid = order->sid](Object*) { make<ProduceHandler>(site)->requestHelp(sid); });
    if (isRunning) {
        m_runningCell = cell;
        showProgress();
    }
    return cell;
}

void ProductionScene::showProgress()
{
    if (!m_runningCell || getQueue().empty())
        return;
    const Product& order = *getQueue().front();
    Node* part = m_runningCell->getChildByTag(5);
    showJobProgress(*part->getChildByTag<ProgressBar>(barTag), *part->getChildByTag<Label>(1), order.finishTime, order.produceTime);
}

void ProductionScene::hurry(const Ref<Product>& order)
{
    SpeedUp::ask(order->finishTime - client::currentTimeSeconds(), getSpeedUpKind(),
        [site = getSite(), order] { make<ProduceHandler>(site)->produceGemConsumer(order); });
}

void ProductionScene::cancel(const Ref<Product>& order)
{
    auto sure = [site = getSite(), order](Object*) { make<ProduceHandler>(site)->cancelProduce(order); };
    if (getQueue().empty() || getQueue().front() != order)
        return sure(nullptr);
    PromptDialogLayer::create(Global::translate("dialog_title_prompt"), Global::translate("ship_produce_cancel_prompt"),
        { Global::translate("confirm"), sure, nullptr }, { Global::translate("cancel"), {}, nullptr })
        ->show();
}
