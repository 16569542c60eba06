/*
 * Runs a building's life on the island: reading its record, checking and paying for the next
 * level, and timing the job. The usual path is checkBuild or checkUpgrade, then consume, then
 * upgrade, after which upgradeOnTimer raises the level once the time is up. The finish time
 * doubles as the state, with 0 for no job. Costs and rewards are looked up by the present level,
 * which therefore must not rise before they have been used.
 */
#include "sample/building/Building.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/AttributeId.h"
#include "common/MonthCardGifts.h"
#include "common/PromotionKind.h"
#include "common/ServiceSid.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/Factories.h"
#include "sample/SampleReader.h"
#include "sample/building/PreCondition.h"
#include "sample/island/Island.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"

#include <cmath>

using namespace engine;

namespace {

// Turns a service's percentage into a fraction, so 30 gives 0.3. A service that is absent or not
// running gives 0, which leaves a time unchanged.
float runningShare(int serviceSid)
{
    Service* service = Global::player->getService(serviceSid);
    return service && service->isRunning() ? static_cast<float>(service->getValue()) / 100 : 0;
}

} // namespace

Ref<Building> Building::bytesReadBuilding(client::IoBuffer* buffer)
{
    return readSample<Building>(BuildingFactory::instance(), "Building", buffer);
}

void Building::bytesRead(client::IoBuffer* buffer)
{
    m_level = buffer->readUnsignedByte();
    int left = buffer->readInt();
    // The record holds the seconds left, which become a point in time. 0 has to stay 0, or an idle
    // building would seem to have a job that ends now.
    m_buildCompleteTime = left == 0 ? 0 : client::timeIn(left);
    m_buildTime = buffer->readInt();
    m_index = buffer->readUnsignedByte();
}

int Building::getMoneyConsume() const { return Global::costAtIndex(m_levels->moneyConsumeArray, m_level); }
int Building::getMetalConsume() const { return Global::costAtIndex(m_levels->metalConsumeArray, m_level); }
int Building::getOilConsume() const { return Global::costAtIndex(m_levels->oilConsumeArray, m_level); }
int Building::getSiliconConsume() const { return Global::costAtIndex(m_levels->siliconConsumeArray, m_level); }
int Building::getUraniumConsume() const { return Global::costAtIndex(m_levels->uraniumConsumeArray, m_level); }
int Building::getGemConsume() const { return Global::costAtIndex(m_levels->gemConsumeArray, m_level); }
int Building::getTimeConsume() const { return Global::costAtIndex(m_levels->timeForBuildingArray, m_level); }
int Building::getExpReward() const { return Global::costAtIndex(m_levels->expRewardArray, m_level); }

bool Building::checkBuild(Player* player, int siteIndex)
{
    // If no sample is found for this level, there is no condition to meet.
    auto* condition = PreConditionFactory::instance()->getSample<PreCondition>(Global::valueAtIndex(m_levels->foreBuildArray, m_level));
    if (condition && !condition->check(player))
        return false;
    return checkUpgrade(player) && player->getIsland()->checkConstruct(siteIndex, m_type);
}

bool Building::checkUpgrade(Player* player) { return checkUpgradeBuilding(player) && checkCosts(player); }

bool Building::checkUpgradeBuilding(Player* player) const
{
    if (m_level >= m_maxLevel)
        return false;
    // Other buildings can catch up with the command centre but not pass it: with the centre at
    // level 5, one at level 4 may go to 5, and one at 5 has to wait.
    return m_type == CommandCentre || m_level < player->getIsland()->getCommandLevel();
}

bool Building::checkCosts(Player* player) const
{
    return player->getMoney() >= getMoneyConsume() && player->getMetal() >= getMetalConsume() && player->getOil() >= getOilConsume()
        && player->getSilicon() >= getSiliconConsume() && player->getUranium() >= getUraniumConsume();
}

// Subtracts without checking, so checkCosts has to come first. Gems aren't taken here.
bool Building::consume(Player* player)
{
    player->setMoney(player->getMoney() - getMoneyConsume());
    player->setMetal(player->getMetal() - getMetalConsume());
    player->setOil(player->getOil() - getOilConsume());
    player->setSilicon(player->getSilicon() - getSiliconConsume());
    player->setUranium(player->getUranium() - getUraniumConsume());
    fire(eventPaid, this);
    return true;
}

bool Building::upgrade(Player* player)
{
    m_buildTime = getUpgradeTime(player, false);
    m_buildCompleteTime = client::timeIn(m_buildTime);
    return true;
}

// Only stops the clock: the level stays, and no resources are given back here.
bool Building::cancelUpgrade(Player*)
{
    if (!isUpgrading())
        return false;
    m_buildCompleteTime = m_buildTime = 0;
    return true;
}

bool Building::upgradeOnTimer(int now)
{
    if (!isUpgrading())
        return false;
    Global::globalListenerList->changeI(this, eventTick, now);
    // Asked again because a listener to the tick may have cancelled the job. The finish time would
    // then be 0, which is before now, and the level would rise all the same.
    if (!isUpgrading() || m_buildCompleteTime > now)
        return false;
    // Comes before the level rises, so that the job from level 3 to 4 pays entry 3 and not entry
    // 4.
    Global::player->addExp(getExpReward());
    ++m_level;
    m_buildCompleteTime = 0;
    return true;
}

// Doesn't raise the level itself; the next upgradeOnTimer does. Call it only while a job runs,
// since any time but 0 counts as one.
void Building::upgradeFinishRightNow(Player*) { m_buildCompleteTime = client::currentTimeSeconds(); }

int Building::getUpgradeTime(Player* player, bool withoutBonus) const
{
    auto seconds = static_cast<float>(getTimeConsume());
    // Speed divides the time rather than cutting a share off it: 25 percent turns 100 seconds into
    // 80, not 75.
    if (player)
        seconds = std::ceil(seconds / (static_cast<float>(player->getAttrAdjustment()->getPercent(AttributeId::buildingSpeed)) / 100 + 1));
    if (withoutBonus)
        return static_cast<int>(seconds);
    // The promotion, the month card and the master builder are added up into one share. The
    // services and the card are those of Global::player, even if another player was passed.
    float share = static_cast<float>(getActivityEffect(PromotionKind::BuildersDays)) / 100;
    if (Global::player->hasMonthCard())
        share += static_cast<float>(MonthCardGifts::lessTime) / 100;
    share += runningShare(ServiceSid::masterBuilder);
    seconds = std::ceil(seconds * (1 - share));
    // Borrowed plans cut what the other bonuses have left. With a share of 0.25 and plans worth 50
    // percent, 1000 seconds become 750 and then 375. Each step rounds up to whole seconds.
    return static_cast<int>(std::ceil(seconds * (1 - runningShare(ServiceSid::borrowedPlans))));
}

int Building::getActivityEffect(int kind)
{
    int percent = 0;
    // Promotions of the same kind add up, so 10 and 20 give 30, and one whose time has come no
    // longer counts.
    for (const Ref<EfficientPromotion>& promotion : EfficientPromotionsHandler::m_promotionArray)
        if (promotion->getId() == kind && promotion->getTime() > client::currentRectifiedTimeSeconds())
            percent += promotion->getRange();
    return percent;
}

std::string Building::toString() const
{
    return Sample::toString()
        + formatText(",[type=%d],[index=%d],[level=%d],[name=%s],[buildCompleteTime=%d],[IsRemove=%d]", m_type, m_index, m_level,
            m_levels->name, m_buildCompleteTime, m_removable ? 1 : 0);
}
