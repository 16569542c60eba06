/*
 * Runs the tutorial as a chain of named steps. The current object holds the step, while static
 * members keep the mark, the number from which the chain resumes. enter has to set the key before
 * guideAction chooses between the intro, the port and no tutorial. A timer then starts the first
 * step, and game events and a regular check of goals lead to nextGuide, which stores progress,
 * passes over what is reached and shows the next step. Progress is written both to the device and
 * to the server.
 */
#include "game/task/GuideManager.h"

#include "client/Timer.h"
#include "engine/file/Settings.h"
#include "game/battle/FightManager.h"
#include "game/building/BuildHandler.h"
#include "game/building/ProduceHandler.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "game/main/PlayerHandler.h"
#include "game/main/SkillHandler.h"
#include "game/shop/PropHandler.h"
#include "game/task/GuideGoal.h"
#include "game/task/GuideTarget.h"
#include "game/task/TaskHandler.h"
#include "kit/str_kit.h"
#include "parser/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/Produce.h"
#include "sample/island/PlayerEvent.h"
#include "sample/island/PreviewIsland.h"
#include "sample/island/StayEvent.h"
#include "sample/role/Player.h"
#include "scene/AnimationLayer.h"
#include "scene/PromptDialogLayer.h"

#include <algorithm>
#include <set>

using namespace engine;

namespace {

constexpr int finishedMark = 100; // of the server
constexpr int startTimer = 3002;
constexpr int startDelay = 1000;
constexpr int portTimer = 3003;
constexpr int aFrame = 50;
constexpr int goalTimer = 3004;
constexpr int checkEvery = 500;
constexpr const char* chain = "guide_";

constexpr int waitingStep = 3; // its words stay until something happens
constexpr int silentEnd = 4;

constexpr int yardSite = 10;
constexpr int sitesToBuildOn[] = { 10, 17, 18, 19 };
constexpr int firstShip = 10001;
// Events that count by their code alone; those that need a look at their value or object are
// handled in changeI, changeO and changeOO.
const std::set<int> plainEvents { FightManager::eventTutorialOver, FightManager::eventWon, CampaignHandler::eventGuide,
    PlayerHandler::eventGuide, SkillHandler::eventGuide, PropHandler::eventGuide, StayEvent::eventFull, StayEvent::eventAddedStay };

// Mark 0 means that nothing has begun, so it is over just where there is no guide_1. Another mark,
// say 7, is over if guide_7 is missing or has no successor.
bool isOver(int mark)
{
    if (mark == 0)
        return !GuideDriver::stepNamed(std::string(chain) + "1");
    const GuideEvent* step = GuideDriver::stepNamed(chain + std::to_string(mark));
    return !step || step->getNextId().empty();
}

} // namespace

std::string GuideManager::markKey;
int GuideManager::m_iTaskMark = 0;
Ref<GuideManager> GuideManager::guideManager;

int GuideManager::getLastIndex()
{
    const std::string* last = data().getText("guideLastIndex");
    return last ? std::atoi(last->c_str()) : 0;
}

bool GuideManager::checkGuide() { return markKey.empty() || !Global::player || isOver(m_iTaskMark); }

void GuideManager::readMark()
{
    // The further of the two wins: 12 on the device and 9 from the server give 12. The server's
    // finished mark is no step number and becomes the last index instead.
    int stored = Settings::instance().getInteger(markKey);
    int known = Global::player->getTaskMark();
    m_iTaskMark = known == finishedMark ? getLastIndex() : std::max(stored, known);
}

void GuideManager::enter()
{
    // Server and player id are both in the key, so players who share a device keep separate marks.
    // Entering again with the same key leaves a running tutorial alone.
    std::string key = LoginRoad::getServerName() + "_" + std::to_string(Global::player->getId()) + "_taskMark";
    if (key == markKey)
        return;
    guideManager = nullptr;
    markKey = key;
    readMark();
}

void GuideManager::leave()
{
    guideManager = nullptr;
    // With an empty key checkGuide reports the tutorial as over until somebody enters again.
    markKey.clear();
}

