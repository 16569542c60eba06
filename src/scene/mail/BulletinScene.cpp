#include "scene/mail/BulletinScene.h"

#include "classLoad/ClassLoader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "scene/NodeTranslator.h"
#include "scene/mail/BulletinPage.h"
#include "scene/mail/MailList.h"

using namespace engine;

namespace {

enum Page { Bulletins, SystemNews };
constexpr int zOrder = 100;

Delegating<BulletinScene> bulletinScene("BulletinScene");

} // namespace

void BulletinScene::open(Object*)
{
    if (!init())
        return;
    Director::instance().getRunningScene()->addChild(Ref<Node>(this), zOrder);
    NodeTranslator::transUp(this);
}

bool BulletinScene::init()
{
    if (!PagedScreen::init("bulletin_1", { "bulletin_1", "bulletin_systemnews" }))
        return false;
    make<EmailHandler>()->getBulletins();
    choose(SystemNews);
    showMarks();
    return true;
}

Ref<Node> BulletinScene::makePage(int page)
{
    if (page == Bulletins)
        return BulletinPage::create(pageSize());
    return MailList::create(EmailHandler::System, pageSize());
}

void BulletinScene::showMarks()
{
    showMark(Bulletins, BulletinPage::countUnread() > 0);
    showMark(SystemNews, MailList::countUnread(EmailHandler::System) > 0);
}

void BulletinScene::change(Object*, int) { showMarks(); }
void BulletinScene::changeO(Object*, int, Object*) { showMarks(); }
