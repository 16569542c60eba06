/*
 * Asks the server for the ranking whenever the screen is entered, and again when the tournament or
 * the player changes, then draws the reply. Both kinds of request come back through action, which
 * either draws the ranking or opens the details of one captain. What stands above the list is made
 * anew with each ranking, while the list is a separate child that is kept where its size allows.
 */
#include "scene/crossserver/CrossServerWarPopularityRankScene.h"

#include "classLoad/ClassLoader.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/Asker.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerTournamentHandler.h"
#include "game/crossserver/CrossServerTournamentPort.h"
#include "game/login/LoginHandle.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/crossserver/PopularityRankInfoScene.h"
#include "scene/social/RankRow.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

Delegating<CrossServerWarPopularityRankScene> popularityRankScene("CrossServerWarPopularityRankScene");

// Reads a captain in the ranking. The player's own record has no name, since the game knows it.
Ref<RankInfoItem> readItem(client::IoBuffer& buffer, bool isSelf)
{
    // The fields come in a fixed order, so each read but the last has a statement or a call of its
    // own. The own record skips the name; reading one there would shift all that follows.
    int rank = buffer.readUnsignedByte();
    int id = buffer.readInt();
    std::string name = isSelf ? Global::player->getName() : buffer.readUtf();
    int progress = buffer.readUnsignedByte();
    std::string text = CrossServerWarPopularityRankScene::progressText(progress, buffer.readUnsignedShort());
    // The player's own record can come without a place: with progress 0 its rank becomes 0,
    // whatever number was sent. The other captains keep theirs.
    bool isRanked = !isSelf || progress != 0;
    auto item = RankInfoItem::create(isRanked ? rank : 0, name, id, buffer.readInt(), text);
    item->isSelf = isSelf;
    item->noRank = "null_data";
    return item;
}

} // namespace

std::string CrossServerWarPopularityRankScene::progressText(int kind, int value)
{
    constexpr int stillIn = 1, finalists = 2;
    // Kind 1 with value 2 gives the text of the final, while kind 1 with value 8 takes
    // crossServerWar_rank_1 and passes it the 8. Each further kind needs a text with its number in
    // the key.
    if (kind == stillIn && value == finalists)
        return Global::translate("crossServer_Rank_5"); // "Final" instead of "Last 2"
    return Global::translate("crossServerWar_rank_" + std::to_string(kind), value);
}

bool CrossServerWarPopularityRankScene::init()
{
    if (!PagedScreen::init("crossServerWar_rankPopular"))
        return false;
    return true;
}

void CrossServerWarPopularityRankScene::onEnter()
{
    PagedScreen::onEnter();
    getPopularityRankData();
}

void CrossServerWarPopularityRankScene::change(Object*, int code)
{
    switch (code) {
    case CrossServerTournamentPort::eventMatchInfos: // a round has begun, or ended
    case CrossServerTournamentPort::eventReplaced:
        return quietly([this] { getPopularityRankData(); });
    case LoginHandle::eventPlayerReplaced:
        getPopularityRankData();
    }
}

void CrossServerWarPopularityRankScene::getPopularityRankData()
{
    access(ServerPort::tournament, command(TournamentRequest::GetPopularity));
}

void CrossServerWarPopularityRankScene::getPlayerInfo(int id)
{
    access(ServerPort::tournament, command(TournamentRequest::GetCaptain).number(id));
}

void CrossServerWarPopularityRankScene::action(client::ActionEvent& event)
{
    // A ranking that is already on screen stays after a failure, so a failed refresh closes
    // nothing.
    if (!event.reply()) {
        tellFailure(event);
        if (!m_page) // without the ranking, the screen is empty, so it closes
            close();
        return;
    }
    // Any reply that is not the ranking is taken for a captain's details, so a third request would
    // need its own branch. The details stay closed once the player has left the screen.
    if (event.actionId() == TournamentRequest::GetPopularity)
        showRanking(*event.reply());
    else if (!isLeft(*this))
        PopularityRankInfoScene::create(*event.reply())->show();
}

void CrossServerWarPopularityRankScene::showRanking(client::IoBuffer& reply)
{
    constexpr int smallestItem = 13;
    constexpr float margin = 12, gap = 6;
    ListItems items;
    for (int i = reply.limitCount(reply.readUnsignedByte(), smallestItem); i > 0; --i)
        items.push_back(readItem(reply, false));
    Ref<RankInfoItem> own = reply.readBoolean() ? readItem(reply, true) : nullptr;

    if (m_page)
        m_page->removeFromParent();
    m_page = Node::create();
    addChild(m_page);
    Size size = getContentSize();
    // An empty ranking only hides the list, and a later one with captains shows it again.
    if (m_list)
        m_list->setVisible(!items.empty());
    if (items.empty()) {
        addEmptySign(*m_page, "crossServerWar_nobodyPopular", { size.width / 2, size.height / 2 });
        return;
    }
    Ref<Node> head = RankRow::createHead("RankScene_progress", "RankScene_popularity");
    head->setPosition(listLeft, size.height - screenTitleHeight - gap - head->getContentSize().height);
    m_page->addChild(head);
    float top = head->getPositionY() - gap;
    // The own row takes its height and one gap from the list: a row 40 high makes the list 46
    // shorter.
    if (own) {
        Ref<Node> row = createInfoNode(own.get());
        top -= row->getContentSize().height;
        row->setPosition(listLeft, top);
        m_page->addChild(row);
        top -= gap;
    }
    const Size listSize { listWidth, top - margin };
    // The size differs once the own row has come or gone. Then the list is built anew instead of
    // refilled.
    if (m_list && m_list->getContentSize() == listSize) // stays where the player has scrolled to
        return m_list->reset(items, this);
    if (m_list)
        m_list->removeFromParent();
    m_list = BuildScrollView::create(listSize, items, this, 4, {}, 4);
    m_list->setPosition(listLeft, margin);
    addChild(m_list);
}

// Makes the rows of the list and also the own row above it, so a tap asks for the captain's
// details in both places.
Ref<Node> CrossServerWarPopularityRankScene::createInfoNode(Object* item)
{
    return RankRow::create(Ref<RankInfoItem>(as<RankInfoItem>(item)), "resourse_small_gem.png",
        [this](const RankInfoItem& captain) { getPlayerInfo(captain.intValue); });
}
