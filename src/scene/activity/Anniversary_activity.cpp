/*
 * Runs a screen of one or two pages that closes when its activity ends. init() refuses to open
 * once the time is up, adds captions and marks for the second page if the sailing era is on, then
 * opens the first page and starts a check that runs every second. After that the screen is closed
 * by this check or by an event that reaches change().
 */
#include "scene/activity/Anniversary_activity.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/MarivoPromotionsManager.h"
#include "game/activity/The_ship_of_activity.h"
#include "game/giantship/The_ship_of_war_player.h"
#include "scene/EndScreen.h"
#include "scene/activity/SailingEraScene.h"
#include "ui/KeepFresh.h"

using namespace engine;

namespace {

Delegating<Anniversary_activity> anniversary_activity("Anniversary_activity");

bool isSailingEra()
{
    // Without a manager there is no sailing era, and the screen keeps its single page.
    const auto* route = ActivityManager::find<MarivoPromotionsManager>();
    return route && route->getEndTime() > client::currentRectifiedTimeSeconds();
}

bool isOver() { return EfficientPromotionsHandler::secondsLeft(The_ship_of_activity::type) < 1; }

} // namespace

bool Anniversary_activity::init()
{
    if (isOver() || !PagedScreen::init("THE_SHIP_OF_WAR"))
        return false;
    if (isSailingEra()) {
        setCaptions({ "ship_of_war_page", "sailing_era" });
        // The manager is looked up again on each refresh instead of being captured, and the mark
        // goes out if there is none.
        keepFresh(Ref<Node>(this), [this](Node&) {
            const auto* route = ActivityManager::find<MarivoPromotionsManager>();
            showMark(Ship, The_ship_of_war_player::instance().hasClaimable());
            showMark(SailingEra, route && route->hasClaim());
        });
    }
    // On the first opening m_ship is still null here, so the guard in choose() lets the page
    // through.
    choose(Ship);
    schedule(&Anniversary_activity::watch, 1);
    return true;
}

Ref<Node> Anniversary_activity::makePage(Page page)
{
    if (page == SailingEra) {
        Ref<Node> route = SailingEraScene::create();
        route->setPosition(15, (pageSizeWithMargins().height - 640) / 2);
        return route;
    }
    // Kept so that choose() can ask the page whether a fight is going on.
    m_ship = The_ship_of_war::create();
    return m_ship;
}

// The player can't leave the ship's page during a fight.
void Anniversary_activity::choose(Page page)
{
    if (!m_ship || !m_ship->isFighting())
        PagedScreen::choose(page);
}

void Anniversary_activity::watch()
{
    if (isOver())
        end();
}

// Closes the screen with a message. Both the clock and eventOver call this, but the player should read the message only once.
void Anniversary_activity::end()
{
    if (!isClosing())
        endScreen(*this);
}

void Anniversary_activity::change(Object*, int code)
{
    if (code == MarivoPromotionsManager::eventToTheMap)
        close();
    if (code == The_ship_of_activity::eventOver)
        end();
}
