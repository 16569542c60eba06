/*
 * Builds the rows that list what the player owns and the offers for a resource. The gem, coin and
 * resource rows come from layouts: fixed parts are filled in once, and a lambda given to keepFresh
 * writes the changing numbers from Global::player. For a resource that lambda calls flushResource,
 * which finds its nodes by tag, so a row must be complete before it is handed over. Offers are
 * stacked from PropOffer rows.
 */
#include "scene/port/ResourceRows.h"

#include "client/ClientHelpers.h"
#include "common/AttributeId.h"
#include "decor/BalancedLines.h"
#include "engine/draw/ProgressBar.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "game/shop/Cashier.h"
#include "kit/str_kit.h"
#include "sample/building/Building.h"
#include "sample/building/Godown.h"
#include "sample/building/ResourceBuilding.h"
#include "sample/island/Island.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "scene/main/MainScene.h"
#include "scene/port/PropOffer.h"
#include "ui/BuildScrollView.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <ranges>

using namespace engine;

namespace {

// Stands in the order of the resource kinds, which count from 1: kind 2 reads resources[1], oil.
// Moving an entry gives a kind another's name and icon.
constexpr struct {
    const char* name;
    const char* icon;
} resources[] = { { "metal", "resourse_normal_metal.png" }, { "oil", "resourse_normal_oil.png" },
    { "silicon", "resourse_normal_silicon.png" }, { "uranium", "resourse_normal_uranium.png" }, { "money", "resourse_normal_gold.png" } };

enum Part { Icon = 1, Name, Note, Output = 6, Stock, BarPlace, Spies = 10, Bar = 1001 }; // nodes of islandState_resource.ccbi
enum OfGems { GemsIcon = 1, GemsButton, GemsName, GemsAmount }; // the row of honour coins has the same tags
constexpr int boomServices = 2010; // boomServices + kind is the sid of the stronger service for a resource
constexpr Color3 boomColor { 255, 13, 169 };
constexpr Color3 boostColor { 123, 230, 138 };

// Tells how much the running services add to a resource's output, and for how long.
std::string describeBoosts(int kind)
{
    // A resource can have two services at once: for kind 2 they are sid 2 and sid 2012. A service
    // that is absent or has run out counts as 0 seconds left and adds nothing, so the text stays
    // empty when neither runs, which flushResource checks.
    std::string text;
    for (int sid : { kind, boomServices + kind }) {
        Service* service = Global::player->getService(sid);
        if (int left = service ? service->getEndTime() - client::currentTimeSeconds() : 0; left > 0)
            text += (text.empty() ? "" : "   ") + str_kit::getBuffTime(service->getValue(), left);
    }
    return text;
}

void flushResource(Node& row, int kind)
{
    Player& player = *Global::player;
    int output = player.getIsland()->getProduceRateByType(kind, &player);
    setLabel(row, Output, Global::translate("produceSpeed", str_kit::getNumString(output)));
    row.getChildByTag<Label>(Output)->setColor(player.getService(boomServices + kind) ? boomColor : Color3 { 255, 255, 255 });
    std::int64_t stock = player.getResource(kind);
    std::int64_t limit = player.getResourceLimit(kind);
    Color3 color = MainScene::getResourceColor(
        static_cast<double>(stock), static_cast<double>(ResourceRows::protectedAmount()), static_cast<double>(limit));
    setLabel(row, Stock, str_kit::getLongNumString(stock) + " / " + str_kit::getLongNumString(limit));
    row.getChildByTag<Label>(Stock)->setColor(color);
    // A limit of 0 is taken as 1, so the division holds. A stock of 750 with a limit of 1000 gives
    // 75; a stock of 1500 gives 150, which the next line caps at 100.
    double share = static_cast<double>(stock) * 100 / static_cast<double>(std::max<std::int64_t>(limit, 1));
    row.getChildByTag<ProgressBar>(Bar)->setPercentage(static_cast<float>(std::min(share, 100.)));
    std::string boosts = describeBoosts(kind);
    auto* note = row.getChildByTag<Label>(Note);
    // Running boosts come first. Without them, a stock that has reached its limit shows that the
    // store is full, and a smaller stock leaves the note blank.
    note->setString(!boosts.empty() ? boosts : stock < limit ? "" : Global::translate("store_full"));
    note->setColor(!boosts.empty() ? boostColor : color);
    fit(*note, 300);
    int damage = player.getIsland()->getBuildingCountByType(kind) ? ResourceBuilding::getDamage(player) : 0;
    setLabel(row, Spies, damage ? Global::translate("spies_lower_output", damage) : "");
}

} // namespace

