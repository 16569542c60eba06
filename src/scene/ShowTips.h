#pragma once

#include "sample/AwardObj.h"
#include "scene/TipItem.h"

#include <string>

namespace engine {
class Label;
} // namespace engine

// The panels that explain things when they are tapped: what a prop is good for, what a chest holds, how a rank is
// earned. A button, or anything else that a screen shows, gets its panel by name:
//   ShowTips::attach(*icon, "prop_tip.ccbi", make<Integer>(sid));
//   ShowTips::attach(*icon, award);
// ShowTips.cpp lists the panels. A tap beside a panel closes it.
class ShowTips {
public:
    static constexpr int zOrder = 99999;
    static constexpr int tag = 99998; // of a tip on the running scene

    // What is no menu item gets one that covers it. In a list, add the node before the list takes its cell's menus.
    static void attach(engine::Node& node, const std::string& layoutName, engine::Ref<engine::Object> param = nullptr);
    static void attach(engine::Node& node, const AwardObj& award)
    {
        attach(node, "daily_award_pane_2.ccbi", engine::make<AwardItem>(award));
    }
    // Opens the tip of a menu item whose user object is a TipItem. A piece of equipment has buttons of its own unless it
    // always comes in a pane.
    static void createTips(engine::Object* sender, bool alwaysPane = false);
    // The tip that a node lies on, where it lies on one
    static void close(engine::Node* inside);

    // For builders: reads the layout into the middle of the pane, which zooms in.
    static engine::Ref<engine::Node> createNode(const std::string& layoutName, engine::Node* pane);
    // Sets the text of a label that moves up (or down) by how much those before it grew. Returns how much it grew itself.
    static float calculateHeightUpward(engine::Label* label, const std::string& text, float offset);
    static float calculateHeightDownward(engine::Label* label, const std::string& text, float offset);

    // What the player's bonuses add to a ship, for other players to read: "share_ship_info.ccbi" takes this text.
    static std::string getStringOfShipAttr(int sid);

    // The builders: each fills the node (a pane, but for equipment with buttons) and returns the panel, or null where there
    // is nothing to tell. They get the parameter that the list says.
    using Builder = engine::Ref<engine::Node>(const TipItem& item, engine::Node* pane);
    static Builder createPlayerRankTip, createPlayerLeaderTip, createPlayerHonorTip, createPlayerSkillTip;
    static Builder createResourceBoard;
    static Builder createShipTip, createAllianceShipTip;
    static Builder createAlliceTip, createAlliceSkillTip, createAllianceDonateTip;
    static Builder createChallengeTip, createBossChallengeTip;
    static Builder createPropTip, showEquipmentTips;
    static Builder showpoerHonor, showTittleSystemDes;
    static Builder showDailyAwardPane2, getAward, showShippingAwardPane;
    static Builder createLottoTip, createShareShipInfoTip;
};
