#include "scene/mail/EmailScene.h"

#include "scene/mail/MailList.h"

using namespace engine;

namespace {
constexpr EmailHandler::List lists[] = { EmailHandler::Received, EmailHandler::Reports, EmailHandler::Sent };
}

bool EmailScene::init()
{
    if (!PagedScreen::init("email_title", { "email_email", "email_report", "email_send" }))
        return false;
    showMarks();
    choose(0);
    return true;
}

Ref<Node> EmailScene::makePage(int page) { return MailList::create(lists[page], pageSize()); }

void EmailScene::showMarks()
{
    for (int page = 0; page < 3; ++page)
        showMark(page, MailList::countUnread(lists[page]) > 0);
}

void EmailScene::change(Object*, int) { showMarks(); }

void EmailScene::changeO(Object*, int code, Object*)
{
    if (code == EmailPort::eventContent)
        showMarks();
}
