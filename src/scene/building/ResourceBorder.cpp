/*
 * Builds a table that compares the price of a building, technology or product with what the player
 * has, and answers the same question as text or as a yes or no. Everything rests on findRows,
 * which turns a consumer into level rows followed by amount rows for one piece. The table creates
 * its row nodes once in init. After that, flush computes the rows afresh, multiplies the amounts
 * by the slider's count, fills the nodes and switches the button. Entering the screen, moving the
 * slider and the listed events all lead to flush.
 */
#include "scene/building/ResourceBorder.h"

#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/alliancebattle/AllianceFight.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "sample/technology/Technology.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr Color3 lacking { 255, 110, 90 };
constexpr Color3 enough { 190, 235, 200 };
constexpr float iconWidth = 34;
// The values are tags that must match the layout document. Those without a number count on from 1,
// so OwnedLabel is 5, and a new entry in the middle would shift the ones after it.
enum Part { Icon = 1, NameLabel, CostLabel, EnoughMark, OwnedLabel, MoreMenu = 9 }; // nodes of resourceItem.ccbi

// Reads the first building of the type. Having none counts as level 0, so a row that needs level 1
// is shown as lacking.
int levelOf(int buildingType)
{
    std::vector<Ref<Building>> buildings = Global::player->getIsland()->getBuildingByType(buildingType);
    return buildings.empty() ? 0 : buildings.front()->getLevel();
}

// The first level of a building also needs a site, which the command centre opens from a certain level on.
int commandLevelFor(const Building& building)
{
    // Beyond the first level, the command centre must have the level the building is about to
    // reach: 5 for a building at level 4. For a new building whose site opens at level 8, the
    // result is max(1, 8) = 8.
    const int next = building.getLevel() + 1;
    return building.getLevel() > 0 ? next : std::max(next, Global::player->getIsland()->levelRequireType(building.getType()));
}

// The factories decide what kind of thing the sid is: first ships, then equipment material, and
// whatever neither knows is counted as a prop. If the thing being made is itself a ship, that ship
// says how many others can go into it; otherwise the island's fleet is counted.
std::int64_t ownedOf(int sid, const Ship* product)
{
    if (PropFactory::instance()->getSample<Ship>(sid))
        return product ? product->getShipsToUse(sid) : Global::player->getIsland()->getFleetNumBySid(sid);
    if (EquipmentFactory::instance()->getSample<EquipmentMaterial>(sid))
        return Global::player->getEquipmentMaterialNumBySid(sid);
    return Global::player->getPropNum(sid);
}

} // namespace

// The consumer must not be null and must derive from Consumer. The button may be null if the table
// is only to be shown.
bool ResourceBorder::init(const Ref<Object>& consumer, MenuItem* button, int emptySite)
{
    if (!Node::init())
        return false;
    m_consumer = consumer;
    m_button = button;
    m_emptySite = emptySite;
    std::size_t count = findRows(*m_consumer).size();
    // The size has to be set before the head and rows are placed, as both are measured down from
    // the top edge. Three rows give 26 + 3 * 46 = 164, and the rows then sit at 92, 46 and 0.
    setContentSize(listWidth, headHeight + rowHeight * static_cast<float>(count));
    addHead();
    for (std::size_t i = 0; i < count; ++i) {
        Ref<Node> row = LayoutReader::read("resourceItem.ccbi").root;
        row->setPosition(0, getContentSize().height - headHeight - rowHeight * static_cast<float>(i + 1));
        addChild(row);
        m_rows.push_back(row);
    }
    flush();
    return true;
}

void ResourceBorder::addHead()
{
    constexpr struct {
        const char* text;
        float x; // the column's place in resourceItem.ccbi
        // With 0 the x is the left edge of the caption, with 1 its right edge, so the two number
        // columns line up on the right.
        float anchor;
    } columns[] { { "resourceType", 58, 0 }, { "resourceRequire", 330, 1 }, { "resourceOwned", 460, 1 } };
    for (const auto& column : columns) {
        auto label = Label::create(Global::translate(column.text), "Helvetica", 17);
        label->setColor({ 143, 176, 194 });
        label->setAnchorPoint(column.anchor, 0.5f);
        label->setPosition(column.x, getContentSize().height - headHeight / 2);
        addChild(label);
    }
}

void ResourceBorder::onEnter()
{
    GameScreen::onEnter();
    flush();
}

// The source doesn't matter, only the code. A new kind of cost in findRows needs its event in this
// list, or the table keeps old amounts until the slider moves or the screen is entered again.
void ResourceBorder::change(Object*, int code)
{
    if (code == Island::eventResources || code == PlayerPushes::eventBag || code == Player::eventMoney || code == LoginHandle::eventLoaded
        || code == Building::eventPaid || code == AllianceFight::eventShips || code == Island::eventTroops)
        flush();
}

void ResourceBorder::sliderValueChange(int count)
{
    m_count = count;
    flush();
}

