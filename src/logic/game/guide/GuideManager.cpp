/*
 * Runs the first tutorial from login to its end, driven by timers and by game events. enter()
 * picks the player's progress, guideAction() creates the one running object, and a timer starts
 * the steps once the main screen is open. From then on the listener methods sort out the events
 * that matter and pass them to happened(), which takes the next step, while a second timer looks
 * whether goals have been reached meanwhile. The progress and its key are static, so checkGuide()
 * can answer without a running tutorial.
 */
#include "game/guide/GuideManager.h"

#include "client/Timer.h"
#include "common/PortSite.h"
#include "dialogs/AnimationLayer.h"
#include "engine/file/Settings.h"
#include "game/battle/FightManager.h"
#include "game/building/BuildHandler.h"
#include "game/building/ProduceHandler.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/guide/GuideGoal.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "game/main/PlayerHandler.h"
#include "game/main/SkillHandler.h"
#include "game/shop/PropHandler.h"
#include "game/task/TaskHandler.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/Produce.h"
#include "sample/island/PlayerEvent.h"
#include "sample/island/PreviewIsland.h"
#include "sample/island/StayEvent.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <set>

using namespace engine;

namespace {

constexpr int finishedMark = 100; // how the server marks a finished tutorial
constexpr int startTimer = 3002;
constexpr int startDelay = 1000;
constexpr int portTimer = 3003;
constexpr int aFrame = 50;
constexpr int goalTimer = 3004;
constexpr int checkEvery = 500;

constexpr int sitesToBuildOn[] = { PortSite::firstYard, 17, 18, 19 }; // the first yard, and three sites of the island
constexpr int firstShip = 10001;
// Events that need no look at a value or an object; change() hands them on as they are.
const std::set<int> plainEvents { FightManager::eventTutorialOver, FightManager::eventWon, CampaignHandler::eventGuide,
    PlayerHandler::eventGuide, SkillHandler::eventGuide, PropHandler::eventGuide, StayEvent::eventFull, StayEvent::eventAddedStay };

} // namespace

std::string GuideManager::markKey;
int GuideManager::m_iTaskMark = 0;
Ref<GuideManager> GuideManager::guideManager;

int GuideManager::getLastIndex() { return numberOf("guideLastIndex"); }

// A mark of 0 means that nothing has begun, so it is tested as step 1.
bool GuideManager::checkGuide() { return markKey.empty() || !Global::player || isLast(std::max(m_iTaskMark, 1)); }

void GuideManager::readMark()
{
    int stored = Settings::instance().getInteger(markKey);
    int known = Global::player->getTaskMark();
    // The further of the two wins: 5 on the device and 3 from the server give 5. The server's 100
    // is no step number and has to be turned into the last index.
    m_iTaskMark = known == finishedMark ? getLastIndex() : std::max(stored, known);
}

void GuideManager::enter()
{
    std::string key = LoginRoad::getServerName() + "_" + std::to_string(Global::player->getId()) + "_taskMark";
    // Returning here keeps the running tutorial and its mark when the same player logs in again.
    if (key == markKey)
        return;
    guideManager = nullptr;
    // Must be set before readMark(), which reads the device's setting under this key.
    markKey = key;
    readMark();
}

void GuideManager::leave()
{
    guideManager = nullptr;
    // Without a key checkGuide() says that the tutorial is over, and the next enter() reads the
    // mark again even for the same player.
    markKey.clear();
}

bool GuideManager::guideAction()
{
    if (checkGuide()) {
        saveGuideIndex(m_iTaskMark, false);
        return false;
    }
    guideManager = make<GuideManager>();
    // The intro needs both a fresh player and a "fightEventNum" text in the file; otherwise the
    // port opens at once.
    guideManager->m_isIntro = m_iTaskMark == 0 && data().getText("fightEventNum");
    if (guideManager->m_isIntro)
        openScreen("GuideIntro");
    else
        guideManager->openPort();
    return true;
}

// Opens the main screen. The tutorial goes on when that screen stands.
void GuideManager::openPort()
{
    m_isIntro = false;
    openScreen("MainScene");
    AnimationLayer::instance()->increaseCountWithTime(static_cast<float>(startDelay) / 1000);
    client::getTimer()->add(client::TimerEvent::once(this, startTimer, startDelay));
}

GuideManager::GuideManager() { Global::globalListenerList->addListener(this); }

GuideManager::~GuideManager()
{
    // Both registrations name this object, so they have to end with it.
    client::getTimer()->remove(this);
    Global::globalListenerList->removeListener(this);
}

void GuideManager::saveGuideIndex(int index, bool finished)
{
    // Written to the device before the server is told, so the progress is kept there whatever
    // becomes of the request.
    Settings::instance().setInteger(markKey, index);
    Settings::instance().flush();
    make<PlayerHandler>()->finishGuide(index, finished);
}

void GuideManager::sendGuideIndexToServer()
{
    if (guideManager && guideManager->getStep())
        make<PlayerHandler>()->saveGuideIndex(guideManager->getStep()->getId());
}

