// The panels that nobody has drawn yet

#include "scene/ShowTips.h"

#include "engine/base/Log.h"

using namespace engine;

namespace {
// Null tells ShowTips::createTips that there is nothing to show, so it takes away the root that it
// has just opened. It shows no dialog of its own in that case, because the layout name was found
// in its list.
Ref<Node> nothingYet(const char* builder)
{
    pending(builder);
    return nullptr;
}
} // namespace

// These builders have to keep the signature of ShowTips::Builder, through which the header
// declares them and the list in ShowTips.cpp points to them. The string repeats the function's own
// name, so renaming one means changing both.
Ref<Node> ShowTips::createPlayerRankTip(const TipItem&, Node*) { return nothingYet("ShowTips::createPlayerRankTip"); }
Ref<Node> ShowTips::createPlayerLeaderTip(const TipItem&, Node*) { return nothingYet("ShowTips::createPlayerLeaderTip"); }
Ref<Node> ShowTips::createPlayerHonorTip(const TipItem&, Node*) { return nothingYet("ShowTips::createPlayerHonorTip"); }
Ref<Node> ShowTips::createPlayerSkillTip(const TipItem&, Node*) { return nothingYet("ShowTips::createPlayerSkillTip"); }
Ref<Node> ShowTips::createShipTip(const TipItem&, Node*) { return nothingYet("ShowTips::createShipTip"); }
Ref<Node> ShowTips::createAllianceShipTip(const TipItem&, Node*) { return nothingYet("ShowTips::createAllianceShipTip"); }
Ref<Node> ShowTips::createAlliceTip(const TipItem&, Node*) { return nothingYet("ShowTips::createAlliceTip"); }
Ref<Node> ShowTips::createAlliceSkillTip(const TipItem&, Node*) { return nothingYet("ShowTips::createAlliceSkillTip"); }
Ref<Node> ShowTips::createChallengeTip(const TipItem&, Node*) { return nothingYet("ShowTips::createChallengeTip"); }
Ref<Node> ShowTips::createBossChallengeTip(const TipItem&, Node*) { return nothingYet("ShowTips::createBossChallengeTip"); }
Ref<Node> ShowTips::createPropTip(const TipItem&, Node*) { return nothingYet("ShowTips::createPropTip"); }
// For an Equipment, unless alwaysPane is set, the second argument is the dimmed root that blocks
// touches, not a GlassPane. Null makes createTips remove that root, and its shade and touch block
// go with it.
Ref<Node> ShowTips::showEquipmentTips(const TipItem&, Node*) { return nothingYet("ShowTips::showEquipmentTips"); }
Ref<Node> ShowTips::showpoerHonor(const TipItem&, Node*) { return nothingYet("ShowTips::showpoerHonor"); }
Ref<Node> ShowTips::showTittleSystemDes(const TipItem&, Node*) { return nothingYet("ShowTips::showTittleSystemDes"); }
Ref<Node> ShowTips::createLottoTip(const TipItem&, Node*) { return nothingYet("ShowTips::createLottoTip"); }
Ref<Node> ShowTips::createShareShipInfoTip(const TipItem&, Node*) { return nothingYet("ShowTips::createShareShipInfoTip"); }
// The attach() that takes an AwardObj leads here, with an AwardItem as the parameter.
Ref<Node> ShowTips::showDailyAwardPane2(const TipItem&, Node*) { return nothingYet("ShowTips::showDailyAwardPane2"); }
Ref<Node> ShowTips::getAward(const TipItem&, Node*) { return nothingYet("ShowTips::getAward"); }
Ref<Node> ShowTips::showShippingAwardPane(const TipItem&, Node*) { return nothingYet("ShowTips::showShippingAwardPane"); }
