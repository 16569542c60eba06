/*
 * Shows the prize tiers of one ranking and offers the prize for the player's own tier once the
 * race has ended. The ranking's id has to be stored before init runs, as title, icon and request
 * depend on it. The server's reply fills the tiers, the rank, the end time and the prize flag, and
 * createInfoNode derives each row from these. After a claim only the flag changes, and the list is
 * built again without a new request.
 */
#include "scene/activity/KingOfNewServerActivityScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/ReadMoment.h"
#include "common/Requests.h"
#include "game/activity/ActivityAwardHandler.h"
#include "game/core/Command.h"
#include "game/login/LoginHandle.h"
#include "sample/campaign/Accumulation.h"
#include "scene/activity/ActivityRow.h"
#include "scene/activity/KingOfNewServerRankScene.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<KingOfNewServerActivityScene> kingOfNewServerActivityScene("KingOfNewServerActivityScene");

// Numbers the rankings from 1: the id beforeFirst + 1 with the key "king_of_new_server_title_"
// gives "king_of_new_server_title_1".
std::string variant(const char* key, int promotion) { return key + std::to_string(promotion - KingOfNewServerRankScene::beforeFirst); }

} // namespace

void KingOfNewServerActivityScene::open(Object* promotion)
{
    if (auto* id = as<Integer>(promotion))
        m_promotion = id->value;
    ActivityPage::open(promotion);
}

bool KingOfNewServerActivityScene::init()
{
    const std::string title = variant("king_of_new_server_title_", m_promotion);
    if (!ActivityPage::init(title.c_str(), Global::translate("efficient_promotions_icon_" + std::to_string(m_promotion))))
        return false;
    getActivityData();
    return true;
}

void KingOfNewServerActivityScene::getActivityData() { ask(command(ActivityRequest::GetRankPrizes).number16(m_promotion)); }

void KingOfNewServerActivityScene::read(client::IoBuffer& reply, int)
{
    constexpr int smallestTier = 3;
    m_rank = static_cast<int>(reply.readLongLong());
    // The reply can come again after the player has been replaced, so the old tiers must go first.
    m_tiers.clear();
    for (int i = reply.limitCount(reply.readUnsignedByte(), smallestTier); i > 0; --i) {
        auto tier = make<Accumulation>();
        tier->setUpperLimit(reply.readUnsignedByte());
        tier->setLowerLimit(reply.readUnsignedByte());
        tier->getAward() = AwardObj::bytesReadAwards(&reply);
        m_tiers.push_back(tier);
    }
    m_endTime = client::readMomentFromNow(reply);
    m_hasPrize = reply.readBoolean();
    // Without tiers there is nothing to show, and back() below needs at least one.
    if (m_tiers.empty()) {
        removeFromParent();
        return;
    }
    setText(Global::translate(variant("king_of_new_server_describe_", m_promotion), m_tiers.back()->getLowerLimit()));
    countDown(m_promotion, m_endTime);
    addButton("show_rank_info", { this, &KingOfNewServerActivityScene::showRank });
    show();
    auto own = std::ranges::find_if(m_tiers, [this](const auto& tier) { return isOwn(*tier); });
    // Scrolls to the player's tier only if a prize waits there. This must follow show, which hands
    // over the list.
    if (own != m_tiers.end() && isOver() && m_hasPrize)
        scrollToItem(**own);
}

void KingOfNewServerActivityScene::show() { showList(m_tiers, this); }

void KingOfNewServerActivityScene::showRank() { KingOfNewServerRankScene::create(m_promotion)->slideIn(); }

void KingOfNewServerActivityScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        getActivityData();
}

bool KingOfNewServerActivityScene::isOver() const { return m_endTime <= client::currentRectifiedTimeSeconds(); }

bool KingOfNewServerActivityScene::isOwn(const Accumulation& tier) const
{
    // The upper limit is the smaller number, and both ends belong to the tier: 4 to 10 holds the
    // ranks 4 and 10. Rank 0 is in no tier that starts at 1 or later.
    return tier.getUpperLimit() <= m_rank && m_rank <= tier.getLowerLimit();
}

Ref<Node> KingOfNewServerActivityScene::createInfoNode(Object* item)
{
    constexpr Color3 yellow { 255, 255, 0 };
    auto& tier = *static_cast<Accumulation*>(item);
    const int first = tier.getUpperLimit(), last = tier.getLowerLimit();
    auto row = ActivityRow::create(
        first == last ? Global::translate("rank_activity", first) : Global::translate("rank_activity_limit", first, last), tier.getAward());
    row->setUserObject(Ref<Object>(item));
    if (!isOwn(tier))
        return row;
    // The player's own row has three forms: a note while the race runs, a claim button while the
    // prize is untaken, and the mark for a taken prize.
    if (!isOver())
        row->tell("new_server_own_rank", yellow);
    else if (m_hasPrize)
        row->offerClaim([this](Object*) {
            make<ActivityAwardHandler>(Callback<int, int>(this, &KingOfNewServerActivityScene::taken))->getPlaceAward(m_promotion);
        });
    else
        row->tellTaken();
    return row;
}

void KingOfNewServerActivityScene::taken(int, int)
{
    // Must be cleared before the rows are rebuilt, or the claim button would appear again.
    m_hasPrize = false;
    show();
}