// Returns true where the tutorial has opened a screen itself, and false where it is over and the
// caller has to go on without it.
bool GuideManager::guideAction()
{
    if (checkGuide()) {
        saveGuideIndex(m_iTaskMark, false);
        return false;
    }
    guideManager = make<GuideManager>();
    guideManager->m_isIntro = m_iTaskMark == 0 && data().getText("fightEventNum");
    if (guideManager->m_isIntro)
        openScreen("GuideIntro");
    else
        guideManager->openPort();
    return true;
}

// The first step comes when the main screen stands.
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
    client::getTimer()->remove(this);
    Global::globalListenerList->removeListener(this);
}

void GuideManager::saveGuideIndex(int index, bool finished)
{
    Settings::instance().setInteger(markKey, index);
    Settings::instance().flush();
    make<PlayerHandler>()->finishGuide(index, finished);
}

// Tells the id of the current step, which is finer than the mark; without a running step nothing
// is sent.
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

// The port takes some seconds to make, and nothing moves meanwhile: the busy ring is drawn first.
void GuideManager::leaveIntro()
{
    m_isIntro = false;
    // Held until onTimer has opened the port, and reset there.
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
    // A goal can be reached without an event that this class hears, so waiting steps are checked
    // every 500 ms.
    if (event.id == goalTimer) {
        if (getStep() && getStep()->getType() == waitingStep)
            checkCurrentGuideIndex();
        return;
    }
    // What is left is the start timer. The goal checks begin here, once the main screen has had
    // its second.
    client::getTimer()->add({ this, goalTimer, nullptr, checkEvery });
    // A new player gets the opening first; nextGuide follows when change hears eventOpeningShown.
    // The mark is 1 by then, so the chain starts at guide_1.
    if (m_iTaskMark == 0) {
        m_iTaskMark = 1;
        make<PlayerHandler>()->saveGuideIndex("playPortSceneGuide");
        saveGuideIndex(1, false);
        getDisplay().attach(); // or taps reach the port before anyone speaks
        return Global::globalListenerList->change(nullptr, eventShowOpening);
    }
    nextGuide();
}

void GuideManager::nextGuide()
{
    // Clearing guideManager below may drop the last other reference, and this one keeps the object
    // alive until the method returns.
    Ref<GuideManager> held(this);
    GuideEvent* step = getStep();
    // Steps with index 0 leave the mark alone. If 5 was saved last, a restart after some of them
    // begins at guide_5 again.
    if (step && step->getGuideIndex() != 0) {
        m_iTaskMark = step->getGuideIndex();
        saveGuideIndex(m_iTaskMark, false);
    }
    GuideEvent* next = stepNamed(step ? step->getNextId() : chain + std::to_string(m_iTaskMark));
    if (!next)
        return finish();
    setStep(next);
    getDisplay().setCornerShown(!next->getNextId().empty());
    // If the step was reached already, the nested call has gone on from it, and showing anything
    // here would disturb what it chose.
    if (checkCurrentGuideIndex())
        return;
    // Reset only when a step is not passed over, since the goal of a step may depend on the one
    // before it having been.
    m_isPassingOver = false;
    // Ends without eventOver and without telling the server that it is finished.
    if (next->getType() == silentEnd) {
        saveGuideIndex(getLastIndex(), false);
        m_iTaskMark = getLastIndex();
        guideManager = nullptr;
        return;
    }
    show();
}

// The rest of the game finds the tutorial over when it hears of it.
void GuideManager::finish()
{
    m_iTaskMark = getLastIndex();
    saveGuideIndex(m_iTaskMark, true);
    // Cleared before the event, so that listeners no longer meet a running tutorial.
    guideManager = nullptr;
    Global::globalListenerList->change(nullptr, eventOver);
}

// Passes over what the player has done already.
bool GuideManager::checkCurrentGuideIndex()
{
    if (!getStep() || !GuideGoal::isReached(getStep()->getKeyPoint(), m_isPassingOver))
        return false;
    m_isPassingOver = true;
    nextGuide();
    return true;
}

