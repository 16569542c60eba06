/*
 * Shows one day of the welfare week under a row of day buttons, with tabs for gifts, tasks and the
 * discounted item. Choosing a day leads through choiceOneDay to showDay, which builds the tabs
 * anew. Each tab's list gets its entries from itemsOf and hands them back to createInfoNode, which
 * makes the rows. Events about changed data lead to flush, which refills the lists already built
 * and leaves the tabs in place. m_day ties this together: it must name a day that the welfare
 * record has before flashMark or createInfoNode runs.
 */
#include "scene/activity/RecruitWelfareScene.h"

#include "client/ClientHelpers.h"
#include "common/Prices.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/activity/RecruitHandler.h"
#include "game/activity/RecruitWelfare.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/main/MainRequests.h"
#include "game/reward/RewardLook.h"
#include "game/shop/Cashier.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/ShowTips.h"
#include "scene/activity/ActivityRow.h"
#include "scene/activity/AwardIcons.h"
#include "scene/building/SpeedUp.h"
#include "scene/task/GatedWays.h"
#include "ui/BobbingMark.h"
#include "ui/SetLabel.h"
#include "ui/StrikeOut.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int week = 7;
// Names and marks are found by adding the day's index from 0 to the first tag, so the third day
// has its name at 13 and its mark at 23. The buttons inside Days count from 1 instead.
enum HeadPart { Days = 1, TasksEnd = 3, ClaimsEnd, FirstName = 11, FirstMark = 21 }; // nodes of recruit_days.ccbi

// Titles of the Tasks tab, indexed by m_day.
const char* const themes[week] { "activity_recruit_activity_1", "activity_recruit_activity_2", "activity_recruit_activity_3",
    "activity_recruit_activity_4", "activity_recruit_activity_5", "activity_recruit_activity_6", "activity_recruit_activity_7" };

void openYard() { open(GatedWay::Shipyard); }
// For each of the activity's seven days, opens the screen where the player does the day's tasks.
void (*const ways[week])() { [] { openScreen("StoryScene"); }, openYard, [] { open(GatedWay::Arena); }, [] { open(GatedWay::Research); },
    [] { openScreen("PlayerInfoScene"); }, [] { fire(MainRequests::eventBuildings); }, openYard };

// A row of a list: the tab, and the row's index in it
using Entry = Shared<std::pair<int, int>>;

int vipLevel() { return Global::player->getUser_state(); }
int halfPrice(const Prop& prop) { return Prices::half(prop.getGemCost()); }
// The end itself counts as over, so at the very second of getActivityTime the tasks are closed.
bool areTasksOver() { return RecruitWelfare::instance().getActivityTime() <= client::currentTimeSeconds(); }
// An end in the past gives the text for zero seconds, not a negative time.
std::string timeLeft(int end) { return str_kit::getTimeString(std::max(end - client::currentTimeSeconds(), 0)); }

} // namespace

bool RecruitWelfareScene::init(Size size)
{
    if (!RewardPage::init(size))
        return false;
    m_head = LayoutReader::read("recruit_days.ccbi").root;
    m_head->setPosition(0, size.height - m_head->getContentSize().height);
    addChild(m_head);
    for (int day = 0; day < week; ++day) {
        m_head->getChildByPath<MenuItem>({ Days, day + 1 })->setHandler([this, day](Object*) { choiceOneDay(day); });
        setLabel(*m_head, FirstName + day, Global::translate("Daily_Scene_Date", day + 1));
        bobMark(m_head->getChildByTag(FirstMark + day));
    }
    // The head and the sign must both exist before showDay, which shows one and hides the other.
    m_emptySign = addEmptySign(*this, "recruit_over", { size.width / 2, size.height / 2 });
    showDay();
    showTimes();
    schedule(&RecruitWelfareScene::showTimes, 1);
    return true;
}

void RecruitWelfareScene::choiceOneDay(int day)
{
    // Buttons of days that have not begun stay enabled, so that a tap on them can give this
    // message.
    if (!RecruitWelfare::instance().getDay(day))
        return toast("activity not open");
    m_day = day;
    showDay();
}

