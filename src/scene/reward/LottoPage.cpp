/*
 * Lists three draws, the free one in row 0 and the paid ones in rows 1 and 2. The limits and used
 * counts of the paid draws come from the server: onEnter() asks for them, action() stores them in
 * m_counts, and flush() rebuilds the rows from there. Until a reply comes, the usual counts are
 * shown. A tap on a paid draw goes through lotteryDraw(), which decides between ticket, refusal
 * and gems.
 */
#include "scene/reward/LottoPage.h"

#include "client/ClientHelpers.h"
#include "common/ItemSid.h"
#include "common/Prices.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Command.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/reward/DailyRewardHandler.h"
#include "game/reward/DailyRewards.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/building/SpeedUp.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { Title = 1, Text, Tickets, Buttons, Cost, CostIcon, Caption = 9, Picture = 11 }; // nodes of support_center_lotto_node.ccbi
// Tags of the children of the node `Buttons`, so they may repeat numbers of Part.
enum Button { Turn = 1, Tip };

} // namespace

// What sets one draw apart from the others, so that the two paid draws can share showDraw() and
// lotteryDraw().
struct LottoPage::Draw {
    int tip; // number of the draw whose chances ShowTips::createLottoTip shows
    const char* picture;
    int ticket; // sid of the ticket; 0: the draw is free
    int gems;
    const char* title;
    const char* text;
    const char* tickets;
    const char* question;
    void (DailyRewardHandler::*turn)();
};

// The free draw has to stay first: showFreeDraw() reads draws[0], and createInfoNode() gives row n
// the counts m_counts[n - 1]. A new paid draw also needs an entry in usualCounts and m_counts, and
// two more numbers in the reply.
const LottoPage::Draw LottoPage::draws[] = {
    { 3, "fortune_free.png", 0, 0, "support_center_freeLotto_Tips1", "support_center_freeLotto_Tips2", "", "",
        &DailyRewardHandler::getFreeLotto },
    { 1, "fortune_low.png", ItemSid::bronzeTicket, Prices::lowDraw, "daily_low_lotto_guangdian", "support_center_lotto_low_tip",
        "daily_prop_lotto_1", "low_lotto_gem_prompt", &DailyRewardHandler::sureGetLowLotto },
    { 2, "fortune_high.png", ItemSid::goldenTicket, Prices::highDraw, "daily_high_lotto_guangdian", "support_center_lotto_high_tip",
        "daily_prop_lotto_2", "high_lotto_gem_prompt", &DailyRewardHandler::sureGetHighLotto },
};

bool LottoPage::init(Size size)
{
    if (!RewardPage::init(size))
        return false;
    flush();
    return true;
}

void LottoPage::onEnter()
{
    RewardPage::onEnter();
    getLottoLimitCnt();
}

void LottoPage::getLottoLimitCnt() { access(ServerPort::player, command(PlayerRequest::GetDraws)); }

void LottoPage::action(client::ActionEvent& event)
{
    constexpr int most = 10000;
    // Without a reply, the counts from before stay in use.
    if (!event.reply())
        return;
    // The reply holds limit and used count of the first paid draw, then those of the second, and
    // must be read in that order. A number outside 0 to 10000 is read but not kept, so the usual
    // one stands. For example, 15, 3, -1, 4 gives { 15, 3 } and { 20, 4 }.
    for (std::size_t barrel = 0; barrel < std::size(m_counts); ++barrel) {
        m_counts[barrel] = usualCounts[barrel];
        for (int* number : { &m_counts[barrel].limit, &m_counts[barrel].used })
            if (int told = event.reply()->readInt(); told >= 0 && told <= most)
                *number = told;
    }
    flush();
}

void LottoPage::change(Object* source, int code)
{
    RewardPage::change(source, code);
    if (code == LoginHandle::eventPlayerReplaced)
        getLottoLimitCnt();
    // A draw changes the used count on the server. The flush below shows the new tickets at once
    // with the old counts, and action() flushes again when the new counts are in.
    if (code == DailyRewardHandler::eventDrawn)
        quietly([this] { getLottoLimitCnt(); });
    if (code == DailyRewardHandler::eventDrawn || code == PlayerPushes::eventBag)
        flush();
}

void LottoPage::flush()
{
    ListItems barrels;
    for (int barrel = 0; barrel < static_cast<int>(std::size(draws)); ++barrel)
        barrels.push_back(make<Integer>(barrel));
    showList(barrels, getContentSize().height);
}

