/*
 * Gives one free spin for a stage of the spending activity. open() keeps the stage's number in
 * m_tag, and flush() and spin() look the manager up again each time, closing the screen if it is
 * gone. Prizes and the right to spin both come from that manager.
 */
#include "scene/lottery/DailyLuckLotto_S.h"

#include "classLoad/ClassLoader.h"
#include "game/activity/ActivityManager.h"
#include "game/core/Tell.h"
#include "game/lottery/UseGFAwardHandler.h"
#include "game/lottery/UseGFAwardManager.h"

using namespace engine;

namespace {

Delegating<DailyLuckLotto_S> dailyLuckLotto_S("DailyLuckLotto_S");

const UseGFAwardManager* spending() { return ActivityManager::find<UseGFAwardManager>(); }

} // namespace

void DailyLuckLotto_S::open(Object* tag)
{
    const auto* number = as<Integer>(tag);
    if (!number || !spending())
        return;
    m_tag = number->value;
    if (!init(Global::translate("UseGFAward"), Global::translate("usegemcanget1", spending()->getTagStageGem(m_tag))))
        return;
    setPrice(Global::translate("daily_lotto_tip_2"));
    slideIn();
    flush();
}

void DailyLuckLotto_S::flush()
{
    if (!spending())
        return close();
    // An empty list leaves the former prizes on the wheel.
    if (const Awards& prizes = spending()->getAwards(m_tag); !prizes.empty()) // the server tells none for a claimed stage
        setPrizes(prizes);
    const ClaimState::State state = spending()->getState(m_tag);
    // A claimed stage shows 1 of 1 spins. One that isn't claimable yet shows 0 of 1, but can't be
    // spun either.
    const int spun = state == ClaimState::Claimed ? 1 : 0;
    setSpins(tellSpins(spun, 1), state == ClaimState::Claimable);
}

bool DailyLuckLotto_S::spin()
{
    if (spending())
        return make<UseGFAwardHandler>(answer())->getUseGFAwardActivityAward(spending()->getTagStageGem(m_tag));
    close();
    return false;
}

void DailyLuckLotto_S::revealed(const AwardObj&) { fire(UseGFAwardManager::eventSpun); }
