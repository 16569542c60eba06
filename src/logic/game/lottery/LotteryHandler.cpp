/*
 * Orders the spins of several lotteries and hands what was won to m_answer. For the wheels of
 * drawROA() the reply holds only a number, which the lottery kept in m_lottery turns into a prize;
 * the other replies list their awards. The draws used are counted here after a successful answer,
 * before m_answer runs.
 */
#include "game/lottery/LotteryHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/lottery/LotteryActivity.h"
#include "game/lottery/LuckyLottoRecord.h"
#include "sample/role/Player.h"

using namespace engine;

bool LotteryHandler::drawLuck() { return send(PlayerRequest::SpinGemWheel); }
bool LotteryHandler::drawLuckyLotto() { return send(PlayerRequest::DrawLuckyLotto); }

bool LotteryHandler::drawROA(bool isActivity)
{
    m_isActivity = isActivity;
    // The reference keeps the lottery until the answer needs it, even if its activity ends
    // meanwhile. If the lottery isn't on this is null, and nothing is sent.
    m_lottery = Ref<LotteryROA_Manager>(LotteryActivity::lottery(isActivity));
    return m_lottery && send(m_lottery->getIsLotteryRecruit() ? PlayerRequest::SpinOwnWheel : PlayerRequest::SpinCommonWheel);
}

bool LotteryHandler::send(int number) { return order(ServerPort::player, command(number)); }

void LotteryHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        tellFailure(event);
        return m_answer({});
    }
    const int command = event.actionId();
    Player& player = *Global::player;
    if (command == PlayerRequest::SpinGemWheel)
        player.setLuckDrawCount(player.getLuckDrawCount() + 1);
    const bool isMultiplied = command == PlayerRequest::SpinOwnWheel || command == PlayerRequest::SpinCommonWheel;
    const Awards won = isMultiplied ? readMultiplied(*event.reply()) : AwardObj::bytesReadAwards(event.reply());
    if (command == PlayerRequest::DrawLuckyLotto) {
        player.setLuckyLottoCount(player.getLuckyLottoCount() + 1);
        LuckyLottoRecord::instance().add(won);
    }
    if (!m_answer)
        return AwardPane::showPictures(won); // the lottery's screen is closed
    m_answer(won);
}

LotteryHandler::Awards LotteryHandler::readMultiplied(client::IoBuffer& reply) const
{
    const AwardObj won = m_lottery->prizeOf(reply.readFloat());
    // Looked up anew, so the draw is counted only if the lottery is still on. The prize doesn't
    // depend on that.
    if (LotteryROA_Manager* lottery = LotteryActivity::lottery(m_isActivity))
        lottery->setCurLotteryTime(lottery->getCurLotteryTime() + 1);
    return { won };
}