// It goes back to the last step that can be done where he is. Once he is in the port, that is at least the one where this
// part began.
void GuideManager::lost()
{
    forgetView();
    GuideEvent* resume = stepNamed(chain + std::to_string(m_iTaskMark));
    GuideEvent* possible = nullptr;
    // Walks from the mark up to the current step, which is left out. The last step whose target is
    // found wins, so the player repeats as little as possible.
    for (GuideEvent* step = resume; step && step != getStep(); step = stepNamed(step->getNextId()))
        if (!step->getTarget().empty() && GuideTarget::find(step->getTarget()))
            possible = step;
    if (possible) {
        setStep(possible);
        return show();
    }
    if (!resume || resume == getStep() || !GuideTarget::find("#world"))
        return;
    // Without a current step nextGuide starts from the mark instead of following the lost step's
    // successor.
    setStep(nullptr);
    nextGuide();
}

void GuideManager::skipGuide()
{
    PromptDialogLayer::create(Global::translate("dialog_title_prompt"), Global::translate("guide_skip_prompt"),
        { Global::translate("confirm"),
            [](Object*) {
                // Goes through the static pointer, because the tutorial may have ended while the
                // dialog was open.
                if (guideManager)
                    guideManager->sureSkipGuide();
            },
            nullptr },
        { Global::translate("cancel"), {}, nullptr })
        ->show();
}

// Only asks the server; the chain changes when changeI hears eventGuideSkipped.
void GuideManager::sureSkipGuide()
{
    if (getStep())
        make<PlayerHandler>()->skipGuide(getLastIndex(), getStep()->getId());
}

// Only a step that waits for something goes on when it happens; a text is read to its end.
void GuideManager::happened(int code)
{
    const GuideEvent* step = getStep();
    if (!step)
        return;
    bool isWaiting = !step->getIsClickNext() || step->getType() == waitingStep;
    if (step->getType() == waitingStep && !step->getKeyPoint().empty())
        return; // until that is reached
    // A step with event 0 accepts whatever code is passed in here, except that the two stay events
    // also need its skip flag.
    bool isMeant = step->getEvent() == 0 || step->getEvent() == code;
    if (isWaiting && isMeant && (step->getIsSkipNext() || (code != StayEvent::eventFull && code != StayEvent::eventAddedStay)))
        nextGuide();
}

void GuideManager::change(Object*, int code)
{
    // Outside the intro the same event falls through to plainEvents and can move a waiting step
    // on.
    if (code == FightManager::eventTutorialOver && m_isIntro)
        leaveIntro();
    else if (code == LoginHandle::eventLoaded)
        checkCurrentGuideIndex();
    else if (code == eventOpeningShown && !getStep())
        nextGuide();
    else if (plainEvents.contains(code))
        happened(code);
}

void GuideManager::changeI(Object*, int code, int value)
{
    // Building counts on the listed sites alone: 17 moves the step on, 12 does not.
    if (code == TaskHandler::eventAnswered || (code == BuildHandler::eventGuide && std::ranges::count(sitesToBuildOn, value)))
        return happened(code);
    if (code != PlayerHandler::eventGuideSkipped)
        return;
    m_iTaskMark = getLastIndex();
    m_isSkipped = true;
    // Dropping the step keeps nextGuide from writing its old index over the new mark; the chain
    // goes on at the step named by the last index.
    setStep(nullptr);
    nextGuide();
}

void GuideManager::changeO(Object*, int code, Object* object)
{
    // The cast gives null for an object of another type, hence the checks before each use.
    auto* building = as<Building>(object);
    auto* product = as<Product>(object);
    if (code == Building::eventFinished && building && building->getIndex() == yardSite && !m_isSkipped)
        happened(code);
    if (code == PlayerEvent::eventAdded)
        happened(code);
    if (code == ProduceHandler::eventGuide && product && product->sid == firstShip)
        happened(code);
}

void GuideManager::changeOO(Object*, int code, Object* first, Object*)
{
    auto* product = as<Product>(first);
    // After a skip, the delivery of the first ship no longer moves the chain, just as the finished
    // yard doesn't in changeO.
    if (code == Produce::eventDelivered && product && product->sid == firstShip && !m_isSkipped)
        happened(code);
}
