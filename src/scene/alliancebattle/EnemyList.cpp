/*
 * Shows the enemies of the player's alliance in a popup table. The list comes straight from
 * Alliance::own(), so no request is sent when it opens; flush copies the present state into the
 * table, and change calls flush when an enemy is added or removed or the player is replaced. A
 * row's button asks the AllianceHandler for details about that alliance.
 */
#include "scene/alliancebattle/EnemyList.h"

#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "scene/ListPopup.h"
#include "scene/alliance/BannerNode.h"
#include "ui/TableRow.h"

using namespace engine;

namespace {

using enum ListPopup::Part;

const TableRow::Columns columns { { "alliance_scene_alliance_name_title", 76, 190 }, { "alliance_scene_alliance_num_title", 320, 76, true },
    { "alliance_scene_alliance_power_title", 422, 104, true }, { "alliance_scene_member_operate", 538, 110, true } };

} // namespace

bool EnemyList::init()
{
    // flush uses the player's alliance without a check, so the popup doesn't open without one.
    if (!Alliance::own() || !PopupScreen::init("listNode.ccbi"))
        return false;
    setText(Title, Global::translate("alliance_scene_enemy"));
    setText(EmptyText, Global::translate("alliance_enemy_none"));
    // The table must exist before flush fills it.
    m_list = TableRow::addTable(*part({ Rows }), columns, {}, this);
    flush();
    return true;
}

Ref<Node> EnemyList::createInfoNode(Object* item)
{
    const auto& enemy = *as<AllianceInfo>(item);
    auto row = TableRow::create(columns, { enemy.getName(), std::to_string(enemy.getNum()), str_kit::getNumString(enemy.getPower()) });
    addBannerTo(*row, enemy.getBanner());
    row->addButton("ty_91.png", Global::translate("alliance_scene_check"),
        [name = enemy.getName()] { make<AllianceHandler>()->getAllianceInfo(name); });
    return row;
}

void EnemyList::flush()
{
    const auto& enemies = Alliance::own()->getEnemyArray();
    m_list->reset(enemies, this);
    setShown({ EmptyText }, enemies.empty());
}

void EnemyList::change(Object*, int code)
{
    // Stands before the refill because flush needs an alliance, which is no longer certain once
    // the membership has ended.
    if (AllianceMembership::hasEnded(code))
        return close();
    if (code == Alliance::eventEnemyAdded || code == Alliance::eventEnemyRemoved || code == LoginHandle::eventPlayerReplaced)
        flush();
}
