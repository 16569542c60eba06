#include "game/task/GuideChain.h"

#include "game/core/Global.h"
#include "game/task/GuideTarget.h"
#include "scene/PromptDialogLayer.h"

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
    m_isPassingOver = false;
    if (next->getType() == silentEnd)
        return finish(true);
    show();
}

// Passes over what the player has done already.
bool GuideChain::checkCurrentGuideIndex()
{
    if (!getStep() || !isReached(getStep()->getKeyPoint(), m_isPassingOver))
        return false;
    m_isPassingOver = true;
    nextGuide();
    return true;
}

// It goes back to the last step that can be done where he is. Once he is where it all began, that is at least the one where
// this part did.
void GuideChain::lost()
{
    forgetView();
    GuideEvent* resume = stepNamed(chain + std::to_string(getMark()));
    GuideEvent* possible = nullptr;
    auto isCurrent = [this](const GuideEvent& step) { return getStep() && step.getId() == getStep()->getId(); }; // a login reads all anew
    for (GuideEvent* step = resume; step && !isCurrent(*step); step = stepNamed(step->getNextId()))
        if (!step->getTarget().empty() && GuideTarget::find(step->getTarget()))
            possible = step;
    if (possible) {
        setStep(possible);
        return show();
    }
    if (!resume || isCurrent(*resume) || !isAtStart())
        return;
    setStep(nullptr);
    nextGuide();
}

bool GuideChain::isWaitingFor(int event) const
{
    const GuideEvent* step = getStep();
    if (!step || (step->getType() == waitingStep && !step->getKeyPoint().empty())) // until that is reached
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
