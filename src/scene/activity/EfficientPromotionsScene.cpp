/*
 * Switches between a page of promotions and a page of bulletins, and marks the second while it has
 * something unread. init() asks for the bulletins and picks the first page to show. Events arrive
 * in two ways: changeO() opens the ship's screen on a challenge, while change() deals with leaving
 * and with a new login. Both bring the unread mark up to date unless the screen closes.
 */
#include "scene/activity/EfficientPromotionsScene.h"

#include "classLoad/ClassLoader.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/MarivoPromotionsManager.h"
#include "game/activity/The_ship_of_activity.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/mail/EmailHandler.h"
#include "game/main/MainRequests.h"
#include "scene/activity/PromotionPage.h"
#include "scene/mail/BulletinPage.h"

using namespace engine;

namespace {
Delegating<EfficientPromotionsScene> efficientPromotionsScene("EfficientPromotionsScene");
}

bool EfficientPromotionsScene::init()
{
    if (!PagedScreen::init("efficient_promotions_title", { "promotion_page", "bulletin_1" }))
        return false;
    make<EmailHandler>()->getBulletins();
    // With no promotions on, the player starts at the bulletins instead of an empty page.
    choose(EfficientPromotionsHandler::m_promotionArray.empty() ? Bulletins : Promotions);
    showNews();
    return true;
}

Ref<Node> EfficientPromotionsScene::makePage(Page page)
{
    if (page == Bulletins)
        return BulletinPage::create(pageSizeWithMargins());
    return PromotionPage::create(pageSizeWithMargins());
}

void EfficientPromotionsScene::showNews() { showMark(Bulletins, BulletinPage::countUnread() > 0); }

void EfficientPromotionsScene::close()
{
    EfficientPromotionsHandler::flushIconStatic();
    PagedScreen::close();
}

void EfficientPromotionsScene::changeO(Object*, int code, Object*)
{
    if (code == The_ship_of_activity::eventChallenges)
        openScreen("Anniversary_activity");
    showNews();
}

void EfficientPromotionsScene::change(Object*, int code)
{
    // This only passes the wish on as another event. The local code keeps its value, so the close
    // below belongs to a call that carries eventWorld or eventFeast.
    if (code == MarivoPromotionsManager::eventToTheMap)
        fire(MainRequests::eventWorld);
    if (code == MainRequests::eventWorld || code == MainRequests::eventFeast) // the player leaves for the map or the port
        return close();
    if (code == LoginHandle::eventPlayerReplaced) // a new login drops the bulletins
        quietly([] { make<EmailHandler>()->getBulletins(); });
    showNews();
}
