#include "game/spy/spyGuideManager.h"

#include "common/OpeningLevels.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/action/Actions.h"
#include "game/core/Global.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "kit/str_kit.h"

#include <algorithm>
#include <utility>

using namespace engine;

// A tutorial as a chain of steps, whose ids end in the numbers that the server keeps.
struct spyGuideManager::Course {
    const char* chain;
    const char* lastStep;
    bool looksAtLevel; // whether AtEndOfRank really compares the spy's level; else that condition always holds
};

namespace {

constexpr spyGuideManager::Course firstSpy { "spyguide_", "spyGuideLastIndex", true };
constexpr spyGuideManager::Course training { "spyTrainguide_", "spyTrainGuideLastIndex", false };
constexpr int trainingFromCareer = 22;
constexpr int trainingFromOffice = 24;

const spyInfo* firstOne()
{
    const auto& spies = spySystem::instance().getTheSpyArray();
    return spies.empty() || spies.front()->isLocked() ? nullptr : spies.front().get();
}

// A spy at another port, or on his way there, can't be trained. Once he is back, the espionage building shows the tutorial.
bool isAbroad(const spyInfo& spy)
{
    return spy.getWorkState() == spyInfo::SPY_STATE_ARRIVING || spy.getWorkState() == spyInfo::SPY_STATE_AT_TARGET;
}

bool isEquipped(const spyInfo& spy, int piece)
{
    return std::ranges::any_of(
        spy.getTheEquipmentArray(), [piece](const auto& owned) { return owned->getSid() == piece && owned->getLevel() > 0; });
}

// Kinds of conditions on which a tutorial's step is passed over. A condition of an unknown kind always holds.
enum Condition { AtEndOfRank = 1, HasPiece, HasRank, HasTraining, IsOffPatrol, IsOnDuty, Never = 100 };

bool holds(const spyInfo& spy, const std::vector<int>& condition, bool looksAtLevel)
{
    switch (condition[0]) {
    case AtEndOfRank:
        return !looksAtLevel || spy.getLevel() >= spySystem::getSpyCurMaxLvByLvAndRank(spy);
    case HasPiece:
        return isEquipped(spy, condition[1]);
    case HasRank:
        return spy.getRank() >= condition[1];
    case HasTraining:
        return !spy.getTrained().empty();
    case IsOffPatrol:
        return spy.getWorkState() != spyInfo::SPY_STATE_PATROLLING;
    case IsOnDuty:
        return spy.getWorkState() != spyInfo::SPY_STATE_IDLE;
    case Never:
        return false;
    default:
        return true;
    }
}

} // namespace

Ref<spyGuideManager> spyGuideManager::manager;

spyGuideManager::spyGuideManager(const Course& course, int firstStep)
    : m_course(course)
    , m_firstStep(course.chain + std::to_string(firstStep))
{
    Global::globalListenerList->addListener(this);
}

spyGuideManager::~spyGuideManager() { Global::globalListenerList->removeListener(this); }

int spyGuideManager::lastStepOf(const Course& course) { return numberOf(course.lastStep); }

void spyGuideManager::guideAction()
{
    spySystem& spies = spySystem::instance();
    int step = spies.getGuideStep();
    const spyInfo* spy = firstOne();
    if (step < lastStepOf(firstSpy))
        return begin(firstSpy, std::max(step, spy ? 2 : 1)); // step 1 is to hire the first spy
    bool mayTrain = spy && spy->getRank() >= OpeningLevels::spyForTraining && !isAbroad(*spy);
    if (!mayTrain || step >= lastStepOf(training))
        return;
    begin(training, trainingFromOffice);
}

void spyGuideManager::promoted()
{
    spySystem& spies = spySystem::instance();
    const spyInfo* spy = firstOne();
    if (!spy || spy->getRank() != OpeningLevels::spyForTraining || isAbroad(*spy) || spies.getGuideStep() != lastStepOf(firstSpy))
        return;
    begin(training, trainingFromCareer);
}

// Shows the first step after a second, when the espionage building has opened.
void spyGuideManager::begin(const Course& course, int step)
{
    constexpr float untilOpen = 1;
    manager = make<spyGuideManager>(course, step);
    manager->getDisplay().attach();
    manager->getDisplay().clear();
    manager->getDisplay().runAction(sequence(delay(untilOpen), call(manager.get(), &spyGuideManager::nextGuide)));
}

bool spyGuideManager::isDone(const GuideEvent& step) const
{
    const spyInfo* spy = firstOne();
    if (step.getKeyPoint().empty() || !spy)
        return false;
    std::vector<std::string> conditions = str_kit::split(step.getKeyPoint(), ":");
    return std::ranges::all_of(conditions, [this, spy](const std::string& text) {
        std::vector<int> condition;
        str_kit::setIntArrayContent(condition, text, ",");
        condition.resize(2);
        return holds(*spy, condition, m_course.looksAtLevel);
    });
}

void spyGuideManager::nextGuide()
{
    Ref<spyGuideManager> held(this);
    GuideEvent* step = getStep();
    GuideEvent* next = stepNamed(step ? step->getNextId() : m_firstStep);
    int progress = step ? step->getGuideIndex() : 0;
    while (next && isDone(*next)) {
        progress = std::max(progress, next->getGuideIndex());
        next = stepNamed(next->getNextId());
    }
    if (!next)
        return finish();
    if (progress)
        make<SpyHandler>()->saveGuideStep(progress);
    m_stepBefore = Ref<GuideEvent>(step);
    setStep(next);
    getDisplay().setCornerShown(stepNamed(next->getNextId()) != nullptr);
    show();
}

// When the server refuses an order, the question has closed at whose button the step points. The step before opens it again.
void spyGuideManager::lost()
{
    Ref<GuideEvent> before = std::exchange(m_stepBefore, nullptr);
    if (!before || before->getTarget().empty() || isDone(*before) || !GuideTarget::find(before->getTarget()))
        return destroy();
    setStep(before.get());
    show();
}

void spyGuideManager::finish() const
{
    make<SpyHandler>()->saveGuideStep(lastStepOf(m_course));
    destroy();
}

void spyGuideManager::skipGuide()
{
    PromptDialogLayer::ask(Global::translate("guide_skip_prompt"), "confirm", [](Object*) {
        if (manager)
            manager->sureSkipGuide();
    });
}

// Nothing can be touched until the server has answered that the tutorial is skipped.
void spyGuideManager::sureSkipGuide()
{
    m_isSkipping = true;
    getDisplay().clear();
    make<SpyHandler>()->saveGuideStep(lastStepOf(m_course));
}

void spyGuideManager::hearOfSkip(int code)
{
    if (code == spySystem::eventGuideSaved)
        return destroy();
    if (code != spySystem::eventGuideNotSaved)
        return;
    m_isSkipping = false;
    show();
}

void spyGuideManager::happened(int code)
{
    if (m_isSkipping)
        return hearOfSkip(code);
    const GuideEvent* step = getStep();
    if (step && !step->getIsClickNext() && step->getEvent() == code)
        nextGuide();
}

void spyGuideManager::change(Object*, int code)
{
    const GuideEvent* step = getStep();
    // The player may have skipped the lessons, or done the step, without an answer
    if (code == LoginHandle::eventPlayerReplaced && spySystem::instance().getGuideStep() >= lastStepOf(m_course))
        return destroy();
    if (code == LoginHandle::eventPlayerReplaced && !m_isSkipping && step && isDone(*step))
        return nextGuide();
    happened(code);
}

void spyGuideManager::changeO(Object*, int code, Object*) { happened(code); }
