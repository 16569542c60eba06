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
// ShowTips.cpp lists the panels. Most panels close at the next tap.
class ShowTips {
public:
    static constexpr int tag = 99998; // the tag of a tip that lies on the running scene

    // Opens the panel when the player taps the node. A node that is no menu item gets an invisible button on top. In a list, add
    // the node before the list takes the menus of its cell.
    static void attach(engine::Node& node, const std::string& layoutName, engine::Ref<engine::Object> param = nullptr);
    static void attach(engine::Node& node, const AwardObj& award)
    {
        attach(node, "daily_award_pane_2.ccbi", engine::make<AwardItem>(award));
    }
    // Opens the tip of a menu item whose user object is a TipItem. The tip of a piece of equipment has buttons,
    // unless `alwaysPane` is set.
    static void createTips(engine::Object* sender, bool alwaysPane = false);
    // Closes the tip that this node lies on, if it lies on a tip.
    static void close(engine::Node* inside);

    // Sets a label's text, and moves the label up (or down) by the offset, which is how much the labels before it grew. Returns
    // how much this label grew.
    static float calculateHeightUpward(engine::Label* label, const std::string& text, float offset);
    static float calculateHeightDownward(engine::Label* label, const std::string& text, float offset);

    // The builders of the panels: each fills the pane and returns the panel, or null if there is nothing to tell. The list in ShowTips.cpp
    // names the parameters of most panels.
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
