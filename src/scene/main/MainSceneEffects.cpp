// Sounds and short effects.

#include "animatePacker/AnimatePacker.h"
#include "engine/action/Actions.h"
#include "engine/base/Log.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Sprite.h"
#include "engine/file/Settings.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "kit/TransMaker.h"
#include "scene/main/MainScene.h"

#include <algorithm>

using namespace engine;

namespace {

Point middle()
{
    Size size = Director::instance().getVisibleSize();
    return { size.width / 2, size.height / 2 };
}

} // namespace

void MainScene::playAttackAlert()
{
    if (!isScheduled(&MainScene::playAttackAlertDelay))
        scheduleOnce(&MainScene::playAttackAlertDelay, 1);
}

void MainScene::playAttackAlertDelay() { AudioManager::instance()->playEffect("attack_alert.mp3"); }

void MainScene::playBackMusic()
{
    if (!AudioManager::instance()->isMusicEnabled())
        return;
    AudioManager::instance()->playEffect("trade1.mp3");
    AudioManager::instance()->playMusic("backGround", true);
}

void MainScene::createLevelUpAction()
{
    auto burst = Node::create();
    auto picture = Sprite::create("level_up.png");
    picture->setPosition(middle());
    picture->runAction(together(moveBy(1, { 0, 60 }), fadeOut(1)));
    burst->addChild(picture);
    auto sparks = ParticleSystem::create("leveup_particle.plist");
    sparks->setPosition(middle().x, middle().y + 20);
    burst->addChild(sparks);
    burst->runAction(sequence(delay(3), removeSelf()));
    Director::instance().getRunningScene()->addChild(burst, 99999);
}

void MainScene::createGetAwardAni(Point from, Point to)
{
    auto gift = Sprite::createWithSpriteFrameName("gift_close.png");
    gift->setPosition(from);
    gift->setScale(0);
    // A leap: up and down on the way
    float half = (to.y - from.y) / 2;
    float height = 200 + std::max(0.f, half);
    Point top { (from.x + to.x) / 2, from.y + height };
    gift->runAction(sequence(scaleTo(0.5f, 1), easeSineOut(moveTo(0.5f, top)), easeSineIn(moveTo(0.5f, to)), removeSelf()));
    gift->runAction(sequence(delay(1), scaleTo(0.5f, 0.5f)));
    Director::instance().getRunningScene()->addChild(gift, 9999, 8009);
}

void MainScene::openCommonEffect(Banner banner)
{
    static constexpr const char* titles[] = { "common_advance_", "common_lv_", "common_reinforce_" };
    constexpr int tag = 2727;
    std::string language = Settings::instance().getText(TransMaker::languageKey);
    const char* ending = language == Global::CN_S ? "hans" : language == Global::CN_T ? "hant" : "en";
    Scene* scene = Director::instance().getRunningScene();
    scene->removeChildByTag(tag);
    auto effect = Node::create();
    effect->setPosition(middle());
    for (const std::string& name : { std::string("common_effect_shine_01"), titles[static_cast<int>(banner)] + std::string(ending) }) {
        auto sprite = Sprite::create();
        if (ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate(name))
            sprite->runAction(sequence(frames, fadeOut(0.1f), removeSelf()));
        effect->addChild(sprite);
    }
    scene->addChild(effect, 999999, tag);
}

void MainScene::showTittleSystemTimeout()
{
    if (Global::tittleSystemEnterPromptType != -1 || Global::tittleSystemEnterPromptSid != -1)
        pending("TittleSystemPrompt::create");
}
