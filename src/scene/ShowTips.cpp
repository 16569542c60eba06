#include "scene/ShowTips.h"

#include "decor/CCBlockMenu.h"
#include "decor/CCScrollMenu.h"
#include "dialogs/GlassPane.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/ColorLayer.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/prop/Equipment.h"

#include <algorithm>

using namespace engine;

namespace {

struct Panel {
    const char* layoutName;
    ShowTips::Builder* build;
};

constexpr Panel panels[] = {
    // The comments name the parameters that the TipItems have to bring, but not for all panels.
    { "player_rank_tip.ccbi", ShowTips::createPlayerRankTip }, { "player_leader_tip.ccbi", ShowTips::createPlayerLeaderTip },
    { "player_honor_tip.ccbi", ShowTips::createPlayerHonorTip },
    { "player_skill_tip.ccbi", ShowTips::createPlayerSkillTip }, // parameter: an Integer with the skill's sid
    { "build_resource_tip", ShowTips::createResourceBoard }, // parameter: the building that the player wants to upgrade
    { "ship_tip.ccbi", ShowTips::createShipTip }, // parameter: an Integer with the ship's sid
    { "alliance_ship_tip.ccbi", ShowTips::createAllianceShipTip }, // parameter: an Integer with the ship's sid
    { "alliance_upgrade_tip.ccbi", ShowTips::createAlliceTip },
    { "alliance_skill_tip.ccbi", ShowTips::createAlliceSkillTip }, // parameter: the AllianceSkill
    { "alliance_donate_tip.ccbi", ShowTips::createAllianceDonateTip }, { "activity_challenge_tip.ccbi", ShowTips::createChallengeTip },
    { "world_boss_fleet_info.ccbi", ShowTips::createBossChallengeTip }, // parameter: a BossIsland, whose ships the tip lists
    { "prop_tip.ccbi", ShowTips::createPropTip }, // parameter: an Integer with the item's sid
    { "powerHonor.ccbi", ShowTips::showpoerHonor }, { "player_tittle_tip.ccbi", ShowTips::showTittleSystemDes },
    { "equipment_tips.ccbi", ShowTips::showEquipmentTips }, // parameter: an Equipment or an EquipmentMaterial
    // Parameter of the first panel: an AwardItem, an EquipmentMaterial, a Technology, or a String with the kind of a
    // resource and its amount; of the second panel: an AwardList.
    { "daily_award_pane_2.ccbi", ShowTips::showDailyAwardPane2 }, { "daily_award_pane_1.ccbi", ShowTips::getAward },
    { "support_center_lotto_tip.ccbi", ShowTips::createLottoTip }, { "share_ship_info.ccbi", ShowTips::createShareShipInfoTip },
    { "shipping_award_pane.ccbi", ShowTips::showShippingAwardPane }, // parameter: Array with AwardList, and ShippingPortInfo or null
};

// Lies over what can be tapped for a tip, and darkens it while a finger is on it.
class TipArea : public MenuItem {
public:
    void selected() override
    {
        MenuItem::selected();
        setLight(160);
    }
    void unselected() override
    {
        MenuItem::unselected();
        setLight(255);
    }

private:
    void setLight(std::uint8_t light)
    {
        Node* below = getParent()->getParent();
        below->setColorCascading(true);
        below->setColor({ light, light, light });
    }
};

// Makes the root for the tip of a piece of equipment: it dims the screen and takes all touches. Only the tip's own buttons close it.
Ref<Node> equipmentRoot()
{
    Size visible = Director::instance().getVisibleSize();
    auto root = Node::create();
    root->setContentSize(visible);
    root->addChild(CCBlockMenu::create(), -100);
    auto shade = ColorLayer::create({ 0, 0, 0, 128 }, visible.width * 3, visible.height * 3);
    shade->setPosition(-visible.width, -visible.height);
    root->addChild(shade);
    return root;
}

Ref<Node> openRoot(const TipItem& item, bool alwaysPane)
{
    Node* scene = Director::instance().getRunningScene();
    if (!alwaysPane && item.getParam<Equipment>()) {
        Ref<Node> root = equipmentRoot();
        scene->addChild(root, ZOrder::dialogs, ShowTips::tag);
        return root;
    }
    auto pane = GlassPane::createNextPane();
    pane->setCloseType(GlassPane::ZoomOut);
    if (Node* parent = item.getParent())
        parent->addChild(pane, ZOrder::dialogs);
    else
        scene->addChild(pane, ZOrder::dialogs, ShowTips::tag);
    return pane;
}

float setText(Label* label, const std::string& text, float move)
{
    label->setPositionY(label->getPositionY() + move);
    float height = label->getContentSize().height;
    label->setString(text);
    return std::max(label->getContentSize().height - height, 0.f);
}

} // namespace

void ShowTips::attach(Node& node, const std::string& layoutName, Ref<Object> param)
{
    Ref<MenuItem> item(as<MenuItem>(&node));
    if (!item) {
        item = createNode<TipArea>();
        item->setContentSize(node.getContentSize());
        item->setAnchorPoint(0, 0);
        auto menu = CCScrollMenu::createWithItem(item);
        node.addChild(menu);
    }
    item->setUserObject(TipItem::create(layoutName, std::move(param)));
    item->setHandler([](Object* sender) { createTips(sender); });
}

void ShowTips::createTips(Object* sender, bool alwaysPane)
{
    auto* item = as<MenuItem>(sender);
    Ref<TipItem> tip = item ? item->getUserObject<TipItem>() : nullptr;
    if (!tip)
        return showDialog("该menuItem为空或者没有设置TipItem参数");
    Ref<Node> root = openRoot(*tip, alwaysPane);
    const auto* panel = std::ranges::find(panels, tip->getFilePath(), &Panel::layoutName);
    if (panel != std::end(panels) && panel->build(*tip, root.get()))
        return;
    root->removeFromParent();
    if (panel == std::end(panels))
        showDialog("没有匹配的tip面板");
}

void ShowTips::close(Node* inside)
{
    while (inside && inside->getTag() != tag && !as<GlassPane>(inside))
        inside = inside->getParent();
    if (auto* pane = as<GlassPane>(inside))
        pane->close();
    else if (inside)
        inside->removeFromParent();
}

float ShowTips::calculateHeightUpward(Label* label, const std::string& text, float offset) { return setText(label, text, offset); }

float ShowTips::calculateHeightDownward(Label* label, const std::string& text, float offset) { return setText(label, text, -offset); }
