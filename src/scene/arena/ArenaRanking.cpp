/*
 * Loads the arena's ranking page by page and lists it below a fixed head row. Each request carries
 * m_pages, and a reply appends its players and raises that number, so the next request fetches the
 * page behind. When the player's own rank turns out to have changed, the list is loaded anew.
 */
#include "scene/arena/ArenaRanking.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/arena/Arena.h"
#include "game/arena/ArenaHandler.h"
#include "game/battle/FightManager.h"
#include "game/core/Command.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "scene/battle/FightScene.h"
#include "scene/social/RankRow.h"
#include "ui/ListPlace.h"
#include "ui/MoreRow.h"

using namespace engine;

namespace {
constexpr int pageLength = 20;
constexpr std::size_t mostPlayers = 100;
} // namespace

bool ArenaRanking::init(Size size)
{
    constexpr float margin = 12;
    if (!GameScreen::init())
        return false;
    Ref<Node> head = RankRow::createHead("challenge_scene_level", "player_message_info_power");
    head->setPosition(listLeft, size.height - head->getContentSize().height);
    addChild(head);
    m_list = BuildScrollView::create({ listWidth, head->getPositionY() - margin }, {}, this, 4);
    m_list->setPosition(listLeft, margin);
    addChild(m_list);
    return true;
}

void ArenaRanking::ask() { access(ServerPort::arena, command(ArenaRequest::GetRanking).byte(m_pages)); }

void ArenaRanking::action(client::ActionEvent& event)
{
    constexpr int smallestItem = 10;
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return unanswered(event);
    // The reply to the first page starts the list afresh and notes the rank it belongs to, which
    // change() compares later.
    if (m_pages++ == 0) {
        m_players.clear();
        m_ownRank = Arena::instance().getRank();
    }
    int count = reply->readUnsignedByte();
    for (int i = reply->limitCount(count, smallestItem); i > 0; --i)
        m_players.push_back(Arena::bytesReadItem(*reply, true));
    // A full page of 20 hints at more players behind it, up to the limit: after five full pages,
    // 100 < 100 is false and the list is complete.
    show(m_players, count == pageLength && m_players.size() < mostPlayers);
}

Ref<Node> ArenaRanking::createInfoNode(Object* item)
{
    if (auto* player = as<RankInfoItem>(item))
        return RankRow::create(Ref<RankInfoItem>(player), "hud_power.png");
    return createMoreRow({ this, &ArenaRanking::showMore });
}

void ArenaRanking::change(Object*, int code)
{
    bool isChange = code == Arena::eventChanged || code == FightScene::eventStarsChanged;
    // Events during a battle are passed over; the rank is compared again at the next event after
    // it.
    if (isChange && !FightManager::isShowing() && m_ownRank != Arena::instance().getRank())
        quietly([this] { reload(); });
}
