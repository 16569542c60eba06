/*
 * Asks for one page of a ranking and files the reply under the kind and page kept from the
 * request, so that listeners told afterwards find it in Rankings.
 */
#include "game/social/RankHandler.h"

#include "game/core/Global.h"
#include "game/core/ServerPort.h"
#include "scene/PromptDialogLayer.h"

void RankHandler::ask(Rankings::Kind kind, int page)
{
    m_kind = kind;
    m_page = page;
    client::IoBuffer payload;
    // Kinds go out counted from 1: Power, 0 here, is sent as 1.
    payload.writeByte(kind + 1);
    payload.writeByte(page);
    access(ServerPort::ranking, &payload, firstEvent + kind);
}

void RankHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    Rankings::instance().readPage(m_kind, m_page, *event.reply());
    Global::globalListenerList->change(this, firstEvent + m_kind);
}
