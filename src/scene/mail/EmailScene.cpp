/*
 * Shows three lists of mails on tabs, marks the tabs that have unread mails, and closes when
 * eventMailboxLeft arrives.
 */
#include "scene/mail/EmailScene.h"

#include "scene/battle/FightScene.h"
#include "scene/mail/MailList.h"

using namespace engine;

namespace {
// The page is the index, so the order has to match the captions in init(): SecondPage, with the
// caption email_report, gets Reports.
constexpr EmailHandler::List lists[] = { EmailHandler::Received, EmailHandler::Reports, EmailHandler::Sent };
}

bool EmailScene::init()
{
    if (!PagedScreen::init("email_title", { "email_email", "email_report", "email_send" }))
        return false;
    showMarks();
    choose(FirstPage);
    return true;
}

Ref<Node> EmailScene::makePage(Page page) { return MailList::create(lists[page], pageSizeWithMargins()); }

void EmailScene::showMarks()
{
    for (Page page : { FirstPage, SecondPage, ThirdPage })
        showMark(page, MailList::countUnread(lists[page]) > 0);
}

void EmailScene::change(Object*, int code)
{
    if (code == FightScene::eventMailboxLeft)
        return close();
    showMarks();
}

void EmailScene::changeO(Object*, int code, Object*)
{
    if (code == EmailPort::eventContent)
        showMarks();
}
