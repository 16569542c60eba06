/*
 * Requests a table's pages from the battle server and passes the answers to the list. ask sends
 * the page's number with the question's command, and action reads the answer with the question's
 * own reader.
 */
#include "scene/alliancebattle/FightPages.h"

#include "common/ServerPort.h"
#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"

bool FightPages::init(engine::Size size, const Question& question, const TableRow::Columns& columns)
{
    // Only the address is kept, so the question must outlive the table.
    m_question = &question;
    if (!AlliancePages::init(size, question.kind, columns))
        return false;
    list().setKeepsPages(question.keepsPages);
    return true;
}

void FightPages::ask(int page)
{
    if (!AllianceFight::own()) // the player has left his alliance, and the screen is closing
        return;
    access(ServerPort::allianceBattle, command(m_question->command).byte(page));
}

void FightPages::action(client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    int page = reply->readUnsignedByte();
    int pages = reply->readUnsignedByte();
    // For example, the bytes 5 and 2 then mean page 2 of 5.
    if (m_question->isCountFirst)
        std::swap(page, pages);
    list().takePage(page, pages, m_question->kind.read(*reply, reply->readUnsignedByte()));
}
