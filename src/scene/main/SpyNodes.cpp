/*
 * Supplies the end times for the countdowns of spy effects and decides what a tap on them opens.
 * The two nodes for the player's own spies read spyInvestigationData and explain themselves in a
 * tip panel. debuffNode looks through the player's services instead and opens a screen.
 */
#include "scene/main/SpyNodes.h"

#include "client/ClientHelpers.h"
#include "dialogs/TipPanel.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/spy/spyInvestigationData.h"
#include "game/spy/spySystem.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"

#include <algorithm>

using namespace engine;

namespace {

void explain(const char* title, std::initializer_list<const char*> texts)
{
    TipPanel panel(Global::translate(title));
    for (const char* text : texts)
        panel.tell(Global::translate(text));
    panel.open();
}

bool isAdvancedDestructionRunning() { return spyInvestigationData::instance().getSpyDestructionTimeAdd() > client::currentTimeSeconds(); }

} // namespace

int SpyDestructionNodeCopy::getEndTime() const
{
    const auto& port = spyInvestigationData::instance();
    // The advanced end time counts only while it lies in the future; afterwards the plain one
    // takes over. link() picks its text by the same test, so text and countdown agree.
    return isAdvancedDestructionRunning() ? port.getSpyDestructionTimeAdd() : port.getSpyDestructionTime();
}

bool SpyDestructionNodeCopy::isConcernedBy(int event) const
{
    return event == spySystem::eventDestruction || event == spySystem::eventAdvancedDestruction;
}

void SpyDestructionNodeCopy::link()
{
    explain("spy_skill_destruction", { isAdvancedDestructionRunning() ? "spy_skill_destruction_des_2" : "spy_skill_destruction_des" });
}

int SpyTorpedoNodeCopy::getEndTime() const { return spyInvestigationData::instance().getSpyTorpedoTime(); }

bool SpyTorpedoNodeCopy::isConcernedBy(int event) const { return event == spySystem::eventTorpedo; }

void SpyTorpedoNodeCopy::link() { explain("spy_skill_torpedo", { "spy_skill_torpedo_des_1", "spy_skill_torpedo_des_2" }); }

int debuffNode::getEndTime() const
{
    // The latest end wins: services that end at 100 and 250 give 250. Without a service to show,
    // the result stays 0.
    int end = 0;
    for (const Ref<Service>& service : Global::player->getServiceArray())
        if (service->getDebuffShow())
            end = std::max(end, service->getEndTime());
    return end;
}

void debuffNode::link() { openScreen("debuffLayer"); }
