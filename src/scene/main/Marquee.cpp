#include "scene/main/Marquee.h"

#include "decor/MultipTextbox.h"
#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/PolygonNode.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/task/GuideDisplay.h"
#include "kit/TransMaker.h"
#include "scene/AnimationLayer.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {
constexpr int tag = 999;
// Fits between the columns of buttons on both sides, and between the quest and the port's tips.
constexpr Size strip { 478, 22 };
constexpr Size window { 462, 22 };
constexpr float speed = 70; // points a second
constexpr int oneLine = 50000;
constexpr int zOrder = 9; // below all pages: their titles reach higher

bool hasPage(const Node& stage)
{
    constexpr int dialogs = 9999; // and all that lies above them
    return std::ranges::any_of(stage.getChildren(), [](const Ref<Node>& child) {
        bool isOpen = as<Layer>(child) && !as<AnimationLayer>(child); // the busy ring's layer is always there
        return isOpen && child->getZOrder() > zOrder && child->getZOrder() < dialogs;
    });
}
} // namespace

void Marquee::show(Node& mainScene, const std::string& text, Point place)
{
    if (GuideDisplay::isLeading())
        return;
    mainScene.removeChildByTag(tag);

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
    ground->setPosition(TransMaker::transPoint(place, 1));
    ground->setScale(1, 0);
    mainScene.addChild(ground, zOrder, tag);

    float time = std::floor((width + window.width / 2 + 20) / speed);
    auto begin = [line = Ref<Node>(line), width, time](Node* strip) {
        if (hasPage(*strip->getParent()) || hasPage(*Director::instance().getRunningScene()))
            return;
        strip->stopAllActions();
        strip->runAction(sequence(scaleTo(0.3f, 1, 1), delay(time + 3.5f), scaleTo(0.3f, 1, 0), removeSelf()));
        line->runAction(sequence(delay(3), moveTo(time, { -width / 2, window.height / 2 })));
    };
    ground->runAction(repeatForever(sequence(call(begin), delay(0.5f))));
}
