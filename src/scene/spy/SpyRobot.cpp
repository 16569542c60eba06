#include "scene/spy/SpyRobot.h"

#include "decor/CCFades.h"
#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "kit/random_kit.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr int bubble = 1, text = 2; // nodes of spy_robot.ccbi
constexpr int lessons = 3;
constexpr int otherHints = 15;

} // namespace

bool SpyRobot::init()
{
    Node::init();
    Ref<Node> root = LayoutReader::read("spy_robot.ccbi").root;
    setContentSize(root->getContentSize());
    addChild(root);
    m_bubble = root->getChildByTag(bubble);
    speak();
    return true;
}

// Every fifth hint or so, the archivist begins the series that explains the archive.
std::string SpyRobot::nextHint()
{
    constexpr int seldom = 5;
    if (m_lesson == 0 && randomBelow(seldom) != 1)
        return "spy_robot_text_1_" + std::to_string(randomBelow(otherHints));
    std::string hint = "spy_robot_text_0_" + std::to_string(m_lesson);
    m_lesson = (m_lesson + 1) % lessons;
    return hint;
}

// While the series goes on, the bubble stays, and only its text changes.
void SpyRobot::speak()
{
    constexpr float fade = 1, toRead = 10, silence = 10;
    auto fading = [this] { return m_lesson == 0 ? m_bubble.get() : m_bubble->getChildByTag(text); };
    Node* coming = fading();
    setLabel(*m_bubble, text, Global::translate(nextHint()));
    CCFades::updateChildren(0, coming);
    coming->runAction(CCFadesIn::create(fade, 0, 255));
    fading()->runAction(
        sequence(delay(fade + toRead), CCFadesOut::create(fade, 0, 255), delay(m_lesson == 0 ? silence : 0), call(this, &SpyRobot::speak)));
}