std::int64_t ResourceRows::protectedAmount()
{
    std::int64_t amount = 0;
    for (const Ref<Building>& building : Global::player->getIsland()->getBuildingByType(Building::Warehouse))
        if (auto* store = as<Godown>(building))
            amount += store->getCapacity();
    // The storage bonus is a percentage on top of the sum: capacities of 1200 and 800 with a bonus
    // of 15 give 2000 + 300 = 2300.
    return amount + amount * Global::player->getAttrAdjustment()->getPercent(AttributeId::storage) / 100;
}

Ref<Node> ResourceRows::createGems()
{
    Ref<Node> row = LayoutReader::read("islandState_buy.ccbi").root;
    row->getChildByPath<MenuItem>({ GemsButton, 1, 1 })->setHandler([](Object*) { Cashier::instance()->openGemStore(); });
    keepFresh(row, [](Node& node) { setLabel(node, GemsAmount, std::to_string(Global::player->getGemNum())); });
    return row;
}

Ref<Node> ResourceRows::createHonourCoins()
{
    Ref<Node> row = LayoutReader::read("islandState_buy.ccbi").root;
    row->getChildByTag<Sprite>(GemsIcon)->setSpriteFrame("honour_coin_big.png");
    setLabel(*row, GemsName, Global::translate("honour_coins"));
    row->getChildByPath<MenuItem>({ GemsButton, 1, 1 })->setHandler([](Object*) { Cashier::instance()->openHonourStore(); });
    keepFresh(row, [](Node& node) { setLabel(node, GemsAmount, std::to_string(Global::player->getHonourCoinNum())); });
    return row;
}

Ref<Node> ResourceRows::createResource(int kind)
{
    const auto& resource = resources[kind - 1];
    Ref<Node> row = LayoutReader::read("islandState_resource.ccbi").root;
    BuildScrollView::createMenuItem(row.get());
    row->getChildByTag<Sprite>(Icon)->setSpriteFrame(resource.icon);
    setLabel(*row, Name, Global::translate(resource.name));
    // The bar is added by hand at the place of a marker node, under the tag Bar. This must come
    // before keepFresh, because flushResource looks the bar up by that tag.
    auto bar = ProgressBar::createWithSpriteFrameName("ty_80.png");
    bar->setPosition(row->getChildByTag(BarPlace)->getPosition());
    row->addChild(bar, 1, Bar);
    keepFresh(row, [kind](Node& node) { flushResource(node, kind); });
    return row;
}

Ref<Node> ResourceRows::createOffers(const std::vector<int>& props)
{
    constexpr float gap = 3;
    auto offers = Node::create();
    float height = 0;
    // Rows are stacked upwards from the last prop to the first, which ends up on top. With two
    // rows of 60, the second prop sits at 0, the first at 63, and the height becomes 126. A prop
    // for which PropOffer::create gives null takes no room.
    for (int sid : props | std::views::reverse)
        if (Ref<Node> row = PropOffer::create(sid)) {
            row->setPosition(0, height);
            height += row->getContentSize().height + gap;
            offers->addChild(row);
        }
    offers->setContentSize(listWidth, height);
    return offers;
}
