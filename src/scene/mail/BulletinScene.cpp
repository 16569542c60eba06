/*
 * Puts the bulletins and the system's mails on two tabs and marks those with unread entries. The
 * bulletins are requested when the screen opens and again after a new login. Events of whatever
 * kind refresh the marks, which are counted from shared data and not from the pages.
 */
#include "scene/mail/BulletinScene.h"

#include "classLoad/ClassLoader.h"
#include "game/core/Global.h"
#include "game/core/Questions.h"
#include "game/login/LoginHandle.h"
#include "game/mail/EmailHandler.h"
#include "scene/mail/BulletinPage.h"
#include "scene/mail/MailList.h"

using namespace engine;

namespace {

Delegating<BulletinScene> bulletinScene("BulletinScene");

} // namespace

bool BulletinScene::init()
{
    if (!PagedScreen::init("bulletin_1", { "bulletin_1", "bulletin_systemnews" }))
        return false;
    if (Global::isConnected()) // else the next login makes the screen ask
        make<EmailHandler>()->getBulletins();
    choose(SystemNews);
    showMarks();
    return true;
}

Ref<Node> BulletinScene::makePage(Page page)
{
    if (page == Bulletins)
        return BulletinPage::create(pageSizeWithMargins());
    return MailList::create(EmailHandler::System, pageSizeWithMargins());
}

// Both counts are static and need no page, so a tab can be marked before its page is built.
void BulletinScene::showMarks()
{
    showMark(Bulletins, BulletinPage::countUnread() > 0);
    showMark(SystemNews, MailList::countUnread(EmailHandler::System) > 0);
}

void BulletinScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced) // a new login drops the bulletins
        quietly([] { make<EmailHandler>()->getBulletins(); });
    showMarks();
}

void BulletinScene::changeO(Object*, int, Object*) { showMarks(); }
