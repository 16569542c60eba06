/*
 * Keeps the state of the alliances' war as the server last told it. `bytesReadData` reads the
 * stage first, since stage and enrolment decide which fields follow; a war that is being fought or
 * is over continues in `readWar`. Other methods derive from this state the text for the time and
 * the winner's banner, or check whether the player may enrol the alliance.
 */
#include "game/alliancewar/NewAllianceWarManager.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/AllianceLimits.h"
#include "decor/TransMaker.h"
#include "engine/action/Actions.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "game/alliance/Alliance.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "kit/timeKit.h"
#include "sample/Factories.h"
#include "sample/RecordReader.h"

using namespace engine;

void NewAllianceWarManager::bytesReadData(client::IoBuffer* reply)
{
    int stage = reply->readUnsignedByte();
    // A stage that isn't one of these three counts as Finished, so for an enrolled alliance the
    // reply is then read by readWar.
    m_stage = stage == Enrolment || stage == Matching || stage == Fighting ? stage : Finished;
    m_centerTime = reply->readInt();
    m_isAllianceEnrolled = reply->readBoolean();
    if (!m_isAllianceEnrolled) {
        // During enrolment a new war is starting, so the player's enrolment and the number of
        // players are reset. In later stages they keep their values, like the other fields that
        // this short reply doesn't contain.
        if (m_stage == Enrolment) {
            m_isPlayerEnrolled = false;
            m_enrollPlayerNum = 0;
        }
        return;
    }
    m_myAllianceId = reply->readInt();
    switch (m_stage) {
    case Enrolment:
        m_isPlayerEnrolled = reply->readBoolean();
        m_enrollPlayerNum = reply->readInt();
        return;
    case Matching:
        // Nobody has been beaten before the fighting starts, so one number serves as both counts.
        m_enrollPlayerNum = m_remainingPlayerNum = reply->readInt();
        m_alliancePower = reply->readInt();
        m_myServerName = reply->readUtf();
        return;
    }
    readWar(reply);
}

void NewAllianceWarManager::readWar(client::IoBuffer* reply)
{
    // These two values aren't kept, but must be read so that the next read finds the server's
    // name.
    reply->readInt();
    reply->readUtf();
    m_myServerName = reply->readUtf();
    m_enrollPlayerNum = reply->readInt();
    m_alliancePower = reply->readInt();
    m_enemyAllianceId = reply->readInt();
    theEnemyAlliance.bytesRead(reply);
    m_remainingPlayerNum = reply->readInt();
    isMyAllianceWin = reply->readBoolean();
    m_round = reply->readInt();
    m_allRounds = reply->readInt();
    theFightShowDataArray = readRecords<NewAllianceWar_fightShowData>(*reply, reply->readUnsignedByte());
}

void NewAllianceWarManager::bytesReadRanks(client::IoBuffer* reply)
{
    for (auto* ranks : { &theRankArray1, &theRankArray2 }) {
        *ranks = readRecords<allianceWarRankPlayer>(*reply, reply->readUnsignedByte());
        // The reply has no ranks: they follow from the order of the records and start at 1 again
        // for the second alliance.
        int rank = 0;
        for (const Ref<allianceWarRankPlayer>& player : *ranks)
            player->setRank(++rank);
    }
}

bool NewAllianceWarManager::canEnrollnNewAllianceWar()
{
    const Alliance* alliance = Alliance::own();
    return alliance && alliance->getLevel() >= AllianceLimits::hegemonyLevel && alliance->getOwnMilitaryRank() != MemberInfo::Ordinary;
}

void NewAllianceWarManager::enrollAllianceWar()
{
    if (canEnrollnNewAllianceWar())
        make<NewAllianceWarHandle>()->enrollAllianceWarHandle();
    else
        queueToast("newAllianceWarTips_5");
}

void NewAllianceWarManager::no_enroll_stage_check()
{
    if (!m_isAllianceEnrolled && m_stage != Enrolment)
        fire(eventNotEnrolled, this);
}

std::string NewAllianceWarManager::getNowCenterTime() const
{
    constexpr int sunday = 7;
    std::tm time = timeKit::parseGMTime(client::timeIn(m_centerTime, Global::getSystemTime()));
    // tm_wday is 0 on Sunday, but the text keys count from Monday as 1. Wednesday stays 3, and
    // Sunday turns from 0 into 7.
    int day = time.tm_wday ? time.tm_wday : sunday;
    return Global::translate(
        "new2AllianceWarTime_" + std::to_string(day), timeKit::getTimeFormat(time.tm_hour), timeKit::getTimeFormat(time.tm_min));
}

std::vector<Ref<allianceWarAward>> NewAllianceWarManager::getAwardArray()
{
    std::vector<Ref<allianceWarAward>> awards;
    // A prize without a template is left out, so the result can be shorter than awardSidArray.
    for (int sid : awardSidArray)
        if (auto* award = NewAllianceWarFactory::instance()->getSample<allianceWarAward>(sid); check(award, "a prize without a template"))
            awards.emplace_back(award);
    return awards;
}

Ref<Node> NewAllianceWarManager::createWinNode() const
{
    constexpr float ownSide = 230, enemySide = 580, height = 750;
    auto banner = make<Node>();
    for (const char* frame : { "win_new_alliance_war_1.png", "win_new_alliance_war_2.png" }) {
        Ref<Sprite> sprite = Sprite::createWithSpriteFrameName(frame);
        sprite->setPosition(TransMaker::transPoint(isMyAllianceWin ? ownSide : enemySide, height, 1));
        // This must be asked before addChild: the banner has no children only while the first
        // picture is being made.
        if (banner->getChildren().empty()) // the first picture shows rays, which turn behind the second one
            sprite->runAction(repeatForever(rotateBy(1, 30)));
        banner->addChild(sprite);
    }
    return banner;
}
