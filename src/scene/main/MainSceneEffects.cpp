/*
 * Plays the sounds and short animations of the main screen. Level-up burst, flying gift and banner
 * are added to the running scene, so they don't depend on the main screen's own nodes; the first
 * two remove themselves, and a new banner replaces the one before. The tutorial's opening is a
 * chain: `createGuideAni` pushes the pieces off the screen and sets two timers, `showGuidePortAni`
 * brings them back, and `finishGuidePortAni` clears up and announces the end. The title prompts
 * take their data from globals, which they reset.
 */
#include "animatePacker/AnimatePacker.h"
#include "decor/TransMaker.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/base/Values.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/battle/FightManager.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "game/social/TittleSystemManager.h"
#include "scene/main/MainScene.h"
#include "scene/main/PictureLanguage.h"
#include "scene/port/PortScene.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int guideTextTag = 333;
constexpr int guideGroundTag = 334;

Point middle()
{
    Size size = Director::instance().getVisibleSize();
    return { size.width / 2, size.height / 2 };
}

} // namespace

void MainScene::playAttackAlert()
{
    // Gathers alerts into one sound: those at 0.0, 0.3 and 0.9 s are heard once, at 1.0 s.
    if (!isScheduled(&MainScene::playAttackAlertDelay))
        scheduleOnce(&MainScene::playAttackAlertDelay, 1);
}

void MainScene::playAttackAlertDelay() { AudioManager::instance()->playEffect("attack_alert.mp3"); }

void MainScene::playBackMusic()
{
    // The setting for music also silences the opening sound effect below.
    if (!AudioManager::instance()->isMusicEnabled())
        return;
    AudioManager::instance()->playEffect("trade1.mp3");
    AudioManager::instance()->playMusic("backGround", true);
}

void MainScene::createLevelUpAction()
{
    // Tries again every half second until the battle is no longer showing.
    if (FightManager::isShowing()) // the new level would give away that the battle is won
        return scheduleOnce(&MainScene::createLevelUpAction, 0.5f);
    // Lies above the middle, since the reward that has brought the level shows there at the same time
    Point place { middle().x, middle().y * 1.6f };
    // Holds picture and sparks together, so that removing this one node clears away both. Its
    // place is at 80 percent of the screen's height, 0.5 * 1.6.
    auto burst = Node::create();
    auto picture = Sprite::create("level_up.png");
    picture->setPosition(place);
    picture->setScale(0.3f);
    picture->runAction(sequence(scaleTo(0.16f, 1.15f), scaleTo(0.1f, 1)));
    // Runs alongside the scaling above. The picture has faded after 1.8 s, well before the burst
    // is removed at 3 s.
    picture->runAction(sequence(easeSineOut(moveBy(1.2f, { 0, 60 })), fadeOut(0.6f))); // stays long enough to be read
    burst->addChild(picture);
    auto sparks = ParticleSystem::create("leveup_particle.plist");
    sparks->setPosition(place.x, place.y + 20);
    burst->addChild(sparks);
    burst->runAction(sequence(delay(3), removeSelf()));
    Director::instance().getRunningScene()->addChild(burst, ZOrder::dialogs);
}

void MainScene::createGetAwardAni(Point from, Point to)
{
    auto gift = Sprite::createWithSpriteFrameName("gift_close.png");
    gift->setPosition(from);
    gift->setScale(0);
    // The gift leaps: it flies over a point high above the middle of its way.
    float half = (to.y - from.y) / 2;
    // The top lies 200 above the middle of a rising way: from y 100 to 300, half is 100 and the
    // top is at 400. For a falling way, half is negative and counts as 0, so the gift still leaps
    // 200 above its start.
    float height = 200 + std::max(0.f, half);
    Point top { (from.x + to.x) / 2, from.y + height };
    gift->runAction(sequence(scaleTo(0.5f, 1), easeSineOut(moveTo(0.5f, top)), easeSineIn(moveTo(0.5f, to)), removeSelf()));
    // Starts as the gift reaches the top, after 0.5 s of growing and 0.5 s of rising, and ends
    // with the landing.
    gift->runAction(sequence(delay(1), scaleTo(0.5f, 0.5f)));
    Director::instance().getRunningScene()->addChild(gift, ZOrder::panes, 8009);
}

