/*
 * Shows the ranking of one degree at a time, with the player's own row, a countdown and the button
 * for last week's award. The turner decides the degree, and the manager keeps the rankings;
 * flushRank draws what is already there, while load asks the server if there is nothing. A reply
 * comes back as a change code that calls flushRank again. m_hasAsked keeps load from asking twice
 * for the same degree, so showNews and turned clear it before they call load.
 */
#include "scene/channel/GreatRankingPage.h"

#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "decor/GraySprite.h"
#include "dialogs/Asker.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/channel/GreatChannelHandler.h"
#include "game/channel/GreatChannelManager.h"
#include "game/core/Command.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/arena/RankAwards.h"
#include "scene/social/RankRow.h"
#include "ui/BobbingMark.h"
#include "ui/CellOf.h"
#include "ui/ListScroll.h"
#include "ui/MoreRow.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum Part { Degree = 1, Head, OwnRow, List, LastRank, TimeLeft, Buttons, Mark = 10 }; // nodes of greatRanking.ccbi
enum Button { Claim = 1, Current };
constexpr int caption = 9; // tag of the caption on the button Claim
enum Column { Stars = 3, Score };
constexpr int secondsToRefresh = 1800;

GreatChannelManager& channel() { return GreatChannelManager::instance(); }
int now() { return client::currentRectifiedTimeSeconds(); }

Ref<Node> createRow(const Ref<RankInfoItem>& item)
{
    constexpr float gap = 20;
    Ref<Node> row = RankRow::create(item);
    Node* stars = row->getChildByTag(Stars);
    auto star = Sprite::createWithSpriteFrameName("ty_62.png");
    star->setScale(0.55f);
    // Puts the star to the right of the number: with the number at 200 and 40 wide, the star's
    // middle is at 200 + 20 + 20 = 240.
    star->setPosition(stars->getPositionX() + stars->getContentSize().width / 2 + gap, stars->getPositionY() + 1);
    row->addChild(star);
    return row;
}

} // namespace

bool GreatRankingPage::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("greatRanking.ccbi", this).root;
    addChild(m_root);
    Node* place = m_root->getChildByTag(Degree);
    m_degree = GreatDegreeTurner::create(place->getContentSize().width, [this] { turned(); });
    place->addChild(m_degree);
    m_root->getChildByTag(Head)->addChild(RankRow::createHead("great_totalStar", "great_fight_score"));
    place = m_root->getChildByTag(List);
    m_list = BuildScrollView::create(place->getContentSize(), {}, this, 4);
    place->addChild(m_list);
    m_emptySign = addEmptySign(*place, "great_rank_empty", { place->getContentSize().width / 2, place->getContentSize().height * 0.65f });
    m_root->getChildByPath<MenuItemSprite>({ Buttons, Claim })->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_46.png"));
    bobMark(m_root->getChildByTag(Mark));
    m_refreshAt = now() + secondsToRefresh;
    // Draws what the manager already has and sends no request; that is left to showNews, once the
    // page is visible.
    flushRank();
    schedule(&GreatRankingPage::tick, 1);
    return true;
}

MenuItem::Handler GreatRankingPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "getRankAward", [](Object*) { make<GreatChannelHandler>()->drawAward(); } },
            { "clickRankAward", [this](Object*) { getCurrAward(); } } });
}

void GreatRankingPage::showNews()
{
    // The scene clears the rankings before it shows this page, so an earlier request no longer
    // counts.
    m_hasAsked = false;
    // The award can be claimed only while last week's degree is shown, so the page turns there
    // first. If that changes the degree, turned has already called load, and the call below finds
    // m_hasAsked set and sends no second request.
    if (channel().getRankAwardState())
        m_degree->turnTo(channel().getLastWeekDegree());
    load();
}

void GreatRankingPage::load()
{
    // A ranking without players would otherwise be asked for again and again, which m_hasAsked
    // prevents.
    if (!isVisible() || m_hasAsked || !channel().getRanking(m_degree->getDegree()).players.empty())
        return;
    m_hasAsked = true;
    ask();
}

void GreatRankingPage::turned()
{
    m_hasAsked = false;
    flushRank();
    scrollToTop(*m_list);
    load();
}

void GreatRankingPage::ask() const { make<GreatChannelHandler>()->getRankData(m_degree->getDegree()); }

void GreatRankingPage::flushRank()
{
    const GreatChannelManager::Ranking& ranking = channel().getRanking(m_degree->getDegree());
    ListItems items(ranking.players);
    if (ranking.hasMore)
        items.push_back(make<Object>()); // an item for the button that asks for the next page
    m_list->reset(items, this);
    // Without players, the sign appears only once the ranking is known, so that a list still on
    // its way does not look empty.
    m_emptySign->setVisible(items.empty() && channel().hasRanking(m_degree->getDegree()));
    showOwnRow();
    flushFoot();
}

