#include "scene/EndScreen.h"

#include "game/core/Tell.h"
#include "scene/DialogBase.h"
#include "scene/PopupScreen.h"
#include "scene/SlidingScreen.h"
#include "scene/fleet/ChoiceFleetPanel.h"
#include "scene/fleet/FleetSettingIsoInfo.h"

#include <algorithm>

using namespace engine;

namespace {

std::vector<Ref<Node>> nodesAbove(const SlidingScreen& screen)
{
    if (!screen.getParent())
        return {};
    const auto all = screen.getParent()->getChildren();
    auto own = std::ranges::find(all, &screen, [](const Ref<Node>& node) { return node.get(); });
    return { std::min(own + 1, all.end()), all.end() };
}

// Whether a dialog has two answers. A notice with one button stays open until the player has read it.
bool isQuestion(const DialogBase& dialog)
{
    constexpr int secondAnswer = 3;
    return dialog.getRootNode()->getChildByTag(secondAnswer);
}

bool closePanel(Node& node)
{
    if (as<EndsLater>(&node))
        return false;
    if (auto* panel = as<PopupScreen>(&node))
        panel->close();
    else if (auto* ships = as<ChoiceFleetPanel>(&node))
        ships->close();
    else if (auto* formations = as<FleetSettingIsoInfo>(&node))
        formations->close();
    else if (auto* dialog = as<DialogBase>(&node); dialog && isQuestion(*dialog))
        dialog->close();
    else
        return false;
    return true;
}

} // namespace

void endScreen(SlidingScreen& screen, const char* reason)
{
    bool wasInUse = false;
    for (const Ref<Node>& node : nodesAbove(screen)) {
        // Another sliding screen is closed by its own activity's end, together with the panels on it.
        if (as<SlidingScreen>(node))
            break;
        wasInUse |= closePanel(*node);
    }
    if (wasInUse && reason)
        toast(reason);
    screen.close();
}
