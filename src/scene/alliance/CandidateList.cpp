/*
 * Lists players who can be invited, with rank, name, level and power. AlliancePages does the
 * paging; init tells it which event, request and reader to use, and createInfoNode turns each
 * entry into a row.
 */
#include "scene/alliance/CandidateList.h"

#include "game/alliance/MemberInvitation.h"
#include "kit/str_kit.h"
#include "scene/alliance/MemberList.h"
#include "scene/social/PlayerMessageInfoScene.h"

using namespace engine;

namespace {

const TableRow::Columns columns { { "RankScene_rank", 40, 60, true }, { "RankScene_name", 84, 220 }, { "RankScene_level", 348, 70, true },
    { "alliance_scene_Power", 446, 104, true } };

} // namespace

bool CandidateList::init(Size size)
{
    static const Kind kind { AllianceHandler::eventCandidates, &AllianceHandler::invitationRequest, readAll<MemberInvitation>,
        "no_person" };
    if (!AlliancePages::init(size, kind, columns))
        return false;
    MemberList::addCount(list());
    return true;
}

Ref<Node> CandidateList::createInfoNode(Object* item)
{
    auto* player = as<MemberInvitation>(item);
    // The values stand in the order of columns, which the head uses too, so a change to one needs
    // the same change to the other.
    auto row = TableRow::create(columns,
        { std::to_string(player->getRank()), player->getName(), std::to_string(player->getLevel()),
            str_kit::getNumString(player->getPower()) });
    // The name is copied, so that a tap doesn't depend on the item still existing.
    auto show = [name = player->getName()] {
        PlayerMessageInfoScene::ask(name, PlayerMessageInfoScene::Whisper | PlayerMessageInfoScene::Report);
    };
    row->addButton("ty_99.png", {}, show);
    row->onTap(show);
    return row;
}
