/*
 * Sends orders about one boss and applies the answers to the boss data that the screens share.
 * action() picks the step for an answer by its request number. By then the player may look at
 * another boss, so the steps that change a boss look it up again by its ID and skip the change if
 * another is shown; a fresh boss state replaces the shown one as a whole. A friend's request for
 * help goes once his boss is dead and no opened chest waits, but not before a pending strike is
 * answered.
 */
#include "game/boss/PersonalBossHandler.h"

#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/battle/FightManager.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetChoicer.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <ranges>

using namespace engine;
using client::IoBuffer;

namespace {

Weak<PersonalBossHandler> strikeUnderWay; // null if no strike waits for its answer

PersonalBossDataManager& manager() { return PersonalBossDataManager::instance(); }

// Erases the first matching request. The event is fired even if none matched, so listeners must
// bear a call without a change.
void dropHelpRequest(int bossId)
{
    std::vector<Ref<FriendEvent>>& events = Global::player->getFriendEventList();
    auto found = std::ranges::find_if(events, [bossId](const Ref<FriendEvent>& event) {
        return event->getHelpType() == FriendEvent::helpWithBoss && event->getBossId() == bossId;
    });
    if (found != events.end())
        events.erase(found);
    fire(FriendEvent::eventChanged);
}

// What an answer tells of a fight before the fight's events
struct Outcome {
    static Outcome bytesRead(IoBuffer& reply)
    {
        // A braced list is evaluated from left to right, so the reads follow the order of the
        // fields. With round brackets the order would be open.
        return { reply.readDouble(), reply.readDouble(), reply.readBoolean(), reply.readInt(), reply.readDouble(),
            reply.readUnsignedByte() };
    }

    double dealt; // the damage of all the player's fights, in percent of the boss's life
    double left;
    bool isDead;
    int wait;
    double damage; // life points that the boss has lost in this fight
    int helps;
};

// `share` is the damage in percent of the boss's whole life. The replay needs that life, since the boss may have been
// wounded before.
void replay(IoBuffer& reply, double damage, double share)
{
    auto info = make<Dictionary>();
    FightManager::Events events;
    info->set("personalboss_hurt_value", make<Double>(damage));
    // The whole life follows from the share: 500 points that make 2.5 percent give 500 * 100 / 2.5
    // = 20000. A share of 0 means unknown, and then the entry is left out instead of dividing by
    // zero.
    if (share > 0)
        info->set("defenceWholeLife", make<Double>(damage * 100 / share));
    FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
    FightManager::instance()->init(info, std::move(events));
}

} // namespace

// While a strike waits for its answer, the friend's request for help stays: the answer may tell of chests that the strike has opened.
void PersonalBossHandler::dropRequestOfWreck(const PersonalBossInfo& boss)
{
    if (Ref<PersonalBossHandler> strike = strikeUnderWay.lock(); strike && strike->m_bossId == boss.getBossID())
        return;
    // A chest waits if the damage has opened it and its bit in the award state is not set. The
    // range ends before boxes + 1, so chests 1 to 3 are checked.
    auto isWaiting = [&boss](int box) { return boss.isBoxOpen(box) && !boss.isBoxTaken(box); };
    if (boss.getBossIsDead() && !boss.getIsMineBoss() && std::ranges::none_of(std::views::iota(1, PersonalBossInfo::boxes + 1), isWaiting))
        dropHelpRequest(boss.getBossID());
}

Command PersonalBossHandler::command(int number) const { return ::command(number).number(m_bossId); }

void PersonalBossHandler::refresh()
{
    // takeInfo() then updates the data and fires its events, but leaves the screens as they are.
    m_opensScreen = false;
    askQuietly(ServerPort::fleet, command(FleetRequest::GetLeviathan));
}

void PersonalBossHandler::getTheBossInfo() { access(ServerPort::fleet, command(FleetRequest::GetLeviathan)); }

void PersonalBossHandler::requestFightReportFightBack(int reportId)
{
    // The share is taken from the report now, because the boss shown may have changed when the
    // answer comes. If the report is not found, m_share stays 0 and the replay goes without the
    // whole life.
    if (PersonalBossInfo* boss = manager().find(m_bossId))
        for (const Ref<PersonalBossFightReport>& report : boss->getFightReportArray())
            if (report->getReportID() == reportId)
                m_share = static_cast<double>(report->getHurtPercent());
    access(ServerPort::fleet, command(FleetRequest::ReplayLeviathan).number(reportId));
}

void PersonalBossHandler::strike(bool isAtOnce)
{
    // Marked only when order() returns true, since action() clears the mark with the answer. The
    // pointer is weak, so the mark also lapses if the handler dies first.
    if (order(ServerPort::fleet, command(FleetRequest::AttackLeviathan).byte(isAtOnce)))
        strikeUnderWay = this;
}

void PersonalBossHandler::getHurtBoxAward(int box) { order(ServerPort::fleet, command(FleetRequest::OpenLeviathanChest).number(box)); }

