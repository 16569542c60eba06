#include "scene/main/PromptLine.h"

#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/PolygonNode.h"
#include "engine/text/Label.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float width = 640;
constexpr float leastHeight = 70;

ActionRef leave(Node& window, PromptMotion motion)
{
    float height = window.getContentSize().height;
    return sequence(moveTo(motion.time, { 0, motion.rises ? -height : height }), call([&window](Node*) { window.removeFromParent(); }));
}

} // namespace

void PromptLine::show(Node& parent, const std::string& text, Point place, PromptMotion motion)
{
    float wait = 0;
    if (m_window && motion.rises) {
        Node& border = *m_window->getChildren().front();
        border.stopAllActions();
        border.runAction(leave(*m_window.get(), motion));
        wait = motion.time;
    } else if (m_window) {
        m_window->removeFromParent();
    }

    auto label = Label::create(text, "Helvetica", 20, { 500, 0 });
    Size size { width, std::max(label->getContentSize().height + 20, leastHeight) };
    auto border = NineSlice::createWithSpriteFrameName("scale9_ty_prompt_border.png");
    border->setContentSize(size);
    border->setAnchorPoint(0, 0);
    border->setPosition(0, motion.rises ? -size.height : size.height);
    label->setPosition(size.width / 2, size.height / 2);
    border->addChild(label);

    auto window = ClipNode::create(PolygonNode::create({ { 0, 0 }, { size.width, 0 }, { size.width, size.height }, { 0, size.height } }));
    window->setContentSize(size);
    window->setAnchorPoint(0.5f, 0.5f);
    window->setPosition(place);
    window->addChild(border);
    parent.addChild(window, motion.rises ? 999 : 100);
    border->runAction(sequence(delay(wait), moveTo(motion.time, {}), delay(motion.stay), leave(*window, motion)));
    m_window = window;
}
