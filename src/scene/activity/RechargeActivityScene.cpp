/*
 * Lists a reward for each number of days with a gem purchase. getActivityData() asks the server,
 * and read() replaces the entries, the day count and the end time. A push in changeI() or a claim
 * confirmed through taken() changes the entries in place. All three paths end in show(), which
 * sorts the entries and has createInfoNode() build rows from their state.
 */
#include "scene/activity/RechargeActivityScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/ReadMoment.h"
#include "common/Requests.h"
#include "game/activity/ActivityAwardHandler.h"
#include "game/core/Command.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/shop/Cashier.h"
#include "sample/campaign/Accumulation.h"
#include "scene/activity/ActivityRow.h"

#include <algorithm>

using namespace engine;

namespace {
Delegating<RechargeActivityScene> rechargeActivityScene("RechargeActivityScene");
}

bool RechargeActivityScene::init()
{
    if (!ActivityPage::init("recharge_activity_scene_title", "promotion_gem_days.png"))
        return false;
    setText(Global::translate("recharge_activity_scene_describe"));
    getActivityData();
    return true;
}

void RechargeActivityScene::getActivityData() { ask(command(ActivityRequest::AboutGemDays).byte(ActivityRequest::GetDays)); }

void RechargeActivityScene::read(client::IoBuffer& reply, int)
{
    // Two bytes for the sid, one for the state and at least one for the awards.
    constexpr int smallestEntry = 4;
    const int count = reply.limitCount(reply.readUnsignedByte(), smallestEntry);
    m_entries.clear();
    // The number of days isn't in the reply: it is the entry's place, so the first entry stands
    // for 1 day. Sorting comes later and doesn't affect it.
    for (int days = 1; days <= count; ++days) {
        auto entry = make<Accumulation>();
        entry->setSid(reply.readUnsignedShort());
        entry->setAwardState(reply.readUnsignedByte());
        entry->getAward() = AwardObj::bytesReadAwards(&reply);
        entry->setTotalNum(days);
        m_entries.push_back(entry);
    }
    m_rechargeDays = reply.readUnsignedByte();
    m_endTime = client::readMomentFromNow(reply);
    countDown(promotion, m_endTime);
    show();
}

void RechargeActivityScene::show()
{
    // false sorts before true, so claimed entries go to the end: an open entry with sid 2 comes
    // before a claimed one with sid 0. Within both parts the sid decides.
    std::ranges::sort(
        m_entries, {}, [](const Ref<Accumulation>& entry) { return std::pair(entry->getAwardState() == Claimed, entry->getSid()); });
    showList(m_entries, this);
}

void RechargeActivityScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        getActivityData();
}

// `value` is the number of days on which the player has bought gems, and lets him claim the reward for that number. The
// server can send the same number again after he has claimed it.
void RechargeActivityScene::changeI(Object*, int code, int value)
{
    // Before the first reply there are no entries to change, and that reply brings its own day
    // count.
    if (code != PlayerPushes::eventGemDays || m_entries.empty())
        return;
    m_rechargeDays = value;
    // Sids count from 0 and days from 1, so a value of 3 makes the entry with sid 2 claimable.
    for (const Ref<Accumulation>& entry : m_entries)
        if (entry->getSid() + 1 == value && entry->getAwardState() != Claimed)
            entry->setAwardState(Claimable);
    show();
}

Ref<Node> RechargeActivityScene::createInfoNode(Object* item)
{
    constexpr Color3 grey { 166, 166, 166 };
    auto& entry = *static_cast<Accumulation*>(item);
    const int state = entry.getAwardState();
    auto row = ActivityRow::create(Global::translate("recharge_day_award_new", entry.getTotalNum()), entry.getAward());
    if (state == Claimed) {
        row->tellTaken();
        return row;
    }
    row->setProgress(m_rechargeDays, entry.getTotalNum());
    // This is asked before the end time, so a reward already earned can still be claimed after the
    // promotion. The way to the gem store is offered just while bought gems count.
    if (state == Claimable)
        row->offerClaim([this, sid = entry.getSid()](Object*) {
            make<ActivityAwardHandler>(Callback<int, int>(this, &RechargeActivityScene::taken))->getRechargeDay(sid);
        });
    else if (m_endTime <= client::currentRectifiedTimeSeconds())
        row->tell("Promotions_End", grey);
    else if (state == NotYet)
        row->offerWay("charge_Now", [](Object*) { Cashier::instance()->openGemStore(); });
    return row;
}

// Takes over the day count that comes with the claim; show() then moves the claimed entry to the
// end.
void RechargeActivityScene::taken(int sid, int days)
{
    m_rechargeDays = days;
    for (const Ref<Accumulation>& entry : m_entries)
        if (entry->getSid() == sid)
            entry->setAwardState(Claimed);
    show();
}
