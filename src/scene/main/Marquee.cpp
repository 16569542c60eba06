#include "scene/main/Marquee.h"

#include "decor/MultipTextbox.h"
#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/PolygonNode.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/battle/FightManager.h"
#include "game/main/ServerNews.h"
#include "game/task/GuideDisplay.h"
#include "kit/TransMaker.h"
#include "scene/AnimationLayer.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

// Fits between the columns of buttons on both sides, and between the quest and the port's tips.
constexpr Size strip { 478, 22 };
constexpr Size window { 462, 22 };
// It unrolls downwards from here.
constexpr Point belowQuest { 85, 749 };
constexpr Point overPage { 85, 960 }; // the cross is at its right
constexpr float speed = 70; // points a second
constexpr int oneLine = 50000;

bool isCovered(const Node& stage)
{
    constexpr int mainScreen = 9; // with its own layers
    return std::ranges::any_of(stage.getChildren(), [](const Ref<Node>& child) {
        return as<Layer>(child) && !as<AnimationLayer>(child) && child->getZOrder() > mainScreen; // the busy ring's layer is always there
    });
}

} // namespace

bool Marquee::init(Node& mainScene)
{
    if (!Node::init())
        return false;
    m_mainScene = &mainScene;
    schedule(&Marquee::look, 0.5f);
    return true;
}

void Marquee::look()
{
    const auto& waiting = ServerNews::instance().waiting;
    if (m_strip)
        place();
    else if (!waiting.empty() && !GuideDisplay::isLeading() && !FightManager::isShowing())
        run(waiting.front());
}

void Marquee::run(const std::string& text)
{
    auto line = createNode<MultipTextbox>();
    line->setCurrentFontColor({ 255, 222, 130 });
    line->setFontSize(18);
    line->addSingleText(text, oneLine, true);
    line->setAnchorPoint(0.5f, 0.5f);
    float width = line->getContentSize().width;
    line->setPosition(window.width / 2 + std::max(0.f, std::floor((width - window.width) / 2)), window.height / 2);

    auto clip
        = ClipNode::create(PolygonNode::create({ { 0, 0 }, { window.width, 0 }, { window.width, window.height }, { 0, window.height } }));
    clip->setContentSize(window);
    clip->setAnchorPoint(0.5f, 0.5f);
    clip->setPosition(strip.width / 2, strip.height / 2);
    clip->addChild(line);
    auto ground = ColorLayer::create({ 0, 0, 0, 200 }, strip.width, strip.height);
    ground->addChild(clip);
    ground->setAnchorIgnoredForPosition(false);
    ground->setAnchorPoint(0, 1);
    ground->setScale(1, 0);
    addChild(ground);
    m_strip = ground;
    place();

    float time = std::floor((width + window.width / 2 + 20) / speed);
    ground->runAction(sequence(scaleTo(0.3f, 1, 1), delay(time + 3.5f), scaleTo(0.3f, 1, 0), call(this, &Marquee::end)));
    line->runAction(sequence(delay(3), moveTo(time, { -width / 2, window.height / 2 })));
}

void Marquee::place()
{
    Ref<Node> mainScene = m_mainScene.lock();
    const bool hasPage = isCovered(*Director::instance().getRunningScene()) || (mainScene && isCovered(*mainScene));
    m_strip->setPosition(TransMaker::transPoint(hasPage ? overPage : belowQuest, 1));
}

void Marquee::end()
{
    std::exchange(m_strip, nullptr)->removeFromParent();
    if (auto& waiting = ServerNews::instance().waiting; !waiting.empty()) // else another player has come
        waiting.pop_front();
}
