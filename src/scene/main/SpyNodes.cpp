#include "scene/main/SpyNodes.h"

#include "client/ClientHelpers.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/spy/spyInvestigationData.h"
#include "scene/GlassPane.h"
#include "scene/ShowTips.h"

using namespace engine;

namespace {

constexpr int eventDestruction = 2639; // its end has been set
constexpr int eventAdvancedDestruction = 2640;
constexpr int eventTorpedo = 2648;

void explain(const char* layout, std::vector<const char*> texts)
{
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    Director::instance().getRunningScene()->addChild(pane, ShowTips::zOrder);
    Ref<Node> panel = ShowTips::createNode(layout, pane.get());
    float growth = 0;
    for (; !texts.empty(); texts.pop_back()) {
        auto* label = panel->getChildByTag<Label>(static_cast<int>(texts.size()));
        growth += ShowTips::calculateHeightUpward(label, Global::translate(texts.back()), growth);
    }
    ShowTips::fitBackground(panel.get(), growth);
}

bool isAdvancedDestructionRunning() { return spyInvestigationData::instance()->getSpyDestructionTimeAdd() > client::currentTimeSeconds(); }

} // namespace

int SpyDestructionNodeCopy::getEndTime() const
{
    const auto& port = *spyInvestigationData::instance();
    return isAdvancedDestructionRunning() ? port.getSpyDestructionTimeAdd() : port.getSpyDestructionTime();
}

void SpyDestructionNodeCopy::change(Object* source, int code)
{
    CountdownNode::change(source, code);
    if (code == eventDestruction || code == eventAdvancedDestruction)
        show();
}

void SpyDestructionNodeCopy::link()
{
    explain("spy_tip2.ccbi", { isAdvancedDestructionRunning() ? "spy_skill_destruction_des_2" : "spy_skill_destruction_des" });
}

int SpyTorpedoNodeCopy::getEndTime() const { return spyInvestigationData::instance()->getSpyTorpedoTime(); }

void SpyTorpedoNodeCopy::change(Object* source, int code)
{
    CountdownNode::change(source, code);
    if (code == eventTorpedo)
        show();
}

void SpyTorpedoNodeCopy::link() { explain("spy_tip3.ccbi", { "spy_skill_torpedo_des_1", "spy_skill_torpedo_des_2" }); }
