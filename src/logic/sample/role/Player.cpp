/*
 * Creates and copies players, and passes on to a newly read player what the one before him knew.
 * The default and the copying constructor both go through the one that takes an island, so each
 * player gets a bonus table and progress objects of his own. Copying through copyWithZone also
 * works out the bonuses, which the copy constructor alone leaves empty. Waiting times are stored
 * as end moments and given out as the seconds left.
 */
#include "sample/role/Player.h"

#include "client/ClientHelpers.h"
#include "game/activity/GrowUpActivity.h"
#include "game/core/Global.h"
#include "sample/AwardObj.h"
#include "sample/building/Building.h"
#include "sample/campaign/Accumulation.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/campaign/TearPointInfo.h"
#include "sample/island/Island.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/prop/LimiteProp.h"
#include "sample/prop/NormalProp.h"
#include "sample/prop/Prop.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/BookMark.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/LimitAward.h"
#include "sample/role/VipRestrictedToBuy.h"
#include "sample/service/ChapterService.h"
#include "sample/service/Service.h"
#include "sample/skill/Skill.h"
#include "sample/task/Achievement.h"
#include "sample/task/ActivationTask.h"
#include "sample/task/Task.h"

#include <algorithm>

using namespace engine;

namespace {
bool holds(const std::vector<int>& list, int value) { return std::ranges::find(list, value) != list.end(); }
// Never negative: with an end at 100 and the clock at 130, the result is 0.
int secondsUntil(int time) { return std::max(time - client::currentTimeSeconds(), 0); }
} // namespace

Player::Player()
    : Player(make<Island>())
{
}

Player::Player(Ref<Island> island)
    : m_island(std::move(island))
    , m_attrAdjustment(make<AttrAdjustment>())
    , m_checkPointInfo(make<CheckPointInfo>())
    , m_tearPointInfo(make<TearPointInfo>())
    , m_ruinsPointInfo(make<RuinsPointInfo>())
    , m_growUpPlan(make<GrowUpActivity>())
    , m_kingOfServerData(make<KingOfServerDataStruct>())
{
}

// Defined here because the header only declares many of the classes that the members refer to,
// while they are complete in this file.
Player::~Player() = default;

// Takes over only the members listed here. The others, such as energy, tasks and friends, start as
// in a new player, so a new member needs a line here if copies are to have it.
Player::Player(const Player& other)
    : Player(Ref<Island>::cast(other.m_island->copy()))
{
    // The constructor called above builds the base class afresh, so both ids have to be set by
    // hand.
    setSid(other.getSid());
    setUid(other.getUid());
    m_requestBuildingArray = other.m_requestBuildingArray;
    m_requestPropingArray = other.m_requestPropingArray;
    m_level = other.m_level;
    m_exp = other.m_exp;
    m_resources = other.m_resources;
    // Copying a list of Ref copies the references: both players then share the same items, as they
    // do with the bag, services and skills below.
    m_limitePropList = other.m_limitePropList;
    m_propArray = other.m_propArray;
    m_bundleLength = other.m_bundleLength;
    // Buildings, unlike those items, are copied one by one, so a change to a building of the copy
    // doesn't reach the original's.
    for (Ref<Building>& building : m_island->getBuildingArray())
        building = Ref<Building>(as<Building>(building->copy()));
    // Has to come after the loop, so that it works with the copied buildings and not with those
    // they replace.
    m_island->initNowBilding();
    m_serviceArray = other.m_serviceArray;
    m_skillArray = other.m_skillArray;
    m_style = other.m_style;
    m_dailyReawrdCount = other.m_dailyReawrdCount;
    m_freeLottoCount = other.m_freeLottoCount;
    m_freeLottoTime = other.m_freeLottoTime;
    m_freeLottoLimitCount = other.m_freeLottoLimitCount;
    m_lowLottoFlag = other.m_lowLottoFlag;
    m_highLottoFlag = other.m_highLottoFlag;
    m_playerLottoMark = other.m_playerLottoMark;
    m_giftBagButtonFlag = other.m_giftBagButtonFlag;
    m_materialArray = other.m_materialArray;
    m_playerEquipmentMark = other.m_playerEquipmentMark;
    m_playerGetRewardsTime = other.m_playerGetRewardsTime;
    m_dailyDiscountPropList = other.m_dailyDiscountPropList;
    m_accumulationRechargeArray = other.m_accumulationRechargeArray;
    m_accumulationConsumptionArray = other.m_accumulationConsumptionArray;
    m_energyValue = other.m_energyValue;
    m_isCanGetEnergy = other.m_isCanGetEnergy;
}

