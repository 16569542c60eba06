#include "game/guide/GuideChain.h"

#include "dialogs/PromptDialogLayer.h"
#include "game/core/Global.h"
#include "game/guide/GuideTarget.h"

using namespace engine;

bool GuideChain::isLast(int mark)
{
    const GuideEvent* step = stepNamed(chain + std::to_string(mark));
    return !step || step->getNextId().empty();
}

void GuideChain::nextGuide()
{
    constexpr int silentEnd = 4;
    Ref<GuideChain> held(this);
    const GuideEvent* step = getStep();
    if (step && step->getGuideIndex() != 0)
        saveMark(step->getGuideIndex());
    GuideEvent* next = stepNamed(step ? step->getNextId() : chain + std::to_string(getMark()));
    if (!next)
        return finish(false);
    setStep(next);
    getDisplay().setCornerShown(!next->getNextId().empty());
    if (checkCurrentGuideIndex())
        return;
    // Stays true only while the next step closes a screen, too
    m_isPassingOver = m_isPassingOver && next->getTarget() == GuideTarget::closeButton;
    if (next->getType() == silentEnd)
        return finish(true);
    show();
}

// Passes over steps that the player has done already, and after those over steps that would close a screen if none is open.
bool GuideChain::checkCurrentGuideIndex()
{
    if (!getStep() || !isReached(getStep()->getKeyPoint(), m_isPassingOver && isAtStart()))
        return false;
    m_isPassingOver = true;
    nextGuide();
    return true;
}

// Returns a step whose button is on the screen: the first one to which only taps lead from the current step, or else the last one between
// the saved step, `resume`, and the current step. Returns null if the current step lies before the saved one.
GuideEvent* GuideChain::findPossible(GuideEvent* resume) const
{
    auto isThere = [](const GuideEvent& step) { return !step.getTarget().empty() && GuideTarget::find(step.getTarget()); };
    GuideEvent* before = nullptr;
    GuideEvent* current = resume;
    // Compares ids, since a login reads all steps anew
    for (; current && current->getId() != getStep()->getId(); current = stepNamed(current->getNextId()))
        if (isThere(*current))
            before = current;
    if (!current)
        return nullptr;
    for (GuideEvent* step = current; step && step->getIsClickNext();) {
        step = stepNamed(step->getNextId());
        if (step && isThere(*step))
            return step;
    }
    return before;
}

// Finds a step for the place where the player is. If he is back where the tutorial begins, the saved step shows again.
void GuideChain::lost()
{
    forgetView();
    if (checkCurrentGuideIndex())
        return;
    GuideEvent* resume = stepNamed(chain + std::to_string(getMark()));
    if (GuideEvent* possible = findPossible(resume)) {
        setStep(possible);
        return show();
    }
    if (!resume || resume->getId() == getStep()->getId() || !isAtStart())
        return;
    setStep(nullptr);
    nextGuide();
}

bool GuideChain::isWaitingFor(int event) const
{
    const GuideEvent* step = getStep();
    // A waiting step with a goal ends when that goal is reached, not with an event
    if (!step || (step->getType() == waitingStep && !step->getKeyPoint().empty()))
        return false;
    const bool isWaiting = !step->getIsClickNext() || step->getType() == waitingStep;
    return isWaiting && (step->getEvent() == 0 || step->getEvent() == event);
}

void GuideChain::skipGuide()
{
    auto skip = [self = Weak<GuideChain>(this)](Object*) {
        if (Ref<GuideChain> guide = self.lock(); guide && guide->getStep())
            guide->sureSkipGuide();
    };
    PromptDialogLayer::ask(Global::translate("guide_skip_prompt"), "confirm", skip);
}
