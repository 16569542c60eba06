/*
 * Asks for a ranking's page and files the reply under the kind and page noted when asking, so a
 * handler should have only one request open at a time.
 */
#include "game/social/RankHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

void RankHandler::ask(Rankings::Kind kind, int page)
{
    m_kind = kind;
    m_page = page;
    access(ServerPort::ranking, command(RankingRequest::GetPower + static_cast<int>(kind)).byte(page), firstEvent + kind);
}

void RankHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    Rankings::instance().readPage(m_kind, m_page, *event.reply());
    // The page is stored first, so listeners find its rows.
    fire(firstEvent + m_kind, this);
}