Ref<Object> Player::copyWithZone(Object*) const
{
    // The copy's bonus table is still empty at this point, since the constructor makes a new one
    // and doesn't fill it.
    auto copy = make<Player>(*this);
    bool isTemplate = m_island->getBuildingArray().empty() && m_serviceArray.empty() && m_skillArray.empty();
    if (!isTemplate) // a player without buildings, services and skills has no bonuses
        copy->resetAdjustment();
    return copy;
}

bool Player::getBuildIsRequest(int site) const { return holds(m_requestBuildingArray, site); }
bool Player::getPropIsRequest(int site) const { return holds(m_requestPropingArray, site); }

int Player::getChallengeTime() const { return secondsUntil(m_challengeEnd); }
// Stores the end moment instead of the seconds, so the getter counts down without any timer.
void Player::setChallengeTime(int seconds) { m_challengeEnd = client::timeIn(seconds); }
int Player::getWorldBossChallengeTime() const { return secondsUntil(m_worldBossChallengeEnd); }
void Player::setWorldBossChallengeTime(int seconds) { m_worldBossChallengeEnd = client::timeIn(seconds); }

// Called on the new player; overwrites his values with those of the player before, who stays
// unchanged. The lists hold references, so both players share the same friends.
void Player::takeOverLoginData(const Player& before)
{
    m_isLandIndex = before.m_isLandIndex;
    m_friendList = before.m_friendList;
    m_blackList = before.m_blackList;
    // Appends, while the lists above are replaced: events that this player already has stay in
    // front, and a second call would add the same ones again.
    std::ranges::copy(before.getFriendChange(), std::back_inserter(m_friendEventList));
    m_intimacy = before.m_intimacy;
    m_interActionCount = before.m_interActionCount;
    m_interActionLimitCount = before.m_interActionLimitCount;
    m_recieveCount = before.m_recieveCount;
    m_recieveLimitCount = before.m_recieveLimitCount;
    m_giftBagButtonFlag = before.m_giftBagButtonFlag;
    m_hadLabStarActivity = before.m_hadLabStarActivity;
    m_isDailyLottoShown = before.m_isDailyLottoShown;
    m_showUnBind = before.m_showUnBind;
    m_isUnlockAccount = before.m_isUnlockAccount;

    // The record of a whole player lacks these values: they come in messages of their own, or the player sets them.
    m_showPay = before.m_showPay;
    m_vipRestrictedToBuyWarn = before.m_vipRestrictedToBuyWarn;
    // The end moment is copied, not the seconds left, so the waiting time runs on without a jump.
    m_worldBossChallengeEnd = before.m_worldBossChallengeEnd;
    m_worldChatNum = before.m_worldChatNum;
    m_allianceChatNum = before.m_allianceChatNum;
    m_chatSelfNum = before.m_chatSelfNum;
    m_hasNewBulletin = before.m_hasNewBulletin;
    m_hasNewSystemNews = before.m_hasNewSystemNews;
    m_frdCommendList = before.m_frdCommendList;
    m_greatMultFleetIso = before.m_greatMultFleetIso;
    // Each feature's own data is handed over by PlayerParts, so it needs no line of its own here.
    m_parts.takeOver(before.m_parts);
}
