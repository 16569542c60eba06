/*
 * Asks for the ranking and rebuilds the page from the reply. getRankDate sends the request; action
 * reads the own alliance's entry and then the list, in the order in which the reply holds them,
 * and passes both to createRankScrollView. showClaim derives the button, its text and the reason
 * from m_status, which comes from the own entry and turns to Claimed on eventRankAward. init sends
 * no request, so the ranking stays empty until getRankDate is called.
 */
#include "scene/alliance/AllianceRankPage.h"

#include "client/IoBuffer.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/layout/LayoutReader.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceBoxes.h"
#include "game/alliance/AllianceHandler.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "scene/activity/WarfareAwardScene.h"
#include "scene/social/RankRow.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of alliance_rank_page.ccbi
enum Part { Buttons = 1, Time, ClaimText = 8, Reason, Ranking = 10 };
constexpr int claimButton = 1;

// An entry doesn't hold its rank, so the caller counts it. The status byte has to be read even
// though it is dropped, or the level and all later entries would be read from the wrong place.
Ref<RankInfoItem> readRank(client::IoBuffer& reply, int rank)
{
    std::string name = reply.readUtf();
    int score = reply.readInt();
    reply.readByte(); // the status of a prize, which only the own alliance's entry needs
    return RankInfoItem::create(rank, name, reply.readByte(), score);
}

} // namespace

bool AllianceRankPage::init(const Prizes& prizes)
{
    if (!GameScreen::init())
        return false;
    m_prizes = prizes;
    m_root = LayoutReader::read("alliance_rank_page.ccbi", this).root;
    addChild(m_root);
    keepFresh(m_root, [](Node& root) { setLabel(root, Time, AllianceBoxes::instance().getTimeText()); });
    // No reply has come yet, so this hides the button and its text.
    showClaim();
    return true;
}

MenuItem::Handler AllianceRankPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "showAwardList", [this](Object*) { showAwardList(); } },
            { "getAllianceRankAwardDate", [](Object*) { make<AllianceHandler>()->getAllianceRankAwardDate(); } } });
}

void AllianceRankPage::showAwardList() const { WarfareAwardScene::create(m_prizes)->slideIn(); }

void AllianceRankPage::getRankDate()
{
    access(ServerPort::alliance, command(AllianceRequest::AboutBoxes).byte(AllianceRequest::GetRanking), AllianceRequest::GetRanking);
}

void AllianceRankPage::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    client::IoBuffer& reply = *event.reply();
    // Reset first, because a reply without an own entry brings no status and would otherwise leave
    // the old one in force.
    m_status = noPrize;
    Ref<RankInfoItem> self = reply.readBoolean() ? readSelf(reply) : nullptr;
    ListItems ranks;
    int count = reply.limitCount(reply.readShort());
    for (int rank = 1; rank <= count; ++rank)
        ranks.push_back(readRank(reply, rank));
    createRankScrollView(self, ranks);
    showClaim();
}

// The own entry is laid out differently from those of the list: it starts with the rank and has no
// level, which is taken from the game's own data instead, or 0 without an alliance.
Ref<RankInfoItem> AllianceRankPage::readSelf(client::IoBuffer& reply)
{
    int rank = m_rank = reply.readShort();
    std::string name = reply.readUtf();
    int score = reply.readInt();
    m_status = reply.readByte();
    auto self = RankInfoItem::create(rank, name, Alliance::own() ? Alliance::own()->getLevel() : 0, score);
    self->isSelf = true;
    return self;
}

// Shows the own alliance above the list, so that it doesn't scroll away.
void AllianceRankPage::createRankScrollView(const Ref<RankInfoItem>& self, const ListItems& ranks)
{
    constexpr float gap = 6;
    Node* place = m_root->getChildByTag(Ranking);
    // Each reply builds the rows anew, so the old ones have to go or they would lie underneath.
    place->removeAllChildren();
    float top = place->getContentSize().height;
    // Places rows from the top down, with `top` as the height that is still free. If the place is
    // 400 high, a head of 40 goes to 360 and leaves 354; an own row of 50 then goes to 304 and
    // leaves 298 for the scrolling list.
    auto stack = [&](const Ref<Node>& row) {
        top -= row->getContentSize().height;
        row->setPosition(0, top);
        top -= gap;
        place->addChild(row);
    };
    stack(RankRow::createHead("RankScene_Alliancelevel", "integral"));
    if (self)
        stack(RankRow::create(self));
    place->addChild(BuildScrollView::create({ place->getContentSize().width, top }, ranks, this, 3, {}, 0, true));
}

Ref<Node> AllianceRankPage::createInfoNode(Object* item)
{
    // The cast relies on action putting nothing but RankInfoItem into the list. These rows get a
    // callback that asks for the alliance by name; the own row above the list is made without one.
    return RankRow::create(Ref<RankInfoItem>(static_cast<RankInfoItem*>(item)), {},
        [](const RankInfoItem& alliance) { make<AllianceHandler>()->getAllianceInfo(alliance.name); });
}

void AllianceRankPage::showClaim() const
{
    bool isShown = m_status >= ClaimState::NotClaimable && m_status <= ClaimState::Claimed;
    auto* button = m_root->getChildByPath<MenuItem>({ Buttons, claimButton });
    button->setVisible(isShown);
    button->setEnabled(m_status == ClaimState::Claimable);
    m_root->getChildByTag(ClaimText)->setVisible(isShown);
    setLabel(*m_root, Reason, isShown ? whyNoPrize() : "");
}

// The first reason that fits wins. After the boxes have closed, the rank is compared with the last
// place that has a prize: if the prizes end at 10, 20 and 50, rank 51 is told that it is too low
// for 50, while rank 50 is told that points are missing.
std::string AllianceRankPage::whyNoPrize() const
{
    if (m_status == ClaimState::Claimable)
        return "";
    if (m_status == ClaimState::Claimed)
        return Global::translate("alliance_rank_taken");
    if (!AllianceBoxes::instance().isClosed())
        return Global::translate("alliance_rank_not_over");
    int last = 0;
    for (const auto& prize : m_prizes)
        last = std::max(last, prize->getEndRank());
    return m_rank > last ? Global::translate("alliance_rank_too_low", last) : Global::translate("alliance_rank_no_points");
}

void AllianceRankPage::change(Object*, int code)
{
    if (code != AllianceHandler::eventRankAward)
        return;
    // Set here without asking for the ranking again, so the rows stay as they are.
    m_status = ClaimState::Claimed;
    showClaim();
}
