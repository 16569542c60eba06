/*
 * Puts a VIP progress panel at the top of the page and a list of login rewards below it. flush()
 * passes the places 0, 1, 2 and so on to showList(), and createInfoNode() turns each place into a
 * row. The panel must exist before the first flush(), which refreshes it and takes the list's
 * height from its position.
 */
#include "scene/reward/LoginAwardPage.h"

#include "engine/layout/LayoutReader.h"
#include "game/reward/DailyRewardHandler.h"
#include "game/reward/DailyRewards.h"
#include "game/shop/Cashier.h"
#include "game/shop/ShopRules.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/activity/ActivityRow.h"
#include "scene/shop/VipProgress.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {
enum VipPart { GemStoreMenu = 7, GemStoreCaption }; // nodes of daily_vip_node.ccbi
}

bool LoginAwardPage::init(Size size)
{
    if (!RewardPage::init(size))
        return false;
    m_vipProgress = LayoutReader::read("daily_vip_node.ccbi").root;
    m_vipProgress->setPosition(0, size.height - m_vipProgress->getContentSize().height);
    m_vipProgress->getChildByPath<MenuItem>({ GemStoreMenu, 1 })->setHandler([](Object*) { Cashier::instance()->openGemStore(); });
    setLabel(*m_vipProgress, GemStoreCaption, Global::translate("needVipCost"));
    addChild(m_vipProgress);
    flush();
    return true;
}

void LoginAwardPage::change(Object* source, int code)
{
    RewardPage::change(source, code);
    // These two events refresh just the panel. The list is redrawn by the base class, on its own
    // events.
    if (code == Player::eventVipLevel || code == Island::eventResources)
        VipProgress::flushVipProgress(*m_vipProgress);
}

void LoginAwardPage::flush()
{
    VipProgress::flushVipProgress(*m_vipProgress);
    ListItems places;
    for (std::size_t place = 0; place < DailySceneRules::m_pAward.size(); ++place)
        places.push_back(make<Integer>(static_cast<int>(place)));
    showList(places, m_vipProgress->getPositionY() - gap);
}

Ref<Node> LoginAwardPage::createInfoNode(Object* item)
{
    const int place = static_cast<Integer*>(item)->value;
    // `place` is the row's index and is compared with `today`, while `day` is the table's value
    // there and names the reward to claim.
    const int day = DailySceneRules::m_pAward[static_cast<std::size_t>(place)];
    const int today = Global::player->getDailyAwardDate();
    const bool isTaken = !DailyRewards::hasLoginAward();
    auto row = ActivityRow::create(Global::translate("Daily_Scene_Date", place + 1), DailyRewards::ofLogin(day));
    // Today's row offers the claim or tells that it was taken. Once it is taken, the following row
    // is announced, and the modulo wraps: with five entries and today = 4, (4 + 1) % 5 marks row
    // 0.
    if (place == today && !isTaken)
        row->offerClaim([day](Object*) { make<DailyRewardHandler>()->getLoginAward(day); });
    else if (place == today)
        row->tellTaken();
    else if (isTaken && place == (today + 1) % static_cast<int>(DailySceneRules::m_pAward.size()))
        row->tell("next Day", Global::globalOrange);
    return row;
}
