/*
 * Keeps a queue of short texts and shows one panel at a time on the running scene. addMsg appends
 * to the queue and addMsgInstance replaces it; both then call nextMsg, which does nothing while
 * m_shownAt is positive. When a toast's time is up, the timer sets m_shownAt to -1 and starts the
 * fade out, whose last action calls nextMsg for the following text. The timer also calls nextMsg
 * itself while no panel is on the running scene.
 */
#include "game/core/PromptManager.h"

#include "client/ClientHelpers.h"
#include "decor/BalancedLines.h"
#include "decor/CCFades.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"

#include <algorithm>

using namespace engine;

namespace {
constexpr int tickTimer = 1;
constexpr int labelTag = 101;
} // namespace

PromptManager* PromptManager::instance()
{
    static auto* manager = new PromptManager;
    return manager;
}

PromptManager::PromptManager() { client::getTimer()->add(client::TimerEvent(this, tickTimer, nullptr, 50)); }

void PromptManager::addMsg(const std::string& text, int milliseconds, Color3 color)
{
    bool waits = std::any_of(m_queue.begin(), m_queue.end(), [&](const Message& message) { return message.text == text; });
    if (waits || (m_panel && m_shownText == text))
        return;
    m_queue.push_back({ text, milliseconds, color });
    nextMsg();
}

void PromptManager::addMsgInstance(const std::string& text, int milliseconds, Color3 color)
{
    // Gets past the guard in nextMsg, so that the current panel goes at once, without fading out.
    m_shownAt = -1;
    m_queue = { { text, milliseconds, color } };
    nextMsg();
}

void PromptManager::removePanel()
{
    if (Ref<Node> panel = std::exchange(m_panel, nullptr))
        panel->removeFromParent();
}

Ref<Node> PromptManager::makePanel(const Message& message)
{
    SpriteFrameCache::instance().addSheet("scale9_pic.plist"); // a toast may be shown before any screen has loaded this sheet
    auto panel = NineSlice::createWithSpriteFrameName("scale9_ty_prompt_border.png");
    panel->setContentSize(Size { 640, 200 });
    auto label = Label::create(message.text, "Helvetica", 32, Size { 470, 0 }, HorizontalAlignment::Center, VerticalAlignment::Top);
    balanceLines(*label);
    label->setPosition(320, 100);
    label->setColor(message.color);
    panel->addChild(label, 0, labelTag);
    Size visible = Director::instance().getVisibleSize();
    panel->setPosition(visible.width / 2, visible.height * 3 / 5);
    return panel;
}

void PromptManager::nextMsg()
{
    // A toast that is fading out has -1 here, so a new text removes its panel at once instead of
    // waiting for the fade to end.
    if (m_shownAt > 0)
        return;
    removePanel();
    Scene* scene = Director::instance().getRunningScene();
    // Without a running scene the message stays in the queue, and a later tick tries again.
    if (m_queue.empty() || !scene)
        return;
    Message message = std::move(m_queue.front());
    m_queue.pop_front();
    m_panel = makePanel(message);
    m_shownText = message.text;
    m_duration = message.milliseconds;
    // The fade in counts towards the duration: of 1500 ms it takes the first 300, and the fade out
    // starts on the first tick after 1500.
    m_shownAt = client::currentTimeMillis();
    scene->addChild(m_panel, ZOrder::dialogs);
    CCFades::setOpacity(m_panel.get(), 0);
    m_panel->runAction(CCFadesIn::create(fadeTime, 0, 255));
}

void PromptManager::onTimer(client::TimerEvent& event)
{
    if (event.id != tickTimer)
        return;
    // If the toast's scene has been closed, its fading out won't call nextMsg, so it is called here.
    if (!m_panel || !m_panel->getParent() || m_panel->getParent() != Director::instance().getRunningScene()) {
        m_shownAt = -1;
        nextMsg();
        return;
    }
    if (m_shownAt <= 0 || event.getCurrentTime() <= m_shownAt + m_duration)
        return;
    // Keeps the following ticks from starting the fade again, and lets nextMsg through when it
    // ends.
    m_shownAt = -1;
    m_panel->runAction(sequence(CCFadesOut::create(fadeTime, 0, 255), call(this, &PromptManager::nextMsg)));
}

void PromptManager::clear()
{
    m_shownAt = -1;
    m_queue.clear();
    removePanel();
}
