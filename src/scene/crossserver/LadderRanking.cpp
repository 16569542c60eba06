/*
 * Lists the captains of the ladder page by page, with the player's own row fixed above the list.
 * ask requests the next page, action merges the reply into m_captains and hands the whole list to
 * show, and createInfoNode turns each item into a row. m_pages is both the number of pages
 * received and the index of the next one, so it may only grow when a reply has arrived. Events
 * either load the ranking again or just renew the player's row.
 */
#include "scene/crossserver/LadderRanking.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/file/Settings.h"
#include "game/core/Command.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerChallenge.h"
#include "game/crossserver/CrossServerChallengeHandler.h"
#include "game/login/LoginHandle.h"
#include "sample/role/Player.h"
#include "scene/social/RankRow.h"
#include "ui/ListPlace.h"
#include "ui/MoreRow.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int pageLength = 20;

const CrossServerChallenge& ladder() { return CrossServerChallenge::instance(); }

Ref<RankInfoItem> itemOf(const CrossServerIntegrateChallenger& captain)
{
    auto item = RankInfoItem::create(captain.rank, captain.name, captain.level, captain.points, captain.server);
    item->hasCard = false;
    return item;
}

} // namespace

bool LadderRanking::init(Size size)
{
    constexpr float margin = 12, gap = 6, rowHeight = 60;
    if (!GameScreen::init())
        return false;
    Ref<Node> head = RankRow::createHead("server", "integral");
    head->setPosition(listLeft, size.height - head->getContentSize().height);
    addChild(head);
    m_ownPlace = Node::create();
    m_ownPlace->setPosition(listLeft, head->getPositionY() - gap);
    addChild(m_ownPlace);
    // The own row must exist before the next line, which measures it to find where the list
    // begins.
    flushOwnRankNode();
    // The page is filled from top to bottom. With a height of 600, a head of 40 and an own row of
    // 60, the row hangs from 554 and the list reaches from 12 up to 488.
    float top = m_ownPlace->getPositionY() - std::max(m_own->getContentSize().height, rowHeight) - gap;
    m_list = BuildScrollView::create({ listWidth, top - margin }, {}, this, 4);
    m_list->setPosition(listLeft, margin);
    addChild(m_list);
    return true;
}

void LadderRanking::flushOwnRankNode()
{
    constexpr int mostRanks = 200;
    const int rank = ladder().getRank();
    // Ranks beyond 200 are passed on as 0: rank 200 stays 200, rank 201 becomes 0.
    auto own = RankInfoItem::create(rank > mostRanks ? 0 : rank, Global::player->getName(), Global::player->getLevel(),
        ladder().getIntegrate(), Settings::instance().getText(LoginHandle::LAST_SERVER_KEY));
    own->isSelf = true;
    if (m_own)
        m_own->removeFromParent();
    m_own = RankRow::create(own);
    // The place marks the upper edge, so the row is moved down by its own height.
    m_own->setPosition(0, -m_own->getContentSize().height);
    m_ownPlace->addChild(m_own);
}

void LadderRanking::ask() { access(ServerPort::ladder, command(LadderRequest::GetRanking).byte(m_pages)); }

// Adds a page to the ranking. A captain who has moved since the last page came is only listed at his new place.
void LadderRanking::action(client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return unanswered(event);
    // The first page starts a new ranking. The old captains stay until it arrives, so a failed
    // request doesn't empty the list.
    if (m_pages++ == 0)
        m_captains.clear();
    int count = reply->readUnsignedByte();
    for (int i = reply->limitCount(count, CrossServerIntegrateChallenger::smallest); i > 0; --i) {
        auto captain = make<CrossServerIntegrateChallenger>();
        captain->byteRead(*reply);
        // Captains are told apart by name and server together, since the same name can occur on
        // several servers.
        std::erase_if(m_captains, [&](const auto& known) { return known->name == captain->name && known->server == captain->server; });
        m_captains.push_back(captain);
        if (captain->id == Global::player->getId() && captain->name == Global::player->getName())
            CrossServerChallenge::instance().follow(*captain);
    }
    // Comes after the loop because follow may have been called there with the player's own entry.
    flushOwnRankNode();
    // A full page of 20 means that more may follow; with 7 the ranking has ended. The count is the
    // one the server sent, not the limited one of the loop.
    show(m_captains, count == pageLength);
}

Ref<Node> LadderRanking::createRow(const CrossServerIntegrateChallenger& captain) { return RankRow::create(itemOf(captain)); }

Ref<Node> LadderRanking::createInfoNode(Object* item)
{
    if (auto* captain = as<CrossServerIntegrateChallenger>(item))
        return createRow(*captain);
    // Whatever isn't a captain is the item at the end of the list that loads the next page.
    return createMoreRow({ this, &LadderRanking::showMore });
}

void LadderRanking::change(Object*, int code)
{
    switch (code) {
    case CrossServerChallenge::eventReplaced:
    case CrossServerChallenge::eventLoaded:
        quietly([this] { reload(); });
        break;
    case LoginHandle::eventPlayerReplaced:
        reload();
        break;
    // New figures for the player don't change the list, so only his own row is renewed below.
    case CrossServerChallenge::eventInfo:
        break;
    default:
        return;
    }
    flushOwnRankNode();
}
