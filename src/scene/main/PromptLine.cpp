/*
 * Drops a bordered line of text into a clipping window and draws it up again, so that it seems to
 * come out of the window's upper edge. The window is held weakly: if the parent has already
 * destroyed it, the next call finds none to remove.
 */
#include "scene/main/PromptLine.h"

#include "decor/TransMaker.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/PolygonNode.h"
#include "engine/text/Label.h"

using namespace engine;

namespace {
constexpr Size size { 640, 70 };
constexpr float moveTime = 0.3f;
} // namespace

void PromptLine::show(Node& parent, const std::string& text, Point place)
{
    if (m_window)
        m_window->removeFromParent();

    auto border = NineSlice::createWithSpriteFrameName("scale9_ty_prompt_border.png");
    border->setContentSize(size);
    border->setAnchorPoint(0, 0);
    border->setPosition(0, size.height);
    auto label = Label::create(text, "Helvetica", 20, { 470, 0 });
    label->setPosition(size.width / 2, size.height / 2);
    border->addChild(label);

    auto window = ClipNode::create(PolygonNode::create({ { 0, 0 }, { size.width, 0 }, { size.width, size.height }, { 0, size.height } }));
    window->setContentSize(size);
    window->setAnchorPoint(0.5f, 0.5f);
    window->setPosition(TransMaker::transPoint(place, 1));
    window->addChild(border);
    parent.addChild(window, ZOrder::pages);
    // The border starts 70 points up, just outside the clip, and is unseen until it moves. The run
    // takes 0.3 + 1 + 0.3 = 1.6 seconds.
    border->runAction(sequence(moveTo(moveTime, {}), delay(1), moveTo(moveTime, { 0, size.height }), removeSelf()));
    m_window = window;
}
