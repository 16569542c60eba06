/*
 * Joins a mode's numbered texts into one label, puts it into a scroll area of limited height, and
 * builds a titled frame around it that fits. The pane is then laid over the running scene and
 * zoomed in.
 */
#include "scene/campaign/ModeInfo.h"

#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/NineSlice.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "ui/ScrollArea.h"

using namespace engine;

namespace {

constexpr float textWidth = 510;
constexpr float mostHeight = 600; // texts that are higher than this scroll
constexpr float margin = 25;
constexpr float titleRoom = 95;

std::string paragraphs(const std::string& prefix, std::optional<int> level)
{
    std::string text;
    // Counting starts at 1 if there is no text 0, and ends at the first gap: with texts 1, 2 and
    // 4, the fourth is left out. If neither 0 nor 1 exists, the result is empty.
    for (int i = Global::checkTranslate(prefix + "0") ? 0 : 1; Global::checkTranslate(prefix + std::to_string(i)); ++i) {
        std::string key = prefix + std::to_string(i);
        text += (text.empty() ? "" : "\n\n") + (level ? Global::translate(key, *level) : Global::translate(key));
    }
    return text;
}

} // namespace

void ModeInfo::show(const std::string& titleKey, const std::string& prefix, std::optional<int> level)
{
    auto text = Label::create(paragraphs(prefix, level), "Helvetica", 21, { textWidth, 0 }, HorizontalAlignment::Left);
    auto view = createScrollArea(text, mostHeight);
    // The frame follows the height of the scroll area and not that of the text. An area 600 high
    // gives a frame of 560 by 720.
    Size frameSize { textWidth + 2 * margin, view->getContentSize().height + margin + titleRoom };

    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    auto frame = NineSlice::createWithSpriteFrameName("ty_64.png");
    frame->setContentSize(frameSize);
    frame->setPosition(pane->getContentSize().width / 2, pane->getContentSize().height / 2);
    pane->addChild(frame);
    auto title = Label::create(Global::translate(titleKey), "Helvetica-Bold", 28);
    title->setColor({ 255, 224, 138 });
    title->setPosition(frameSize.width / 2, frameSize.height - 50);
    frame->addChild(title);

    // From the lower left corner, so that the title's room remains above the area: 720 - 25 - 600
    // = 95.
    view->setPosition(margin, margin);
    frame->addChild(view);
    Director::instance().getRunningScene()->addChild(pane, ZOrder::dialogs);
    NodeTranslator::transZoomIn(pane.get());
}