Ref<PreviewIsland> GuideManager::createGuideIsland()
{
    const std::string* sid = data().getText("guideIsland");
    return sid ? IslandFactory::instance()->create<PreviewIsland>(std::atoi(sid->c_str())) : nullptr;
}

// Draws the busy ring before the port is made: that takes some seconds in which nothing moves.
void GuideManager::leaveIntro()
{
    // From now on change() treats another eventTutorialOver like any plain event.
    m_isIntro = false;
    m_busy.emplace();
    AnimationLayer::instance()->setAnimationSpriteVisible(true);
    client::getTimer()->add(client::TimerEvent::once(this, portTimer, aFrame));
}

void GuideManager::onTimer(client::TimerEvent& event)
{
    if (event.id == portTimer) {
        openPort();
        return m_busy.reset();
    }
    if (event.id == goalTimer) {
        // Looks only at steps that wait or may be passed over; a step that asks for a tap stays
        // until the player acts.
        if (getStep() && (getStep()->getType() == waitingStep || isPassingOver()))
            checkCurrentGuideIndex();
        return;
    }
    // Only startTimer gets this far. The goal checks begin here, so none runs before the main
    // screen has had its second to open.
    client::getTimer()->add({ this, goalTimer, nullptr, checkEvery });
    if (m_iTaskMark == 0) {
        m_iTaskMark = 1;
        make<PlayerHandler>()->saveGuideIndex("playPortSceneGuide");
        saveGuideIndex(1, false);
        getDisplay().attach(); // else taps would reach the port before the tutorial's first step
        // No step is set yet. The first one follows when change() hears eventOpeningShown.
        return fire(eventShowOpening);
    }
    nextGuide();
}

void GuideManager::saveMark(int mark)
{
    m_iTaskMark = mark;
    saveGuideIndex(mark, false);
}

bool GuideManager::isAtStart() const { return GuideTarget::find("#world").has_value(); }

bool GuideManager::isReached(const std::string& goal, bool isPassingOver) const { return GuideGoal::isReached(goal, isPassingOver); }

// Saves the end before it fires eventOver, so that listeners find the tutorial over.
void GuideManager::finish(bool isSilent)
{
    m_iTaskMark = getLastIndex();
    saveGuideIndex(m_iTaskMark, !isSilent);
    // This may destroy the object, so the lines after it must not touch its members.
    guideManager = nullptr;
    if (!isSilent)
        fire(eventOver);
}

// Only sends the request, and needs a current step. The jump to the last step comes when changeI()
// hears eventGuideSkipped.
void GuideManager::sureSkipGuide() { make<PlayerHandler>()->skipGuide(getLastIndex(), getStep()->getId()); }

void GuideManager::showLastStep()
{
    m_iTaskMark = getLastIndex();
    // Makes late news of the finished yard and the delivered first ship count for nothing, so that
    // they can't end the last step.
    m_isSkipped = true;
    setStep(nullptr);
    nextGuide();
}

// The player may have skipped the tutorial, or done the step, without an answer.
void GuideManager::goOnAfterLogin()
{
    if (getStep() && !m_isSkipped && Global::player->getTaskMark() == finishedMark)
        showLastStep();
    else
        checkCurrentGuideIndex();
}

void GuideManager::happened(int code)
{
    const bool isFleet = code == StayEvent::eventFull || code == StayEvent::eventAddedStay;
    // News of fleets that stay at an island ends a step only if the step allows it.
    if (isWaitingFor(code) && (!isFleet || getStep()->getIsSkipNext()))
        nextGuide();
}

void GuideManager::change(Object*, int code)
{
    // Has to come before the test of plainEvents, which holds this code as well: during the intro
    // it opens the port instead of ending a step.
    if (code == FightManager::eventTutorialOver && m_isIntro)
        leaveIntro();
    else if (code == LoginHandle::eventLoaded)
        goOnAfterLogin();
    else if (code == eventOpeningShown && !getStep())
        nextGuide();
    else if (plainEvents.contains(code))
        happened(code);
}

void GuideManager::changeI(Object*, int code, int value)
{
    // An answered task counts with any value, a building order only on the listed sites: 18
    // counts, for example.
    if (code == TaskHandler::eventAnswered || (code == BuildHandler::eventGuide && std::ranges::count(sitesToBuildOn, value)))
        return happened(code);
    if (code == PlayerHandler::eventGuideSkipped)
        showLastStep();
}

void GuideManager::changeO(Object*, int code, Object* object)
{
    auto* building = as<Building>(object);
    auto* product = as<Product>(object);
    // The finished building counts only at the first yard.
    if (code == Building::eventFinished && building && building->getIndex() == PortSite::firstYard && !m_isSkipped)
        happened(code);
    if (code == PlayerEvent::eventAdded)
        happened(code);
    if (code == ProduceHandler::eventGuide && product && product->sid == firstShip)
        happened(code);
}

void GuideManager::changeOO(Object*, int code, Object* first, Object*)
{
    auto* product = as<Product>(first);
    // Other ships pass unheeded, so a step that waits for the delivery ends with ship 10001 alone.
    if (code == Produce::eventDelivered && product && product->sid == firstShip && !m_isSkipped)
        happened(code);
}
