/*
 * Builds the recruiting screen and keeps the marks on its page tabs current. open() takes an
 * optional page number, lets init() set the screen up on the first page, then switches page if
 * asked and slides in. makePage() creates the page for a tab, and events about the bag, boxes,
 * officers or login refresh the marks through change().
 */
#include "scene/officer/OfficerSearchScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/officer/OfficerSystem.h"
#include "sample/role/Bubble.h"
#include "sample/role/Player.h"
#include "scene/officer/OfficerBoxPage.h"
#include "scene/officer/OfficerSearchPage.h"
#include "scene/officer/OfficerShopPage.h"

#include <algorithm>

using namespace engine;

namespace {
Delegating<OfficerSearchScene> officerSearchScene("OfficerSearchScene");
} // namespace

void OfficerSearchScene::open(Object* page)
{
    if (!init())
        return;
    // This must follow init(), which chooses the first page and would undo an earlier choice. The
    // clamp keeps an out-of-range number on a real page, so a number above ThirdPage opens the
    // shop.
    if (auto* wanted = as<Integer>(page))
        choose(static_cast<Page>(std::clamp<int>(wanted->value, FirstPage, ThirdPage)));
    slideIn(zOnTop());
}

bool OfficerSearchScene::init()
{
    if (!PagedScreen::init("officerSearch", { "generalsBox", "officer_search_title", "officerShop" }))
        return false;
    choose(FirstPage);
    showMarks();
    return true;
}

Ref<Node> OfficerSearchScene::makePage(Page page)
{
    switch (page) {
    case FirstPage:
        return OfficerBoxPage::create(pageSizeWithMargins());
    case SecondPage:
        return OfficerSearchPage::create(pageSizeWithMargins());
    case ThirdPage:
        break;
    }
    return OfficerShopPage::create(pageSizeWithMargins());
}

void OfficerSearchScene::showMarks()
{
    showMark(FirstPage, Global::player->isShowBubble(Bubble::officers, OfficerBubble::FreeBox));
    showMark(SecondPage, Global::player->isShowBubble(Bubble::officers, OfficerBubble::AnySearch));
}

void OfficerSearchScene::change(Object*, int code)
{
    if (code == PlayerPushes::eventBag || code == OfficerSystem::eventBox || code == OfficerSystem::eventState
        || code == LoginHandle::eventPlayerReplaced)
        showMarks();
}
