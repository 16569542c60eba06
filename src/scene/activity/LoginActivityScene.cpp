/*
 * Lists the login days with their rewards and lets the player claim a day or buy back a missed
 * one. The reply is turned into one entry per day, and the entry's state decides what its row
 * offers. Claiming and buying back both end in taken, which updates the entry and the price
 * locally and sorts the list anew. Certain events make the page ask the server again.
 */
#include "scene/activity/LoginActivityScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ReadMoment.h"
#include "common/Requests.h"
#include "game/activity/ActivityAwardHandler.h"
#include "game/activity/ActivityPort.h"
#include "game/core/Command.h"
#include "game/core/Questions.h"
#include "game/login/LoginHandle.h"
#include "sample/campaign/Accumulation.h"
#include "scene/activity/ActivityRow.h"
#include "scene/building/SpeedUp.h"

#include <algorithm>
#include <tuple>

using namespace engine;

namespace {
Delegating<LoginActivityScene> loginActivityScene("LoginActivityScene");
}

bool LoginActivityScene::init()
{
    if (!ActivityPage::init("login_activity_scene_title", "promotion_days.png"))
        return false;
    setText(Global::translate("login_activity_scene_describe"));
    askForDays();
    return true;
}

void LoginActivityScene::askForDays() { ask(command(ActivityRequest::AboutSeaDays).byte(ActivityRequest::GetDays)); }

void LoginActivityScene::read(client::IoBuffer& reply, int)
{
    // In bytes: two for the sid, one for the state and one for the current number, which leaves
    // one for the awards.
    constexpr int smallestDay = 5;
    const int count = reply.limitCount(reply.readUnsignedByte(), smallestDay);
    m_days.clear();
    for (int day = 1; day <= count; ++day) {
        auto entry = make<Accumulation>();
        entry->setSid(reply.readUnsignedShort());
        entry->setAwardState(reply.readUnsignedByte());
        entry->getAward() = AwardObj::bytesReadAwards(&reply);
        entry->setCurrentNum(reply.readUnsignedByte());
        // The reply does not number the days. The position counts, so the third entry needs three
        // days.
        entry->setTotalNum(day);
        m_days.push_back(entry);
    }
    m_price = reply.readInt();
    // This byte is not used, but it must be read so that the end time after it is read from the
    // right place.
    reply.readUnsignedByte();
    countDown(promotion, client::readMomentFromNow(reply));
    show();
}

// Lists the days: first those whose reward can be claimed, last those whose reward is taken.
void LoginActivityScene::show()
{
    std::ranges::sort(m_days, {}, [](const Ref<Accumulation>& day) {
        // False sorts before true, and equal states go by sid. If day 1 is claimed, 2 claimable
        // and 3 not yet due, the order is 2, 3, 1.
        return std::tuple(day->getAwardState() != Claimable, day->getAwardState() == Claimed, day->getSid());
    });
    showList(m_days, this);
}

void LoginActivityScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        askForDays();
    if (code == ActivityPort::eventLoginDays)
        quietly([this] { askForDays(); });
}

Ref<Node> LoginActivityScene::createInfoNode(Object* item)
{
    constexpr Color3 yellow { 255, 255, 0 };
    auto& day = *static_cast<Accumulation*>(item);
    const int sid = day.getSid();
    auto row = ActivityRow::create(Global::translate("login_day_award_new", day.getTotalNum()), day.getAward());
    row->setProgress(day.getCurrentNum(), day.getTotalNum());
    switch (day.getAwardState()) {
    case NotYet:
        // Only the first day still to come gets the note. The search finds at least this day
        // itself, so its result can be dereferenced.
        if (std::ranges::find(m_days, NotYet, &Accumulation::getAwardState)->get() == &day)
            row->tell("next_day_get", yellow);
        break;
    case Claimable:
        // The button keeps the sid and not the entry, because a new reply replaces all entries.
        row->offerClaim(
            [this, sid](Object*) { make<ActivityAwardHandler>(Callback<int, int>(this, &LoginActivityScene::taken))->getLoginDay(sid); });
        break;
    case Missed:
        row->offerWay("login_find_time_award", [this, sid](Object*) { buyBack(sid); });
        break;
    default:
        row->tellTaken();
    }
    return row;
}

void LoginActivityScene::buyBack(int sid)
{
    SpeedUp::askForGems(m_price, "sureBuyFindAward", "confirm", SpeedUp::NoKind,
        [sid, taken = Callback<int, int>(this, &LoginActivityScene::taken)] { make<ActivityAwardHandler>(taken)->buyLoginDay(sid); });
}

void LoginActivityScene::taken(int sid, int price)
{
    // The price of a missed day can change with each reward taken, so the next purchase must use
    // the new one.
    m_price = price;
    for (const Ref<Accumulation>& day : m_days)
        if (day->getSid() == sid)
            day->setAwardState(Claimed);
    show();
}
