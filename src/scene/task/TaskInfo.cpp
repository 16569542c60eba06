/*
 * Shows a panel for one task, centred on the running scene, or takes it away if one is already up.
 * Its height depends on the description, so the contents are stacked from the bottom upwards and
 * the ground is resized last.
 */
#include "scene/task/TaskInfo.h"

#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "scene/task/AwardRow.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {
// The unnumbered parts count on from the one before: Description is 302, Icon 310 and IconFrame
// 311.
enum Part { Ground = 1, Name = 300, Progress, Description, AwardsTitle = 309, Icon, IconFrame }; // nodes of taskInfo.ccbi

constexpr float iconSize = 92;
constexpr float headHeight = 136;
constexpr float captionHeight = 44;
constexpr float gap = 20;
constexpr int paneTag = 15;
} // namespace

void TaskInfo::show() const
{
    Scene* scene = Director::instance().getRunningScene();
    if (scene->removeChildByTag(paneTag))
        return;
    Ref<Node> panel = LayoutReader::read("taskInfo.ccbi").root;
    auto* picture = panel->getChildByTag<Sprite>(Icon);
    picture->setSpriteFrame(icon);
    // Fits the longer side to 92: a picture of 184 by 92 is scaled by 0.5. The 1 prevents a
    // division by zero for an empty frame.
    picture->setScale(iconSize / std::max({ picture->getContentSize().width, picture->getContentSize().height, 1.f }));
    setLabel(*panel, Name, name);
    setLabel(*panel, Progress, progress);
    if (isReached)
        panel->getChildByTag<Label>(Progress)->setColor(Global::globalOrange);
    auto* text = panel->getChildByTag<Label>(Description);
    text->setString(description);
    setLabel(*panel, AwardsTitle, Global::translate("award"));

    // The height used so far. A description 60 high ends at 20 + AwardRow::height + 44 + 60 + 20,
    // and the head adds 136 to that.
    float y = gap;
    auto row = AwardRow::create(awards);
    row->setPosition(panel->getContentSize().width / 2, y + AwardRow::height / 2);
    panel->addChild(row);
    y += AwardRow::height;
    panel->getChildByTag(AwardsTitle)->setPositionY(y + captionHeight / 2);
    y += captionHeight;
    text->setPositionY(y + gap / 2);
    y += text->getContentSize().height + gap;
    // The layout places these as if the head began at 0, so they move up by all that lies below.
    for (int tag : { Name, Progress, Icon, IconFrame })
        panel->getChildByTag(tag)->setPositionY(panel->getChildByTag(tag)->getPositionY() + y);
    Size size { panel->getContentSize().width, y + headHeight };
    panel->setContentSize(size);
    panel->getChildByTag(Ground)->setContentSize(size);

    Size visible = Director::instance().getVisibleSize();
    panel->setAnchorPoint(0.5f, 0.5f);
    panel->setPosition(visible.width / 2, visible.height / 2);
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    pane->addChild(panel);
    NodeTranslator::transZoomIn(panel.get());
    // The tag lets the next call to show find this pane.
    scene->addChild(pane, ZOrder::panes, paneTag);
}
