/*
 * Sends a spy's use of a skill down one of four ways: nothing or a toast if it can't go ahead, a
 * screen that asks for a name, a request at once, or a question about the price.
 */
#include "scene/spy/SpyOrder.h"

#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"

void SpyOrder::ask()
{
    const spyInfo* spy = spySystem::instance().getOneSpyById(spyId);
    const spySkill* known = spy ? spy->getSkillBySid(skill) : nullptr;
    if (!known)
        return;
    if (skill == spySkill::Treatment && spy->isWhole())
        return toast("spy_do_not_need_treat");
    if (skill == spySkill::Torpedo && known->isWorking())
        return toast("mineBoom have");
    // Pinpoint comes before the test of the price, since it needs a name even when it costs
    // nothing.
    if (skill == spySkill::Pinpoint)
        openScreen("SpyPrecisePositionScene", this);
    else if (known->getPrice() < 1)
        engine::make<SpyHandler>()->useSpyOneSkill(spyId, skill);
    else
        openScreen("SpyPromptDialog", this);
}
