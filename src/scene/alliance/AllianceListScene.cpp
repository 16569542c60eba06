/*
 * Offers a player without an alliance three pages: a list of alliances, his invitations and the
 * founding of a new one. makePage() builds the page that choose() asks for, and change() closes
 * the screen as soon as the player has an alliance. There are two ways in: create() starts on the
 * first page, while open() picks the page and slides the screen in.
 */
#include "scene/alliance/AllianceListScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/AudioManager.h"
#include "game/main/PlayerPushes.h"
#include "sample/role/Player.h"
#include "scene/alliance/AllianceFinder.h"
#include "scene/alliance/FoundingPage.h"
#include "scene/alliance/InvitationsPage.h"

#include <algorithm>

using namespace engine;

namespace {
Delegating<AllianceListScene> allianceListScene("AllianceListScene");
constexpr int embassy = 100; // type of the building whose sound the screen plays
} // namespace

Ref<AllianceListScene> AllianceListScene::create()
{
    auto screen = createNode<AllianceListScene>();
    if (screen)
        screen->choose(FirstPage); // not in init(), or open() would ask for this page's list and show another page
    return screen;
}

bool AllianceListScene::init()
{
    if (!PagedScreen::init(
            "alliance_list_scene_name", { "alliance_list_scene_list", "alliance_list_scene_invite", "alliance_list_scene_create" }))
        return false;
    showMark();
    AudioManager::instance()->playBuildingAudio(embassy);
    return true;
}

void AllianceListScene::open(Object* parameter)
{
    // A player who already has an alliance is sent to its own screen instead.
    if (Alliance::own())
        return static_cast<void>(openScreen("AllianceScene"));
    if (!init())
        return;
    auto* page = as<Integer>(parameter);
    int first = page ? page->value : Global::player->getIsInvitedByAlliance() ? SecondPage : FirstPage;
    // A number outside the pages is brought to the nearest one, so 5 becomes 2, the founding page.
    choose(static_cast<Page>(std::clamp<int>(first, FirstPage, ThirdPage)));
    slideIn(zOnTop());
}

Ref<Node> AllianceListScene::makePage(Page page)
{
    switch (page) {
    case FirstPage:
        return AllianceFinder::create(pageSizeWithMargins());
    case SecondPage:
        return InvitationsPage::create(pageSizeWithMargins());
    case ThirdPage:
        break;
    }
    return FoundingPage::create(pageSizeWithMargins());
}

// Marks the tab of the invitations page while the player has an invitation. Called at the start
// and whenever the invitations change.
void AllianceListScene::showMark() { PagedScreen::showMark(SecondPage, Global::player->getIsInvitedByAlliance()); }

void AllianceListScene::change(Object*, int code)
{
    if (AllianceMembership::hasBegun(code))
        return close();
    // On the other pages only a mark tells of a new invitation, since the player may be reading.
    if (code == PlayerPushes::eventInvited && getPage() == SecondPage)
        choose(SecondPage);
    // Not tied to the page in view, so the mark stays right on all of them.
    if (code == AllianceMembership::eventInvitations)
        showMark();
}