void RecruitWelfareScene::showDay()
{
    // The old tabs and lists belong to the day shown before. The list pointers are cleared along
    // with them, or flush would refill lists that are no longer on the page.
    if (m_pages)
        m_pages->removeFromParent();
    m_pages = nullptr;
    for (auto& list : m_lists)
        list = nullptr;
    const bool isThere = RecruitWelfare::instance().getDay(m_day) != nullptr;
    m_head->setVisible(isThere);
    m_emptySign->setVisible(!isThere);
    if (!isThere)
        return;
    // Gives SubPages a builder instead of a finished list, so m_lists[tab] is filled when the
    // tab's page is built. The list then opens at a row to claim.
    auto page = [this](Tab tab) {
        return [this, tab](Size size) -> Ref<Node> {
            m_lists[tab] = BuildScrollView::create({ getContentSize().width, size.height }, itemsOf(tab), this, 6, {}, 4);
            ActivityRow::scrollToClaim(*m_lists[tab]);
            return m_lists[tab];
        };
    };
    // The tabs take the height below the head, less the gap, so the head must already be in its
    // place.
    m_pages = SubPages::create({ getContentSize().width, m_head->getPositionY() - gap },
        { { "activity_recruit_dailyAward", page(Gifts) }, { themes[m_day], page(Tasks) },
            { "activity_recruit_discount", page(Discount) } });
    addChild(m_pages);
    flashMark();
}

// Shows the rewards as they are now. After a new login the week can have fewer days, or be over.
void RecruitWelfareScene::flush()
{
    // Without pages the week was empty at the last look, and without the day m_day points past the
    // week's end. Both cases start again at the first day, and showDay puts up the empty sign if
    // that is missing too.
    if (!m_pages || !RecruitWelfare::instance().getDay(m_day)) {
        m_day = 0;
        return showDay();
    }
    // Tabs not looked at yet have no list to refill; they read the current data when they are
    // built.
    for (int tab = 0; tab < tabs; ++tab)
        if (m_lists[tab])
            m_lists[tab]->reset(itemsOf(static_cast<Tab>(tab)), this);
    flashMark();
}

// Rows take the VIP level, gem total and award states at the moment they are made, so a change in
// these shows up only after a rebuild.
void RecruitWelfareScene::change(Object* source, int code)
{
    if (code == RecruitWelfare::eventChanged || code == Player::eventScores || code == Island::eventResources)
        flush();
    else
        RewardPage::change(source, code);
}

// Updates the day buttons and the marks on the tabs. Needs m_pages and a valid m_day, which
// showDay and flush both make sure of before the call.
void RecruitWelfareScene::flashMark()
{
    const auto& days = RecruitWelfare::instance().getWelfareOneDays();
    // The record holds one entry for each day begun. With 3 entries, indexes 0 to 2 look open and
    // 3 to 6 look closed.
    const int begun = static_cast<int>(days.size());
    for (int day = 0; day < week; ++day) {
        const bool hasBegun = day < begun;
        auto* button = m_head->getChildByPath<MenuItemSprite>({ Days, day + 1 });
        button->setNormalImage(Sprite::createWithSpriteFrameName(hasBegun ? "recruit_day.png" : "recruit_day_off.png"));
        // The chosen day's button is disabled, which also keeps a second tap from rebuilding the
        // same tabs.
        button->setEnabled(day != m_day);
        m_head->getChildByTag<Label>(FirstName + day)->setColor(hasBegun ? Color3 { 255, 255, 255 } : Color3 { 143, 176, 194 });
        m_head->getChildByTag(FirstMark + day)->setVisible(hasBegun && RecruitWelfare::instance().hasSomething(day));
    }
    const WelfareOneDay& day = days[static_cast<std::size_t>(m_day)];
    m_pages->showMark(Gifts, day.hasDailyAward(vipLevel()));
    m_pages->showMark(Tasks, day.hasTaskAward());
    m_pages->showMark(Discount, !day.discount.isBuy);
}

// Runs once from init and then every second. The tasks and the claims have separate ends, so the
// claim time can still run when the tasks are over.
void RecruitWelfareScene::showTimes()
{
    const RecruitWelfare& welfare = RecruitWelfare::instance();
    setLabel(*m_head, TasksEnd,
        areTasksOver() ? Global::translate("recruit_tasks_over")
                       : Global::translate("activity_recruit_overTime") + timeLeft(welfare.getActivityTime()));
    setLabel(*m_head, ClaimsEnd, Global::translate("activity_recruit_getAwardTime") + timeLeft(welfare.getAwardTime()));
}

ListItems RecruitWelfareScene::itemsOf(Tab tab) const
{
    const WelfareOneDay* day = RecruitWelfare::instance().getDay(m_day);
    // Gifts has the free and the VIP row, Tasks one row for each task, Discount a single row. A
    // missing day gives an empty list whichever tab is asked for.
    const int rows[tabs] { 2, day ? static_cast<int>(day->tasks.size()) : 0, 1 };
    ListItems items;
    for (int row = 0; day && row < rows[tab]; ++row)
        items.push_back(make<Entry>(std::pair(tab, row)));
    return items;
}

