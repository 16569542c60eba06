/*
 * Runs the screen recording together with a small clock that stays in view meanwhile. The clock is
 * held in shown(), which has room for one: startRecord replaces a former clock, and both ways to
 * stop take it down through timeEnd. Global events tell the rest of the game about starts and
 * stops.
 */
#include "scene/settings/VideoTimeNode.h"

#include "client/ClientHelpers.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "extHelper/KamcordTools.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"
#include "ui/BuildScrollView.h"

using namespace engine;

namespace {

Ref<VideoTimeNode>& shown()
{
    static Ref<VideoTimeNode> node;
    return node;
}

} // namespace

void VideoTimeNode::startRecord()
{
    KamcordTools::videoRecordStart();
    // Without a running recording there is neither a clock nor an event, and a former clock stays
    // untouched.
    if (!KamcordTools::isRecording())
        return;
    timeEnd();
    shown() = createNode<VideoTimeNode>();
    Director::instance().addAlwaysShown(shown());
    fire(eventStarted);
}

void VideoTimeNode::stopRecord()
{
    KamcordTools::videoRecordStop();
    KamcordTools::openVideoShared();
    timeEnd();
    fire(eventStopped);
}

void VideoTimeNode::stopRecordonResume()
{
    if (!KamcordTools::isRecording())
        return;
    KamcordTools::videoRecordStop();
    timeEnd();
    fire(eventStopped);
}

void VideoTimeNode::timeEnd()
{
    // Empties the holder first, while the local reference keeps the node alive until the director
    // has let go of it. A second call finds null and does nothing.
    if (Ref<VideoTimeNode> former = std::exchange(shown(), nullptr))
        Director::instance().removeAlwaysShown(former.get());
}

bool VideoTimeNode::init()
{
    constexpr float gap = 5, margin = 20, height = 34, fromTop = 60;
    constexpr int beforeAll = -999; // touch priority: before all other menus
    if (!Node::init())
        return false;
    m_startTime = client::currentTimeSeconds();
    auto icon = Sprite::createWithSpriteFrameName("recording.png");
    icon->setAnchorPoint(0, 0.5f);
    icon->setPosition(gap, height / 2);
    m_time = Label::create(str_kit::getTimeString(0), Global::globalDefaultFont, 24);
    m_time->setAnchorPoint(0, 0.5f);
    m_time->setPosition(icon->getContentSize().width + 2 * gap, height / 2);
    // The width is measured once, with the text for 0 seconds; the margin is what a longer time
    // can grow into.
    const Size size { m_time->getPositionX() + m_time->getContentSize().width + margin, height };
    setContentSize(size);
    setPosition(0, Director::instance().getDesignSize().height - fromTop);
    addChild(ColorLayer::create({ 0, 0, 0, 200 }, size.width, size.height));
    addChild(icon);
    addChild(m_time);
    auto menu = Menu::create();
    menu->setTouchPriority(beforeAll);
    auto area = BuildScrollView::createMenuItem(this);
    area->setHandler([](Object*) { stopRecord(); });
    menu->addChild(area);
    addChild(menu);
    schedule(&VideoTimeNode::tick, 1);
    return true;
}

// Counts from the start time instead of adding up ticks, so a late tick can't make the clock lag.
void VideoTimeNode::tick() { m_time->setString(str_kit::getTimeString(client::currentTimeSeconds() - m_startTime)); }
