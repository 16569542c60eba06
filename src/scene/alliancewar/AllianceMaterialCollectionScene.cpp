/*
 * Registers a screen under its name and opens it with three tabs: donations, donor ranking and
 * shop. open prepares the tabs, chooses one and then slides the screen in, while makePage supplies
 * the content of a tab.
 */
#include "scene/alliancewar/AllianceMaterialCollectionScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "game/alliance/AllianceMembership.h"
#include "scene/EndScreen.h"
#include "scene/alliancewar/AllianceShopPage.h"
#include "scene/alliancewar/DonationPage.h"
#include "scene/alliancewar/DonorList.h"

using namespace engine;

namespace {
Delegating<AllianceMaterialCollectionScene> allianceMaterialCollectionScene("AllianceMaterialCollectionScene");
} // namespace

void AllianceMaterialCollectionScene::open(Object* page)
{
    // The order matters: without an alliance the tabs are not even set up, and if their setup
    // fails nothing slides in.
    if (!Alliance::own()
        || !PagedScreen::init("alliance_material_collection", { "alliance_donate_material", "alliance_donate_ranking", "alliance_shop" }))
        return;
    auto* wanted = as<Integer>(page);
    // The number is not checked here; makePage answers a value other than its first two pages with
    // the shop.
    choose(wanted ? static_cast<Page>(wanted->value) : FirstPage);
    slideIn(zOnTop());
}

Ref<Node> AllianceMaterialCollectionScene::makePage(Page page)
{
    switch (page) {
    case FirstPage:
        return DonationPage::create(pageSizeWithMargins());
    case SecondPage:
        return DonorList::create(pageSizeWithMargins(), AllianceWarResource::Total, true);
    default:
        return AllianceShopPage::create(pageSizeWithMargins());
    }
}

void AllianceMaterialCollectionScene::change(Object*, int code)
{
    if (AllianceMembership::hasEnded(code))
        endScreen(*this, nullptr);
}