Ref<Node> RecruitWelfareScene::createInfoNode(Object* item)
{
    // The cast relies on the lists holding nothing but the entries made by itemsOf.
    const auto [tab, row] = static_cast<Entry*>(item)->value;
    const WelfareOneDay& day = *RecruitWelfare::instance().getDay(m_day);
    if (tab == Gifts)
        return makeAward(row == 0 ? day.free : day.vip);
    return tab == Tasks ? makeTask(day.tasks[static_cast<std::size_t>(row)], row) : makeDiscount(day);
}

Ref<Node> RecruitWelfareScene::makeAward(const RecruitAwardInfo& award) const
{
    const int level = award.limitVipLevel;
    auto row = ActivityRow::create(
        Global::translate(level > 0 ? "recruit_daily_award_vip_name" : "recruit_daily_award_free_name", level), award.awards);
    // VIP costs are indexed from 0, so a gift for level 3 measures the player's gems against
    // getVipCost(2). The free gift has level 0 and gets no progress.
    if (level > 0)
        row->setProgress(static_cast<int>(Global::player->getMaxGemNum()), Global::player->getVipCost(level - 1));
    // Claimed comes first, so a gift already taken does not ask for a higher level. The free gift
    // passes the level check for any player at level 0 or above and goes on to the claim.
    if (award.state == RecruitAwardInfo::Claimed)
        row->tellTaken();
    else if (vipLevel() < level)
        row->offerWay("charge_Now", [](Object*) { Cashier::instance()->openGemStore(); });
    else
        row->offerClaim([day = m_day, level](Object*) {
            if (level > 0)
                make<RecruitHandler>()->getDailyVIPWelfareAward(day);
            else
                make<RecruitHandler>()->getDailyWelfareAward(day);
        });
    return row;
}

Ref<Node> RecruitWelfareScene::makeTask(const RecruitTask& task, int index) const
{
    // A finished task can still be claimed after the tasks are over; only an unfinished one loses
    // its way to the task then.
    auto row = ActivityRow::create(task.description, task.awards);
    if (task.state == RecruitAwardInfo::NotClaimable && areTasksOver())
        row->tell("Promotions_End");
    else if (task.state == RecruitAwardInfo::NotClaimable)
        row->offerWay("jump", [way = ways[m_day]](Object*) { way(); });
    else if (task.state == RecruitAwardInfo::Claimable)
        row->offerClaim([index, day = m_day](Object*) { make<RecruitHandler>()->getTaskWelfareAward(index, day); });
    else
        row->tellTaken();
    return row;
}

Ref<Node> RecruitWelfareScene::makeDiscount(const WelfareOneDay& day) const
{
    enum { Slot = 1, Name, Description, FullPrice = 5, Line, HalfPrice = 8, Buttons, Caption }; // nodes of recruit_discount.ccbi
    const int sid = day.discount.propSid;
    const auto* prop = PropFactory::instance()->getSample<Prop>(sid);
    // An item without a sample has no price to show, so no row is made.
    if (!prop)
        return nullptr;
    Ref<Node> row = LayoutReader::read("recruit_discount.ccbi").root;
    const AwardObj content(AwardObj::Item, 1, sid);
    const RewardLook look = RewardLook::of(content);
    look.picture({ row->getChildByPath<Sprite>({ Slot, AwardIcons::Icon }) }, 74);
    ShowTips::attach(*row->getChildByTag(Slot), content);
    setLabel(*row, Name, look.name);
    setLabel(*row, Description, look.description);
    setLabel(*row, FullPrice, std::to_string(prop->getGemCost()));
    strikeOut(*row->getChildByTag(Line), *row->getChildByTag<Label>(FullPrice));
    setLabel(*row, HalfPrice, std::to_string(halfPrice(*prop)));
    setLabel(*row, Caption, Global::translate(day.discount.isBuy ? "activity_recruit_have_buy" : "buy"));
    auto* button = row->getChildByPath<MenuItem>({ Buttons, 1 });
    // After the purchase the button stays visible but disabled, with the caption changed to match.
    button->setEnabled(!day.discount.isBuy);
    button->setHandler([day = m_day, sid](Object*) { buyDiscountProp(day, sid); });
    return row;
}

// The sample is used unchecked because the only caller is the button of a row that makeDiscount
// builds after finding that sample. The price serves the gem check and the prompt; the request
// itself carries just the day.
void RecruitWelfareScene::buyDiscountProp(int day, int propSid)
{
    const int price = halfPrice(*PropFactory::instance()->getSample<Prop>(propSid));
    if (!Cashier::hasGems(price))
        return;
    auto buy = [day](Object*) { make<RecruitHandler>()->buyDiscountProp(day); };
    PromptDialogLayer::askUnlessOff(
        SpeedUp::Purchases, Global::translate("prop_buy_tip", price, RewardLook::of(AwardObj::Item, propSid).name), "buy", buy);
}
