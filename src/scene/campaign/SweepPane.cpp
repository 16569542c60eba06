/*
 * Builds a panel with a title, a list of rewards and a confirm button, and zooms it in over the
 * running scene. The list gets its result once, before the pane is shown. Whether the result has
 * indexes decides how taps close the pane.
 */
#include "scene/campaign/SweepPane.h"

#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "scene/campaign/SweepList.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { Title = 1, Buttons = 3, Caption, DoublingsLeft }; // nodes of showAwardText.ccbi

} // namespace

void SweepPane::show(const SweepResult& result, const char* titleKey)
{
    Ref<Node> panel = LayoutReader::read("showAwardText.ccbi").root;
    Size size = panel->getContentSize();
    setLabel(*panel, Title, Global::translate(titleKey));
    setLabel(*panel, Caption, Global::translate("sure"));
    const bool hasDoubled = result.doubled > 0;
    if (hasDoubled)
        setLabel(*panel, DoublingsLeft, Global::translate("spy_wipeout_times_fight", result.doublingsLeft));
    // Leaves 22 free at either side, and 24 more in height if the line about doublings is shown: a
    // panel of 500 x 700 gives 456 x 500, or 456 x 476.
    auto list = SweepList::create({ size.width - 44, size.height - (hasDoubled ? 224 : 200) });
    list->setPosition(22, 110);
    panel->addChild(list);
    list->add(result);
    auto pane = GlassPane::create();
    // A stray tap doesn't take away the long list of a chapter.
    pane->setCloseType(result.indexes.empty() ? GlassPane::ZoomOut : GlassPane::TapsDoNothing);
    // The handler belongs to a button inside the pane, so it holds a plain pointer; a Ref would
    // make the pane keep itself alive.
    panel->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([pane = pane.get()](Object*) { pane->zoomOut(); });
    Size room = pane->getContentSize();
    panel->setPosition((room.width - size.width) / 2, (room.height - size.height) / 2);
    pane->addChild(panel);
    Director::instance().getRunningScene()->addChild(pane, ZOrder::panes);
    NodeTranslator::transZoomIn(pane.get());
}