// Shows the player's own row. He has a rank only in the degree that he has chosen.
void GreatRankingPage::showOwnRow()
{
    // Works on a new item, so that blanking the rank below leaves the manager's data as it is.
    auto own = make<RankInfoItem>(channel().getSelfRank());
    own->name = Global::player->getName();
    own->isSelf = true;
    // A player ranked 12 in his own degree gets rank 0 and dashes as soon as the turner shows
    // another one.
    bool isRanked = own->rank > 0 && channel().getPointDegre() == m_degree->getDegree();
    if (!isRanked) {
        own->rank = 0;
        own->extraText = "-";
    }
    if (m_ownRow)
        m_ownRow->removeFromParent();
    // Without a rank there is no number of stars, so the row is made without the star picture of
    // createRow.
    m_ownRow = isRanked ? createRow(own) : RankRow::create(own);
    if (!isRanked)
        setLabel(*m_ownRow, Score, "-");
    m_root->getChildByTag(OwnRow)->addChild(m_ownRow);
}

void GreatRankingPage::flushFoot() const
{
    bool isRunning = channel().isRunning();
    // Goes by last week's degree, whereas the player's own row goes by the degree of this period;
    // the two can differ.
    bool isRanked = channel().getLastWeekRank() > 0 && channel().getLastWeekDegree() == m_degree->getDegree();
    bool canClaim = channel().getRankAwardState();
    setLabel(*m_root, LastRank,
        Global::translate("great_channel_last_week_rank",
            isRanked ? std::to_string(channel().getLastWeekRank()) : Global::translate("great_channel_not_rank")));
    m_root->getChildByTag(LastRank)->setVisible(isRunning);
    int left = std::max((isRunning ? channel().getFlushTime() : channel().getSettleTime()) - now(), 0);
    setLabel(*m_root, TimeLeft,
        Global::translate(isRunning ? "great_channel_settle_time" : "great_channel_settling", str_kit::getTimeString(left)));
    m_root->getChildByPath<MenuItem>({ Buttons, Claim })->setEnabled(isRanked && canClaim);
    // The caption for a taken award appears only in the degree it was earned in; elsewhere the
    // button keeps its usual caption and is disabled.
    setLabel(*m_root, { Buttons, Claim, caption },
        Global::translate(isRanked && channel().isRankAwardTaken() ? "dailyScene_Button" : "getAward"));
    m_root->getChildByPath({ Buttons, Current })->setVisible(isRunning && channel().getSelfRank().rank > 0);
    m_root->getChildByTag(Mark)->setVisible(isRanked && canClaim);
}

void GreatRankingPage::tick()
{
    flushFoot();
    // The foot is redrawn each second for the countdown, but the ranking is renewed only if it is
    // visible, due and connected. While one of these is missing, m_refreshAt stays as it is, so
    // the renewal follows on the first tick that meets them all.
    if (!isVisible() || now() < m_refreshAt || !Global::isConnected())
        return;
    // Set before the request, so that the next tick does not send another while the reply is
    // awaited.
    m_refreshAt = now() + secondsToRefresh;
    quietly([this] { make<GreatChannelHandler>()->renewRankData(m_degree->getDegree()); });
}

Ref<Node> GreatRankingPage::createInfoNode(Object* item)
{
    // The plain Object that flushRank adds at the end fails this cast and becomes the row that
    // asks for more.
    if (auto* player = as<RankInfoItem>(item))
        return createRow(Ref<RankInfoItem>(player));
    return createMoreRow([this](Object*) { ask(); });
}

int GreatRankingPage::hasNode(Object* item, const Cells& cells) { return cellOf(item, cells); }

void GreatRankingPage::change(Object*, int code)
{
    switch (code) {
    case GreatChannelManager::eventPeriod:
        flushRank();
        return quietly([this] { showNews(); });
    case LoginHandle::eventPlayerReplaced:
        m_hasAsked = false;
        return load(); // asks again if the new login came before the ranking
    case GreatChannelManager::eventRanking:
        flushRank();
    }
}

// The reply arrives later in action.
void GreatRankingPage::getCurrAward() { access(ServerPort::channel, command(ChannelRequest::GetRankAward)); }

void GreatRankingPage::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // The page may have been left while the request was under way, and then the awards are not
    // shown.
    if (!isLeft(*this))
        showRankAwards(
            channel().getSelfRank().rank, AwardObj::bytesReadAwards(event.reply()), Global::translate("great_channel_award_desc"));
}
