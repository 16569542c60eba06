/*
 * Fetches a ranking when the screen is entered and lays it out as a head, the player's own row and
 * a scrolling list. The ranking's id selects the caption and the picture of the value column. The
 * reply becomes RankInfoItems, and createInfoNode turns them into rows, both for the player and
 * for the list.
 */
#include "scene/activity/KingOfNewServerRankScene.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "scene/Unanswered.h"
#include "scene/social/RankRow.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

constexpr struct {
    const char* value;
    const char* picture; // the picture before the value; empty: none
} variants[] { { "RankScene_power", "" }, { "new_server_stars", "ty_62.png" }, { "RankScene_honor", "" } };

// The id beforeFirst + 1 gives index 0, + 3 gives 2, and + 4 starts again at 0. The remainder is
// unsigned, so the index stays within the table for every id.
const auto& variantOf(int promotion) { return variants[(promotion - KingOfNewServerRankScene::beforeFirst - 1) % std::size(variants)]; }

} // namespace

bool KingOfNewServerRankScene::init(int promotion)
{
    if (!PagedScreen::init(variantOf(promotion).value))
        return false;
    m_promotion = promotion;
    return true;
}

void KingOfNewServerRankScene::onEnter()
{
    PagedScreen::onEnter();
    // Once a ranking is shown, entering again neither asks for it nor lays a second one over it.
    if (!m_page)
        getActivityRankData();
}

void KingOfNewServerRankScene::getActivityRankData()
{
    access(ServerPort::activity, command(ActivityRequest::GetFirstRanks).number16(m_promotion));
}

void KingOfNewServerRankScene::action(client::ActionEvent& event)
{
    constexpr int smallestPlace = 7;
    if (!event.reply())
        return closeUnanswered(*this, event);
    client::IoBuffer& reply = *event.reply();
    ListItems places;
    for (int i = reply.limitCount(reply.readInt(), smallestPlace); i > 0; --i) {
        const int rank = reply.readUnsignedByte();
        const std::string name = reply.readUtf();
        const int level = reply.readUnsignedByte();
        // The argument list holds only one read. C++ leaves the order of arguments open, so two
        // reads here could swap their values.
        places.push_back(RankInfoItem::create(rank, name, level, reply.readInt()));
    }
    // For the player himself the reply holds only rank and value; name and level come from the
    // local player.
    const int rank = reply.readInt();
    auto own = RankInfoItem::create(rank, Global::player->getName(), Global::player->getLevel(), reply.readInt());
    own->isSelf = true;
    showRanking(places, own);
}

void KingOfNewServerRankScene::showRanking(const ListItems& places, const Ref<RankInfoItem>& own)
{
    constexpr float margin = 12, gap = 6;
    m_page = Node::create();
    addChild(m_page);
    float top = getContentSize().height - screenTitleHeight;
    auto stack = [&](const Ref<Node>& row) {
        top -= row->getContentSize().height + gap;
        row->setPosition(listLeft, top);
        m_page->addChild(row);
    };
    stack(RankRow::createHead("RankScene_level", variantOf(m_promotion).value));
    stack(createInfoNode(own.get()));
    // The list fills the space left under the two rows. With top at 400 it is 382 high and reaches
    // from 12 to 394, which leaves the gap of 6.
    auto list = BuildScrollView::create({ listWidth, top - gap - margin }, places, this, 3, {}, 0, true);
    list->setPosition(listLeft, margin);
    m_page->addChild(list);
}

Ref<Node> KingOfNewServerRankScene::createInfoNode(Object* item)
{
    return RankRow::create(Ref<RankInfoItem>(as<RankInfoItem>(item)), variantOf(m_promotion).picture);
}
