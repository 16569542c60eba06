/*
 * Supplies AlliancePages with what it needs for a ranking of alliances: the request, the event,
 * the reader and the columns. createInfoNode then turns each alliance that was read into a row.
 */
#include "scene/alliance/AllianceRanking.h"

#include "game/alliance/Alliance.h"
#include "kit/str_kit.h"

using namespace engine;

namespace {

const TableRow::Columns columns { { "RankScene_rank", 40, 60, true }, { "alliance_list_scene_alliance_name", 84, 200 },
    { "alliance_scene_alliance_num_title", 328, 76, true }, { "alliance_scene_Power", 424, 104, true } };

} // namespace

bool AllianceRanking::init(Size size)
{
    // Has to be static, since the base class keeps its address after init has returned.
    static const Kind kind { AllianceHandler::eventAlliances, &AllianceHandler::getAllianceListByIndex, readAlliances,
        "there_no_create_alliance" };
    return AlliancePages::init(size, kind, columns);
}

Ref<Node> AllianceRanking::createInfoNode(Object* item)
{
    Ref<AllianceInfo> alliance(as<AllianceInfo>(item));
    // The texts have to follow the order of `columns`.
    auto row = TableRow::create(columns,
        { std::to_string(alliance->getRank()), alliance->getName(), std::to_string(alliance->getNum()),
            str_kit::getNumString(alliance->getPower()) });
    if (Alliance::isOwn(alliance->getName()))
        row->setTextColor(Global::globalGreen);
    bool isAsked = alliance->getIsApply();
    // An alliance that the player has already applied to gets another picture and text, but the
    // button does the same. It keeps a copy of the name and so doesn't depend on the item.
    row->addButton(isAsked ? "ty_92.png" : "ty_91.png", Global::translate(isAsked ? "alliance_list_have_apply" : "alliance_scene_check"),
        [name = alliance->getName()] { make<AllianceHandler>()->getAllianceInfo(name); });
    return row;
}
