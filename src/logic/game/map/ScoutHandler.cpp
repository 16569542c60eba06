/*
 * Sends scouts with a numbered, checksummed request and turns the reply into a mail that opens at
 * once. The listeners are told after the mail is filed but before its screen opens.
 */
#include "game/map/ScoutHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/base/Format.h"
#include "game/core/Command.h"
#include "game/core/DownloadUtilities.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/mail/EmailPort.h"

using namespace engine;

namespace {
constexpr int actionScout = 2001;
} // namespace

void ScoutHandler::scout(int cell)
{
    constexpr int number = FleetRequest::Scout;
    std::string proof = DownloadUtilities::myGetMd5CodeWithString(formatText("%d%d%d", number, cell, scoutCount));
    // The number rises only if order accepts the request, so a refused one leaves it for the next
    // try.
    if (order(ServerPort::fleet, command(number).number(cell).number(scoutCount).text(proof), actionScout))
        ++scoutCount;
}

void ScoutHandler::file(const Ref<Email>& report, bool isDamaged)
{
    EmailPort* mails = EmailPort::getPort();
    // A damaged report, or one without a mail port to take it, is neither counted nor opened.
    if (isDamaged || !mails)
        return;
    report->setState(1); // the report counts as read, since its screen opens at once
    mails->addEmail(report, false);
    // Both counts rise together, so the number of unread reports stays the same.
    mails->setBattleEmailNum(mails->getBattleEmailNum() + 1);
    mails->setBattleReadEmailNum(mails->getBattleReadEmailNum() + 1);
    fire(eventReported, this);
    openScreen("ReadScoutBorder", report.get());
}

void ScoutHandler::action(client::ActionEvent& event)
{
    if (client::IoBuffer* answer = event.reply())
        return file(Email::bytesReadEmail(answer, true), answer->hasFailed());
    // The screen that asks the player for a verification tells him why by itself.
    if (event.errorMessage() != "need_to_vertify")
        tellFailure(event);
}
