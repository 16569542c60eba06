/*
 * Starts the replay of a battle behind a curtain. All that the replay needs is packed into one
 * FightReplay, which travels as the curtain's user object, so the manager itself needn't remember
 * it. Once the curtain has had time to close, the fight scene opens with that object and the
 * curtain is swept away.
 */
#include "game/battle/FightManager.h"

#include "engine/action/Actions.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Openable.h"
#include "support/TransCloudLayer.h"

using namespace engine;

FightManager* FightManager::instance()
{
    static auto* manager = new FightManager;
    return manager;
}

void FightManager::init(
    Ref<Dictionary> info, Events events, FightReplay::Awards awards, FightReplay::Conditions conditions, bool showsSkipButton)
{
    constexpr float moveDuration = 0.6f;
    constexpr int zOrderOfCurtain = 1002;
    auto replay = make<FightReplay>();
    replay->info = info ? info : make<Dictionary>();
    replay->events = std::move(events);
    replay->awards = std::move(awards);
    replay->conditions = std::move(conditions);
    replay->showsSkipButton = showsSkipButton;

    auto curtain = TransCloudLayer::create();
    curtain->moveDuration = moveDuration;
    curtain->setUserObject(replay);
    Director::instance().getRunningScene()->addChild(curtain, zOrderOfCurtain);
    curtain->showTheCloud();
    // Waits 0.6 * 1.1 = 0.66 seconds, a little longer than the curtain's move, so that the change
    // of scene stays hidden.
    curtain->runAction(sequence(delay(moveDuration * 1.1f), call(this, &FightManager::initTheFightSceneAndShow)));
}

void FightManager::initTheFightSceneAndShow(Node* curtain)
{
    openScreen("FightScene", curtain->getUserObject());
    as<TransCloudLayer>(curtain)->sweepTheCloudAndRemoveFromParent();
}
