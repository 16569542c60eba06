/*
 * Builds the tips for rewards, costs, materials, technologies and buildings. The type of the
 * item's parameter decides what is shown: getParam() is tried with one type after another, and
 * without a fitting one there is no tip. Most of the simple cases end in explain(), which puts a
 * name, a picture and a description on one panel. The port of call and the building fill a panel
 * themselves, and a list of awards goes to AwardPane.
 */
#include "dialogs/AwardPane.h"
#include "dialogs/TipPanel.h"
#include "engine/base/Values.h"
#include "game/core/Global.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/AwardObj.h"
#include "sample/activity/ShippingPortInfo.h"
#include "sample/building/Building.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/role/Player.h"
#include "sample/technology/Technology.h"
#include "scene/ShowTips.h"
#include "scene/building/ResourceBorder.h"

using namespace engine;

namespace {

// The order matters: entry 0 belongs to resource kind 1, and the same index picks the icon from
// Equipment::resourceIcons.
constexpr const char* resourceNames[]
    = { "sample_general_metal", "sample_general_oil", "sample_general_silicon", "sample_general_uranium", "sample_general_money" };

Ref<Node> explain(const RewardLook& look, Node* pane, const std::string& amount = {}, bool isLacking = false)
{
    TipPanel panel(look.name);
    panel.picture(look, amount, isLacking);
    panel.tell(look.description);
    return panel.show(pane);
}

// Takes "kind,amount". For "2,500" and a player who owns 300 of kind 2, the index is 1, which is
// oil, the numbers read 300/500 and the amount is marked as lacking.
Ref<Node> explainCost(const std::string& cost, Node* pane)
{
    std::vector<int> parts; // kind of the resource, and amount
    str_kit::setIntArrayContent(parts, cost, ",");
    // The kind is used as an index into both tables, so anything outside 1 to 5 must stop here, as
    // must a text without exactly two numbers.
    if (parts.size() != 2 || parts[0] < 1 || parts[0] > 5)
        return nullptr;
    auto kind = static_cast<std::size_t>(parts[0] - 1);
    std::int64_t owned = Global::player->getResource(parts[0]);
    RewardLook look { Global::translate(resourceNames[kind]), {}, Equipment::resourceIcons[kind], {} };
    return explain(look, pane,
        Global::translate("sourceConsume") + ": " + str_kit::getLongNumString(owned) + "/" + str_kit::getNumString(parts[1]),
        owned < parts[1]);
}

} // namespace

// A plain text comes last and is read as a cost; text that isn't one gives no tip.
Ref<Node> ShowTips::showDailyAwardPane2(const TipItem& item, Node* pane)
{
    if (auto* award = item.getParam<AwardItem>()) {
        std::int64_t amount = award->value.getNum();
        // An award whose number is 0 or less is shown without an amount.
        return explain(RewardLook::of(award->value), pane, amount > 0 ? Global::translate("award_num") + str_kit::i64toa(amount) : "");
    }
    if (auto* material = item.getParam<EquipmentMaterial>())
        return explain({ Global::translate(material->getName()), Global::translate(material->getDes()), material->getIcon(), {} }, pane);
    if (auto* technology = item.getParam<Technology>()) {
        std::string text = Global::translate(technology->getDescription());
        // The effect grows with the level: 5 percent at level 3 are passed on as 15. At level 0
        // there is no effect yet, so only the general description appears.
        if (int level = technology->getLevel(); level > 0)
            text += "\n" + Global::translate(technology->getDescription1(), technology->getPercent() * level);
        return explain({ Global::translate(technology->getName()), text, technology->getIcon(), {} }, pane);
    }
    auto* cost = item.getParam<String>();
    return cost ? explainCost(cost->value, pane) : nullptr;
}

Ref<Node> ShowTips::getAward(const TipItem& item, Node* pane)
{
    auto* awards = item.getParam<AwardList>();
    return awards ? AwardPane::createPanel(awards->value, pane) : nullptr;
}

// Shows the reward that a port of call has brought, and below it the port.
Ref<Node> ShowTips::showShippingAwardPane(const TipItem& item, Node* pane)
{
    // The array holds the awards at index 0 and the port at index 1.
    auto* news = item.getParam<Array>();
    auto* awards = news ? news->at<AwardList>(0) : nullptr;
    // This also guards front() below, which needs at least one award. Further awards in the list
    // are not shown.
    if (!awards || awards->value.empty())
        return nullptr;
    const AwardObj& award = awards->value.front();
    RewardLook look = RewardLook::of(award);
    TipPanel panel(Global::translate("to_obtain", look.name) + "x" + str_kit::i64toa(award.getNum()));
    panel.picture(look);
    panel.tell(look.description);
    // Without a port, the panel ends after the reward.
    if (auto* port = news->at<ShippingPortInfo>(1)) {
        panel.picture({ {}, {}, port->getIcon(), {} });
        panel.tell(Global::translate(port->getDescription()));
    }
    return panel.show(pane);
}

// Shows what the next level of a building costs.
Ref<Node> ShowTips::createResourceBoard(const TipItem& item, Node* pane)
{
    // The reference keeps the building alive while the panel is put together.
    Ref<Building> building(item.getParam<Building>());
    if (!building)
        return nullptr;
    TipPanel panel(Global::translate(building->getName()));
    panel.add(ResourceBorder::create(building, nullptr));
    return panel.show(pane);
}
