/*
 * Holds three pages about donated ships: giving them, the ranking of donors and the records. The
 * screen needs an alliance to open and ends with the membership. Garrison data is requested at the
 * start and again when the player's data is replaced, because the limit on donations depends on
 * it.
 */
#include "scene/alliancebattle/AllianceFightShipsScene.h"

#include "game/alliance/AllianceMembership.h"
#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/login/LoginHandle.h"
#include "scene/EndScreen.h"
#include "scene/alliancebattle/DonationRanking.h"
#include "scene/alliancebattle/DonationRecords.h"
#include "scene/alliancebattle/ShipDonationPage.h"

using namespace engine;

bool AllianceFightShipsScene::init()
{
    if (!Alliance::own() || !PagedScreen::init("alliance_fight_ship_title", { "donateTTF", "donate_rank", "donate_record" }))
        return false;
    choose(FirstPage);
    make<AllianceFightHandler>()->askForGarrison(); // ships in the garrison count towards the most that the alliance can have
    return true;
}

Ref<Node> AllianceFightShipsScene::makePage(Page page)
{
    Ref<Node> node;
    // Each page is created at the page size and then placed by the shared lines below; whatever
    // isn't the first or second page becomes the records.
    if (page == FirstPage)
        node = ShipDonationPage::create(pageSize());
    else if (page == SecondPage)
        node = DonationRanking::create(pageSize());
    else
        node = DonationRecords::create(pageSize());
    node->setPosition((getContentSize().width - pageSize().width) / 2, 12);
    return node;
}

void AllianceFightShipsScene::change(Object*, int code)
{
    // The end of membership is checked first, so no garrison is requested for an alliance that the
    // player has left.
    if (AllianceMembership::hasEnded(code))
        endScreen(*this, nullptr);
    else if (code == LoginHandle::eventPlayerReplaced)
        make<AllianceFightHandler>()->askForGarrison();
}