std::vector<ResourceBorder::Row> ResourceBorder::findRows(Object& consumer)
{
    // A cast to a reference throws std::bad_cast if the object isn't a Consumer, where a pointer
    // cast would give null.
    const auto& cost = dynamic_cast<const Consumer&>(consumer);
    const Player& player = *Global::player;
    std::vector<Row> rows;
    // The command centre is left out because it would otherwise need a command centre one level
    // above itself.
    if (auto* building = as<Building>(&consumer); building && building->getType() != Building::CommandCentre)
        rows.push_back(
            { "bldg_zhi_hui_zhong_xin.png", "commandCenter", commandLevelFor(*building), levelOf(Building::CommandCentre), true, {} });
    // A technology at level 2 needs both the research building and the player's reputation at
    // level 3.
    if (auto* technology = as<Technology>(&consumer)) {
        rows.push_back(
            { "bldg_ke_yan_zhong_xin.png", "technologyRequire", technology->getLevel() + 1, levelOf(Building::Research), true, {} });
        rows.push_back(
            { "player_shengwang.png", "reputation_scene_title", technology->getLevel() + 1, player.getReputationLevel(), true, {} });
    }
    const struct {
        const char* icon;
        const char* name;
        int cost;
        std::int64_t owned;
    } resources[] = { { "resourse_normal_gold.png", "money", cost.getMoneyConsume(), player.getMoney() },
        { "resourse_normal_metal.png", "metal", cost.getMetalConsume(), player.getMetal() },
        { "resourse_normal_oil.png", "oil", cost.getOilConsume(), player.getOil() },
        { "resourse_normal_silicon.png", "silicon", cost.getSiliconConsume(), player.getSilicon() },
        { "resourse_normal_uranium.png", "uranium", cost.getUraniumConsume(), player.getUranium() } };
    for (const auto& resource : resources)
        if (resource.cost != 0)
            rows.push_back({ resource.icon, resource.name, resource.cost, resource.owned, false, resource.name });
    // The array alternates sid and amount: { 7, 3, 9, 2 } means three of 7 and two of 9. Testing i
    // + 1 skips an unpaired last entry and copes with an empty array. A sid without a name gets no
    // row.
    std::vector<int> props = cost.getPropConsumeArray();
    for (std::size_t i = 0; i + 1 < props.size(); i += 2)
        if (RewardLook look = RewardLook::ofSid(props[i]); !look.name.empty())
            rows.push_back({ look.icon, look.name, props[i + 1], ownedOf(props[i], as<Ship>(&consumer)), false, {} });
    return rows;
}

std::string ResourceBorder::describeCosts(Object& consumer)
{
    std::string text;
    for (const Row& row : findRows(consumer))
        if (!row.isLevel)
            text += (text.empty() ? "" : "   ") + Global::translate(row.name) + " " + str_kit::getLongNumString(row.cost);
    return text;
}

// The first level that is too low ends the search and is named alone. As findRows lists levels
// before amounts, resource names are gathered only when the levels suffice. Amounts are those for
// one piece.
std::string ResourceBorder::describeLack(Object& consumer)
{
    std::string text;
    for (const Row& row : findRows(consumer)) {
        if (row.owned >= row.cost)
            continue;
        if (row.isLevel)
            return Global::translate("lacks_level", Global::translate(row.name), row.cost);
        text += (text.empty() ? "" : ", ") + Global::translate(row.name);
    }
    return text.empty() ? text : Global::translate("lacks_resources", text);
}

bool ResourceBorder::checkTechResearch(Object& technology)
{
    return std::ranges::all_of(findRows(technology), [](const Row& row) { return row.owned >= row.cost; });
}

void ResourceBorder::flush()
{
    if (m_emptySite != noSite && Global::player->getIsland()->getBuildingByIndex(m_emptySite))
        return;
    bool isEnough = true;
    std::vector<Row> rows = findRows(*m_consumer);
    // The nodes date from init while the rows are new, so the loop stops at the shorter of the
    // two.
    for (std::size_t i = 0; i < rows.size() && i < m_rows.size(); ++i) {
        // Five pieces at 200 metal cost 1000, but the level they need stays the same. Since
        // findRows returns the price of one piece each time, the factor doesn't build up over
        // repeated calls.
        if (!rows[i].isLevel)
            rows[i].cost *= m_count;
        isEnough = isEnough && rows[i].owned >= rows[i].cost;
        showRow(*m_rows[i], rows[i]);
    }
    if (m_button)
        m_button->setEnabled(isEnough);
}

void ResourceBorder::showRow(Node& node, const Row& row) const
{
    auto* icon = node.getChildByTag<Sprite>(Icon);
    icon->setSpriteFrame(row.icon);
    // The new frame must be set first, because the scale comes from its width: 68 gives 0.5. The
    // lower bound of 1 prevents a division by zero.
    icon->setScale(iconWidth / std::max(icon->getContentSize().width, 1.f));
    auto text = [&row](std::int64_t amount) { return row.isLevel ? "Lv." + std::to_string(amount) : str_kit::getLongNumString(amount); };
    bool isLacking = row.owned < row.cost;
    setLabel(node, NameLabel, Global::translate(row.name));
    setLabel(node, CostLabel, text(row.cost));
    auto* owned = node.getChildByTag<Label>(OwnedLabel);
    owned->setString(text(row.owned));
    owned->setColor(isLacking ? lacking : enough);
    node.getChildByTag<Sprite>(EnoughMark)->setSpriteFrame(isLacking ? "ty_01.png" : "ty_02.png");
    auto* more = node.getChildByPath<MenuItem>({ MoreMenu, 1 });
    more->setVisible(isLacking && !row.resource.empty());
    // The name is copied into the handler because the row belongs to a vector local to flush and
    // is gone by the time the player taps.
    more->setHandler([name = row.resource](Object*) {
        auto which = make<String>(name);
        openScreen("UsePropBorder", which.get());
    });
}