void PersonalBossHandler::saveFleetSetting(const FleetPreset& fleets)
{
    // Kept for takeFormation(), which gets no formation from the answer. The request is written in
    // reverse order, while this copy keeps the player's order.
    m_fleets = fleets;
    Command request = command(FleetRequest::SaveLeviathanFleet);
    FleetChoicer::writePlacesLast(request, fleets | std::views::reverse);
    order(ServerPort::fleet, request);
}

void PersonalBossHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    Ref<PersonalBossInfo> boss(manager().find(m_bossId)); // null if another boss is shown by now
    // Cleared before any step below, or dropRequestOfWreck() would still see a strike under way
    // and keep the request.
    if (event.actionId() == FleetRequest::AttackLeviathan)
        strikeUnderWay = nullptr;
    if (!reply) {
        // Makes up for a check that was put off while the strike waited: the boss may have died
        // meanwhile.
        if (boss)
            dropRequestOfWreck(*boss);
        return tellFailure(event);
    }
    if (!Global::player)
        return;
    switch (event.actionId()) {
    case FleetRequest::GetLeviathan:
        return takeInfo(*reply);
    case FleetRequest::AttackLeviathan:
        return takeFight(*reply);
    case FleetRequest::SaveLeviathanFleet:
        return takeFormation();
    case FleetRequest::ClaimLeviathanReward:
        return takeKillReward(*reply);
    case FleetRequest::OpenLeviathanChest:
        if (boss) {
            boss->setAwardState(reply->readInt());
            dropRequestOfWreck(*boss);
        }
        toast("get_kingOfServer_chest_success");
        return fire(PersonalBossDataManager::eventChanged);
    case FleetRequest::AskForLeviathanHelp:
        if (boss)
            boss->setIsRequestHelp(true);
        toast("personalboss_request_help_success");
        return fire(PersonalBossDataManager::eventChanged);
    case FleetRequest::DeclineLeviathanHelp:
        return dropHelpRequest(reply->readInt());
    case FleetRequest::ReplayLeviathan:
        // The outcome is read while the arguments are evaluated, so the buffer stands at the
        // fight's events when replay() begins to read.
        if (m_asker.isThere())
            replay(*reply, Outcome::bytesRead(*reply).damage, m_share);
        return;
    }
}

void PersonalBossHandler::takeInfo(IoBuffer& reply) const
{
    constexpr const char* reasons[] { nullptr, "personalboss_help_full", "personalboss_dont_have" };
    bool isRefused = reply.readBoolean();
    // Read even without a refusal, because the boss's data follows it. Code 0 and codes beyond the
    // table bring no message.
    auto reason = static_cast<std::size_t>(reply.readUnsignedByte());
    manager().theBossInfo = PersonalBossInfo::bytesReadBossInfo(reply);
    for (int event : { PersonalBossDataManager::eventChanged, PersonalBossDataManager::eventFleet, PersonalBossDataManager::eventReport })
        fire(event);
    if (isRefused) {
        if (reason < std::size(reasons) && reasons[reason])
            toast(reasons[reason]);
        // A refused request for help is of no more use, so it goes whatever the boss's state, and
        // no screen opens.
        return dropHelpRequest(manager().theBossInfo->getBossID());
    }
    dropRequestOfWreck(*manager().theBossInfo);
    if (m_opensScreen && m_asker.isThere())
        openScreen("PersonalBossScene");
}

void PersonalBossHandler::takeFight(IoBuffer& reply) const
{
    auto outcome = Outcome::bytesRead(reply);
    manager().setHelpCnt(outcome.helps);
    double share = 0;
    if (PersonalBossInfo* boss = manager().find(m_bossId)) {
        // The answer gives the sum of all fights, so this fight's share is the growth: from 12 to
        // 14.5 percent makes 2.5. It must be computed before setHurtValue() overwrites the old
        // sum. If another boss is shown, the share stays 0.
        share = outcome.dealt - static_cast<double>(boss->getHurtValue());
        boss->setHurtValue(static_cast<float>(outcome.dealt));
        boss->setRemainBlood(static_cast<float>(outcome.left));
        boss->setBossIsDead(outcome.isDead);
        boss->setNextAttackTime(client::timeIn(outcome.wait, client::currentRectifiedTimeSeconds()));
        dropRequestOfWreck(*boss);
    }
    // Goes on reading where Outcome stopped, so nothing else may read from the reply in between.
    replay(reply, outcome.damage, share);
    fire(PersonalBossDataManager::eventChanged);
}

void PersonalBossHandler::takeFormation() const
{
    if (PersonalBossInfo* boss = manager().find(m_bossId))
        boss->getFleetArray() = FleetChoicer::fleetsOf(m_fleets);
    toast("challenge_setting_success");
    fire(PersonalBossDataManager::eventFleet);
}

void PersonalBossHandler::takeKillReward(IoBuffer& reply) const
{
    AwardPane::showPictures(AwardObj::bytesReadAwards(&reply));
    if (PersonalBossInfo* boss = manager().find(m_bossId))
        boss->setIsGetKillReward(true);
    fire(PersonalBossDataManager::eventChanged);
}
