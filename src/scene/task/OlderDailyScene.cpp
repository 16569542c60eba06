/*
 * Builds the panel of daily activities from one table. Each row joins a text number, a screen
 * name, a function that measures today's progress and a function that opens the way there. The
 * test isOpen serves both the count given to callers and the rows on the panel, so the two agree
 * while the player's data stay the same. The list's items are indexes into the table:
 * createInfoNode turns an index into a cell, and gotoScene runs that row's way and closes the
 * panel if something opened. Global::player must be set first.
 */
#include "scene/task/OlderDailyScene.h"

#include "classLoad/ClassLoader.h"
#include "common/AllianceLimits.h"
#include "common/ArenaRules.h"
#include "common/CampaignRules.h"
#include "common/DailyOrders.h"
#include "common/OpeningLevels.h"
#include "common/TaskSid.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/alliance/Alliance.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/task/TaskHandler.h"
#include "sample/campaign/TearPointInfo.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/task/GatedWays.h"
#include "scene/task/TaskScene.h"
#include "ui/BuildScrollView.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum Part { Title = 1, Count, Description, Buttons, Caption }; // nodes of littleHelper_olderDaily_node.ccbi

// A row is finished once done reaches most. Done may also go beyond it, so compare with less-than
// and not for equality.
struct Progress {
    int done;
    int most;
};

// Something that the player can do up to `most` times a day. It is listed while he has done less, and if its screen exists.
struct Daily {
    int number; // the number at the end of the text keys, such as older_daily_title_1
    // Read by isOpen alone. What a tap opens is decided by go, so the two have to be kept in step
    // by hand.
    const char* screen;
    Progress (*progress)(const Player& player);
    // Returns whether a screen has opened; on false the panel stays.
    bool (*go)();
};

// The page is a template argument so that each page yields a plain function, which fits the
// pointer Daily::go; a lambda that captured the page would not. Page numbers up to
// TaskScene::Achievements go to the task screen and higher ones to the support centre, so the two
// ranges must not overlap.
template <int page> bool openPage()
{
    auto which = make<Integer>(page);
    return openScreen(page <= TaskScene::Achievements ? "TaskScene" : "SupportCenterScene", which.get());
}

// Pages of the support centre
constexpr int lottery = 10;
constexpr int dailyAward = 11;

// The points that the player has given to his alliance today. The n-th donation of a kind counts n points. Once the day's
// points are full, which happens sooner while they are doubled, he can give nothing more.
Progress donated(const Player& player)
{
    constexpr int kinds = 5;
    int points = 0;
    Alliance* alliance = Alliance::own();
    for (int kind = 0; alliance && kind < kinds; ++kind) {
        int steps = alliance->getDonateCount(kind);
        // Three donations of one kind give 3 * 4 / 2 = 6 points, that is 1 + 2 + 3.
        points += steps * (steps + 1) / 2;
    }
    // Lifting the result to at least the day's full points makes done reach most, which takes the
    // row off the list. Without an alliance the sum stays 0.
    const bool isFull = alliance && player.getDonateUpPoint() >= alliance->getDoubleDonation().getPointLimit();
    return { isFull ? std::max(points, AllianceLimits::pointsADay) : points, AllianceLimits::pointsADay };
}

// An alliance below the required level gets a dialog and false, so the panel stays open. A player
// without an alliance skips the level test and is left to openForMember.
bool openMaterials()
{
    constexpr const char* screen = "AllianceMaterialCollectionScene";
    constexpr int level = OpeningLevels::allianceForWars;
    if (!Alliance::own() || Alliance::own()->getLevel() >= level)
        return openForMember(screen);
    showDialog("allianceWar_Technology_Limit_Level", level);
    return false;
}

