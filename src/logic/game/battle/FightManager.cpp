/*
 * Brings a battle onto the screen behind a closing curtain. init packs all that the battle needs
 * into a FightReplay, which travels as the curtain's user object until the plates have met, and is
 * then handed to the screen "FightScene". The manager keeps no battle itself, only the effects'
 * context.
 */
#include "game/battle/FightManager.h"

#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/battle/TransCloudLayer.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "parser/XmlContext.h"

#include <algorithm>

using namespace engine;

FightManager::FightManager()
    : m_context(make<XmlContext>())
{
    m_context->parse("config/animation.xml");
}

FightManager* FightManager::instance()
{
    // Created at the first call, which also parses the animations, and never deleted.
    static auto* manager = new FightManager;
    return manager;
}

void FightManager::init(
    Ref<Dictionary> info, Events events, FightReplay::Awards awards, FightReplay::Conditions conditions, bool showsSkipButton)
{
    auto replay = make<FightReplay>();
    // The replay's info is never null, even if the caller passes none.
    replay->info = info ? info : make<Dictionary>();
    replay->events = std::move(events);
    replay->awards = std::move(awards);
    replay->conditions = std::move(conditions);
    replay->showsSkipButton = showsSkipButton;
    closeCurtain({ this, &FightManager::initTheFightSceneAndShow }, replay);
}

bool FightManager::isShowing()
{
    // A curtain closed for another purpose carries no FightReplay, so it does not count as a
    // battle.
    return Global::isFighting || std::ranges::any_of(Director::instance().getRunningScene()->getChildren(), [](const Ref<Node>& child) {
        return as<TransCloudLayer>(child) && as<FightReplay>(child->getUserObject());
    });
}

void FightManager::initTheFightSceneAndShow(Node* curtain) { openScreen("FightScene", curtain->getUserObject()); }

void FightManager::closeCurtain(const Callback<Node*>& whenClosed, const Ref<Object>& userObject)
{
    constexpr float moveDuration = 0.6f;
    auto curtain = TransCloudLayer::create();
    // Must stand between create, whose init sets the duration to 2, and showTheCloud, which reads
    // it.
    curtain->moveDuration = moveDuration;
    curtain->setUserObject(userObject);
    Director::instance().getRunningScene()->addChild(curtain, ZOrder::curtain);
    curtain->showTheCloud();
    // The plates need 0.6 seconds and the callback comes after 0.66, so the screen changes only
    // when they have met. Only then do they open again.
    curtain->runAction(
        sequence(delay(moveDuration * 1.1f), call(whenClosed), call(curtain.get(), &TransCloudLayer::sweepTheCloudAndRemoveFromParent)));
}
