/*
 * Fills a paged table with members and the number of ships they have given. FightPages fetches the
 * pages, and createInfoNode turns each entry into a row with a button that opens the member's own
 * donations.
 */
#include "scene/alliancebattle/DonationRanking.h"

#include "common/Requests.h"
#include "game/alliancebattle/ShipDonation.h"
#include "sample/role/Player.h"
#include "scene/alliancebattle/AllianceDonateTotalScene.h"
#include "scene/fleet/ShipPicture.h"

using namespace engine;

namespace {

const TableRow::Columns columns { { "alliance_scene_member_list", 20, 210 }, { "donate_num", 390, 110, true } };

} // namespace

bool DonationRanking::init(Size size)
{
    // Static because FightPages keeps a pointer to the question and reads it again for each
    // request and answer.
    static const Question question { { noEvent, nullptr, readAll<DonateRankInfoItem>, "there_no_donate_ships_info" },
        AllianceBattleRequest::GetDonors };
    return FightPages::init(size, question, columns);
}

Ref<Node> DonationRanking::createInfoNode(Object* item)
{
    constexpr float pictureWidth = 56, pictureAt = 290;
    auto* donation = as<DonateRankInfoItem>(item);
    auto row = TableRow::create(columns, { donation->name, std::to_string(donation->num) });
    auto picture = Sprite::create();
    // The picture joins the row only if showShip succeeds; otherwise the row stays without one.
    if (showShip(*picture, nullptr, donation->sid, pictureWidth)) {
        picture->setPosition(pictureAt, row->getContentSize().height / 2);
        row->addChild(picture, 1);
    }
    // The player's own row is found by comparing names.
    if (donation->name == Global::player->getName())
        row->setTextColor(Global::globalGreen);
    row->addButton("ty_91.png", Global::translate("alliance_scene_check"),
        [name = donation->name] { AllianceDonateTotalScene::create(name)->show(); });
    return row;
}