// The order here is the order on the panel. The lambdas capture nothing, since they must convert
// to function pointers.
const Daily dailies[] = {
    { 1, "ReputationScene",
        [](const Player& player) {
            // At the highest level there is nothing left to gain, so the row counts as 1 of 1 even
            // if today's mark is not set.
            bool isHighest = player.getReputationLevel() >= static_cast<int>(Player::playerReputationArray.size());
            return Progress { isHighest || player.getCombTaskMark(TaskSid::reputation) ? 1 : 0, 1 };
        },
        [] { return openScreen("ReputationScene"); } },
    { 2, "SupportCenterScene",
        [](const Player& player) {
            return Progress { player.getFreeLottoCount(), player.getFreeLottoLimitCount() };
        },
        openPage<lottery> },
    { 3, "PlayerInfoScene",
        [](const Player& player) {
            // The limit grows with the user state: state 0 allows 1, state 2 allows 3.
            return Progress { player.getEnergyCount(), player.getUser_state() + 1 };
        },
        [] { return open(GatedWay::Commander); } },
    { 4, "ChallengeScene",
        [](const Player& player) {
            return Progress { player.getPlayerChallengeCount(), ArenaRules::fightsADay + player.getUser_state() };
        },
        [] { return open(GatedWay::Arena); } },
    { 5, "TearPointScene",
        [](const Player& player) {
            return Progress { player.getTearPointInfo()->getPayNum(CampaignRules::rift), 1 };
        },
        [] { return open(GatedWay::DeepChapter); } },
    { 6, "SupportCenterScene",
        [](const Player& player) {
            return Progress { player.getDailyReawrdCount(), 1 };
        },
        openPage<dailyAward> },
    { 7, "TaskScene",
        [](const Player& player) {
            return Progress { player.getCombTaskMark(TaskSid::dailySet), DailyOrders::most };
        },
        openPage<TaskScene::Daily> },
    { 8, "TaskScene",
        [](const Player& player) {
            return Progress { player.getResetTaskCount(), Global::valueAtIndex(Player::VIP4TASK_REST_QUEUE, player.getUser_state()) };
        },
        openPage<TaskScene::Daily> },
    { 9, "AllianceMaterialCollectionScene",
        [](const Player&) {
            const AllianceWar& war = AllianceWar::instance();
            // Without an alliance this gives 0 of 1, so the row is listed. A member whose war has
            // no record gets 1 of 1, which hides it; with a record the real count decides.
            return Progress { !Alliance::own() ? 0 : war.hasRecord() ? war.getResource().getDonateCount() : 1, 1 };
        },
        openMaterials },
    { 10, "GroupGrowScene", donated, [] { return openForMember("GroupGrowScene"); } },
    { 11, "AllianceChallenge",
        [](const Player& player) {
            return Progress { player.getChallengeCount(), AllianceLimits::stageFightsADay };
        },
        [] { return openForMember("AllianceChallenge"); } },
};

bool isOpen(const Daily& daily)
{
    Progress progress = daily.progress(*Global::player);
    return progress.done < progress.most && ClassLoader::findClass(daily.screen);
}

} // namespace

int OlderDailyScene::getOlderDailyNum() { return static_cast<int>(std::ranges::count_if(dailies, isOpen)); }

bool OlderDailyScene::init()
{
    if (!HelperPanel::init("littleHelper_olderDaily_scene.ccbi", Global::translate("little_helper_title_6")))
        return false;
    showToday();
    return true;
}

void OlderDailyScene::showToday()
{
    if (m_list)
        m_list->removeFromParent();
    ListItems items;
    // The item is the place in the table, not in the list. If just the first and third rows are
    // open, the items are 0 and 2, and createInfoNode still finds the right rows.
    for (int i = 0; i < static_cast<int>(std::size(dailies)); ++i)
        if (isOpen(dailies[i]))
            items.push_back(make<Integer>(i));
    if (items.empty()) {
        // The sign is kept in m_list too, so the next call removes it just as it would a list.
        m_list = addEmptySign(root(), "there_no_older_daily", { 300, 360 });
        return;
    }
    m_list = BuildScrollView::create({ 560, 600 }, items, this, 8, {}, 4);
    m_list->setPosition(20, 24);
    root().addChild(m_list);
}

Ref<Node> OlderDailyScene::createInfoNode(Object* item)
{
    int index = as<Integer>(item)->value;
    const Daily& daily = dailies[index];
    Progress progress = daily.progress(*Global::player);
    Ref<Node> cell = LayoutReader::read("littleHelper_olderDaily_node.ccbi").root;
    std::string number = std::to_string(daily.number);
    auto* title = cell->getChildByTag<Label>(Title);
    title->setString(Global::translate("older_daily_title_" + number));
    auto* count = cell->getChildByTag<Label>(Count);
    count->setString(std::to_string(progress.done) + "/" + std::to_string(progress.most));
    placeBehind(*count, *title, 15);
    setLabel(*cell, Description, Global::translate("older_daily_des_" + number));
    setLabel(*cell, Caption, Global::translate("task_go"));
    // The index is captured by value, as the handler runs long after this method has returned.
    cell->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([this, index](Object*) { gotoScene(index); });
    return cell;
}

void OlderDailyScene::gotoScene(int item)
{
    // Opening a screen or leaving the parent may drop the last reference to this panel while its
    // own method still runs; this one keeps it alive to the end.
    Ref<Node> held(this);
    if (dailies[item].go())
        removeFromParent();
}