Ref<Node> LottoPage::createInfoNode(Object* item)
{
    const int barrel = static_cast<Integer*>(item)->value;
    const Draw& draw = draws[barrel];
    Ref<Node> cell = LayoutReader::read("support_center_lotto_node.ccbi").root;
    cell->getChildByTag<Sprite>(Picture)->setSpriteFrame(draw.picture);
    setLabel(*cell, Text, Global::translate(draw.text));
    ShowTips::attach(*cell->getChildByPath({ Buttons, Tip }), "support_center_lotto_tip.ccbi", make<Integer>(draw.tip));
    // Ticket 0 marks the free draw, which has no entry in m_counts; row 1 uses m_counts[0] and row
    // 2 uses m_counts[1].
    if (draw.ticket)
        showDraw(*cell, draw, m_counts[barrel - 1]);
    else
        keepFresh(cell, [this](Node& shown) { showFreeDraw(shown); });
    return cell;
}

// Runs again and again through keepFresh(), so everything that changes with time is set here and
// not in createInfoNode().
void LottoPage::showFreeDraw(Node& cell)
{
    const Player& player = *Global::player;
    const int left = player.getFreeLottoTime() - client::currentTimeSeconds();
    const bool isLeft = player.getFreeLottoCount() < player.getFreeLottoLimitCount();
    setLabel(cell, Title, Global::translate(draws[0].title, player.getFreeLottoCount(), player.getFreeLottoLimitCount()));
    // The countdown appears only while free draws are left for the player and the next one is
    // still to come. After the last one, the caption stands without a time.
    setLabel(
        cell, Caption, Global::translate("alliance_donate_free") + (isLeft && left > 0 ? " (" + str_kit::getTimeString(left) + ")" : ""));
    fit(*cell.getChildByTag<Label>(Caption), 140);
    auto* button = cell.getChildByPath<MenuItem>({ Buttons, Turn });
    button->setEnabled(DailyRewards::hasFreeDraw());
    button->setHandler([](Object*) { make<DailyRewardHandler>()->getFreeLotto(); });
}

void LottoPage::showDraw(Node& cell, const Draw& draw, Count count)
{
    const int tickets = Global::player->getPropNum(draw.ticket);
    setLabel(cell, Title, Global::translate(draw.title, count.used, count.limit));
    // A red title doesn't close the draw, since tickets may still be used beyond the limit. The
    // colour needs no reset, because each flush builds new cells.
    if (count.used >= count.limit)
        cell.getChildByTag<Label>(Title)->setColor(Global::globalRed);
    setLabel(cell, Tickets, Global::translate(draw.tickets, tickets));
    if (!tickets)
        cell.getChildByTag<Label>(Tickets)->setColor(Global::globalRed);
    // With a ticket in the bag the price is 1 and the icon shows the ticket; with none, the price
    // is draw.gems and the icon shows gems.
    setLabel(cell, Cost, std::to_string(tickets ? 1 : draw.gems));
    auto* icon = cell.getChildByTag<Sprite>(CostIcon);
    icon->setVisible(true);
    (tickets ? RewardLook::ofSid(draw.ticket) : RewardLook::of(AwardObj::Gems)).picture({ icon }, 40);
    // `draw` lies in the static table and outlives the cell. `count` is a copy from when the row
    // was built, which is why new counts must be followed by flush().
    cell.getChildByPath<MenuItem>({ Buttons, Turn })->setHandler([&draw, count](Object*) { lotteryDraw(draw, count); });
}

// Draws with a ticket without asking, or else asks the player for gems. Draws for gems are limited each day.
void LottoPage::lotteryDraw(const Draw& draw, Count count)
{
    // Calls the table's member function on a new handler. It holds just a reference into the
    // static table, so it can still run after this method has returned.
    auto turn = [&draw] { (make<DailyRewardHandler>().get()->*draw.turn)(); };
    // The tickets are counted anew at the tap, as the number in the row may have changed since. A
    // ticket goes before the limit check and so isn't held back by it.
    if (Global::player->getPropNum(draw.ticket) > 0)
        return turn();
    if (count.used >= count.limit)
        return showDialog("draw_lotto_limit_cnt");
    SpeedUp::askForGems(draw.gems, draw.question, "confirm", SpeedUp::Draws, turn);
}
