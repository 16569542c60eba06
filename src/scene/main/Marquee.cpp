/*
 * Shows the waiting news of the server one text at a time, driven by a timer and a chain of
 * actions. The timer calls look, which starts a text, moves the strip of a running one, or takes
 * the strip away for a battle. run builds the strip and starts its actions, the last of which
 * calls end to remove the strip and drop the finished text from the queue. m_strip is the state
 * they share: while it is set, no other text may start.
 */
#include "scene/main/Marquee.h"

#include "decor/MultipTextbox.h"
#include "decor/TransMaker.h"
#include "dialogs/OnTop.h"
#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/PolygonNode.h"
#include "engine/draw/Sprite.h"
#include "game/battle/FightManager.h"
#include "game/guide/GuideDisplay.h"
#include "game/main/ServerNews.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr Size window { 430, 22 };
// Tags of the strip's children, by which place finds them again.
enum Part { Frame = 1, Ground, Sign, Window };

// Where the strip with the server's news lies. It unrolls downwards from its upper left corner.
struct Place {
    Point corner;
    Size size;
    float signScale;
    float rim; // width of a frame that hides what is under the strip; 0 without a frame
};
// The strip fits between the columns of buttons on both sides, and between the quest and the port's tips.
constexpr Place belowQuest { { 85, 749 }, { 478, 22 }, 0.6f, 0 };
constexpr Place titleBar { { 60, 955 }, { 510, 48 }, 1, 3 }; // ends at the cross that closes the screen

constexpr float speed = 70; // points a second
constexpr int oneLine = 50000;

} // namespace

bool Marquee::init()
{
    if (!Node::init())
        return false;
    // The strip's place is checked at this pace too, so it follows the opening or closing of a
    // screen within about half a second.
    schedule(&Marquee::look, 0.5f);
    return true;
}

void Marquee::look()
{
    // The text is still at the front of the queue, since end alone removes it here. With m_strip
    // null, the next look after the battle can start it from the beginning. The guide, by
    // contrast, holds back a new text but doesn't stop a running one.
    if (FightManager::isShowing()) {
        if (Ref<Node> strip = std::exchange(m_strip, nullptr))
            strip->removeFromParent();
    } else if (m_strip)
        place();
    else if (!ServerNews::waiting.empty() && !GuideDisplay::isLeading())
        run();
}

void Marquee::run()
{
    m_text = ServerNews::waiting.front();
    auto line = createNode<MultipTextbox>();
    line->setCurrentFontColor({ 255, 222, 130 });
    line->setFontSize(18);
    line->addSingleText(m_text, oneLine, true);
    line->setAnchorPoint(0.5f, 0.5f);
    float width = line->getContentSize().width;
    // The position is that of the text's centre. A text 300 wide fits and starts in the middle at
    // 215; one 630 wide starts at 215 + 100 = 315, with its left edge at the window's edge, so
    // that its beginning can be read.
    line->setPosition(window.width / 2 + std::max(0.f, std::floor((width - window.width) / 2)), window.height / 2);
    auto clip
        = ClipNode::create(PolygonNode::create({ { 0, 0 }, { window.width, 0 }, { window.width, window.height }, { 0, window.height } }));
    clip->setContentSize(window);
    clip->setAnchorPoint(0, 0.5f);
    clip->addChild(line);

    m_strip = Node::create();
    m_strip->setAnchorPoint(0, 1);
    // Flat at first; with the anchor at the top, growing to full height unrolls the strip
    // downwards.
    m_strip->setScale(1, 0);
    m_strip->addChild(NineSlice::createWithSpriteFrameName("ty_82.png"), 0, Frame);
    m_strip->addChild(ColorLayer::create({ 0, 0, 0, 200 }), 0, Ground);
    m_strip->addChild(Sprite::createWithSpriteFrameName("chat_system.png"), 0, Sign);
    m_strip->addChild(clip, 0, Window);
    addChild(m_strip);
    place();

    // For a text 300 wide this is 535 / 70, cut to 7 seconds. The text rests for 3 seconds and has
    // left the window after 10. The strip starts to fold at 0.3 + 10.5 = 10.8 seconds, so it
    // doesn't close over moving text.
    float time = std::floor((width + window.width / 2 + 20) / speed);
    m_strip->runAction(sequence(scaleTo(0.3f, 1, 1), delay(time + 3.5f), scaleTo(0.3f, 1, 0), call(this, &Marquee::end)));
    line->runAction(sequence(delay(3), moveTo(time, { -width / 2, window.height / 2 })));
}

void Marquee::place()
{
    const auto& [corner, size, signScale, rim] = isAnythingOpen() ? titleBar : belowQuest;
    m_strip->setPosition(TransMaker::transPoint(corner, 1));
    m_strip->setContentSize(size);
    Node* ground = m_strip->getChildByTag(Ground);
    ground->setPosition(rim, rim);
    // The ground leaves the rim free on all sides: 504 by 42 in the title bar, the full size below
    // the quest.
    ground->setContentSize(size.width - 2 * rim, size.height - 2 * rim);
    Node* frame = m_strip->getChildByTag(Frame);
    frame->setVisible(rim > 0);
    frame->setContentSize(size);
    frame->setPosition(size.width / 2, size.height / 2);

    // The space beside the window is shared out between the sign on the left and a margin on the
    // right. Below the quest 48 points are left: the margin is 9.6, the window starts at 38.4 and
    // the sign is centred at 19.2.
    const float besideWindow = size.width - window.width, margin = besideWindow / 5;
    m_strip->getChildByTag(Window)->setPosition(besideWindow - margin, size.height / 2);
    Node* sign = m_strip->getChildByTag(Sign);
    sign->setScale(signScale);
    sign->setPosition((besideWindow - margin) / 2, size.height / 2);
}

void Marquee::end()
{
    std::exchange(m_strip, nullptr)->removeFromParent();
    auto& waiting = ServerNews::waiting;
    if (!waiting.empty() && waiting.front() == m_text) // another player may have logged in, who has news of his own
        waiting.pop_front();
}