void MainScene::openCommonEffect(Banner banner)
{
    // Indexed by `Banner`, so the order must match that of the enumeration.
    static constexpr const char* titles[] = { "common_advance_", "common_lv_", "common_reinforce_" };
    constexpr int tag = 2727;
    Scene* scene = Director::instance().getRunningScene();
    // Keeps two banners from lying over each other when they follow quickly.
    scene->removeChildByTag(tag);
    auto effect = Node::create();
    effect->setPosition(middle());
    for (const std::string& name :
        { std::string("common_effect_shine_01"), std::string(titles[static_cast<int>(banner)]) + pictureLanguage() }) {
        auto sprite = Sprite::create();
        // If the animation isn't available, the sprite just stays without a picture.
        if (ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate(name))
            sprite->runAction(sequence(frames, fadeOut(0.1f), removeSelf()));
        effect->addChild(sprite);
    }
    scene->addChild(effect, ZOrder::news, tag);
}

// The tutorial's opening shows the port from far away. Then everything comes to its place.
void MainScene::createGuideAni()
{
    // With a duration of 0 the pieces jump out at once. The distance must match the -500 in
    // `showGuidePortAni`, or they won't return to their places.
    createMoveFromScreenCenterAction(*m_root, 500, 0);
    auto* port = as<PortScene>(m_views[Port]);
    port->setPortSceneMinScales();
    port->getScrollView()->setClippingToBounds(false); // the port shows whole, until the pieces of the main screen cover its edges
    addChild(createGuideText(), 0, guideTextTag);
    addChild(ColorLayer::create({ 10, 32, 50, 255 }), -100, guideGroundTag); // a ground in the colour of the panels that move in over it
    scheduleOnce(&MainScene::showGuidePortAni, 1);
    // The pieces start back after 1 s and need 2 s, so this runs when they have arrived.
    scheduleOnce(&MainScene::finishGuidePortAni, 3);
}

Ref<Node> MainScene::createGuideText()
{
    auto node = Node::create();
    node->addChild(ColorLayer::create({ 10, 32, 50, 200 }, Director::instance().getVisibleSize().width, 182));
    auto strip = Sprite::createWithSpriteFrameName("half_style_1.png");
    strip->setAnchorPoint(0, 0);
    strip->setPosition(0, 182);
    node->addChild(strip);
    auto text = Label::create(Global::translate("game_start_guide_tip"), "Helvetica", 26, { 600, 0 }, HorizontalAlignment::Left);
    text->setAnchorPoint(0, 1);
    text->setPosition(10, 172);
    node->addChild(text);
    return node;
}

void MainScene::showGuidePortAni()
{
    removeChildByTag(guideTextTag);
    as<PortScene>(m_views[Port])->resetPortSceneScalesAni();
    // The direction is worked out anew from where each piece lies now. Having been pushed straight
    // outwards, it still lies on the same side, so the negative distance leads back.
    createMoveFromScreenCenterAction(*m_root, -500, 2);
}

void MainScene::finishGuidePortAni()
{
    removeChildByTag(guideGroundTag);
    as<PortScene>(m_views[Port])->getScrollView()->setClippingToBounds(true);
    placeFloatingNodes(); // an icon may have come during the tutorial's opening
    fire(GuideManager::eventOpeningShown);
}

void MainScene::createMoveFromScreenCenterAction(Node& node, float distance, float duration)
{
    // A node at the origin is taken for a mere container, and its children are moved one by one.
    // If it has no children, it is moved itself.
    if (node.getPosition() == Point {} && !node.getChildren().empty()) {
        for (const Ref<Node>& child : node.getChildren())
            createMoveFromScreenCenterAction(*child, distance, duration);
        return;
    }
    constexpr float bottomPieces = 200;
    const float topPieces = TransMaker::transPoint(0, 790, 1).y;
    Point place = node.toWorld({});
    Point way = place - middle();
    (place.y >= topPieces || place.y <= bottomPieces ? way.x : way.y) = 0;
    // A piece right at the middle has no direction to go, and the division by its length below
    // would be one by zero. It stays where it is.
    if (way == Point {})
        return;
    way = way * (distance / way.length());
    if (duration > 0)
        node.runAction(moveBy(duration, way));
    else
        node.setPosition(node.getPosition() + way);
}

void MainScene::showTittleSystemTimeout()
{
    // Resetting the globals to -1 shows each prompt once, not on every entry to the main screen.
    // The two are independent, so both may open on the same entry.
    if (int notice = std::exchange(Global::tittleSystemEnterPromptType, -1); notice != -1)
        ::openScreen("TittleSystemPrompt", make<Integer>(notice).get());
    if (auto* won = TittleSystemManager::instance().getOneTittleBySid(std::exchange(Global::tittleSystemEnterPromptSid, -1)))
        ::openScreen("TittleSystemPrompt", won);
}
