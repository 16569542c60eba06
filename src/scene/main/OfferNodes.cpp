#include "scene/main/OfferNodes.h"

#include "client/ClientHelpers.h"
#include "engine/base/Log.h"
#include "game/activity/LotteryROA_Manager.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/shop/CheapGiftPacks_Manager.h"

int CheapGiftPacksNode::getEndTime() const { return CheapGiftPacks_Manager::instance().getActivityTime(); }

bool CheapGiftPacksNode::isOffered() const
{
    const auto& pack = CheapGiftPacks_Manager::instance();
    return getSecondsLeft() >= 1 && pack.getNottobuy() && pack.getGiftPacksSid();
}

void CheapGiftPacksNode::end()
{
    CountdownNode::end();
    fire(CheapGiftPacks_Manager::eventOver);
}

int LotteryRecruitNode::getEndTime() const { return LotteryROA_Manager::instance().getActivityTime(); }

void LotteryRecruitNode::end()
{
    CountdownNode::end();
    fire(LotteryROA_Manager::eventOver);
}

// The boss leaves by the server's clock.
int PersonalBossNode::getEndTime() const
{
    int ahead = client::currentRectifiedTimeSeconds() - client::currentTimeSeconds();
    return PersonalBossDataManager::instance().getBossTime() - ahead;
}

void PersonalBossNode::link() { engine::pending("PersonalBossDataManager::getTheBossInfo"); }
