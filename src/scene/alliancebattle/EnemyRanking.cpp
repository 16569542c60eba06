/*
 * Shows a paged ranking of alliances below a head with a search box and buttons. createInfoNode
 * compares each alliance with the wars and enemies of the player's own and picks the colour, the
 * button and its caption from that. These facts aren't stored in the items of the table, so change
 * and changeO have the rows built again when enemies, wars or offices change. Both the search and
 * the row buttons end in the same request to the AllianceHandler.
 */
#include "scene/alliancebattle/EnemyRanking.h"

#include "common/Requests.h"
#include "decor/TypedName.h"
#include "dialogs/TipPanel.h"
#include "engine/layout/LayoutReader.h"
#include "game/alliance/Alliance.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"
#include "scene/alliancebattle/AllianceEnemyScene.h"
#include "scene/alliancebattle/WarList.h"
#include "scene/login/FormScreen.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int namePlace = 1;
constexpr int longestName = 30;
// The last column has no heading and holds the state of a war.
const TableRow::Columns columns { { "alliance_declarewar_rank", 34, 56, true }, { "alliance_declarewar_name", 72, 190 },
    { "alliance_declarewar_people", 304, 70, true }, { "alliance_declarewar_power", 392, 96, true }, { nullptr, 528, 144, true } };

// Needs the player to be in an alliance; createInfoNode checks that before it builds a row.
// Alliances are matched by name.
bool isEnemy(const std::string& name)
{
    const auto& enemies = Alliance::own()->getEnemyArray();
    return std::ranges::find(enemies, name, &AllianceInfo::getName) != enemies.end();
}

// The button's caption. Only the leader can mark alliances as hostile and declare war, all other members just look at them.
const char* actionFor(const std::string& name)
{
    if (Alliance::own()->getOwnMilitaryRank() != MemberInfo::Leader)
        return isEnemy(name) ? "alliance_enemy_marked" : "alliance_scene_check";
    return isEnemy(name) ? "alliance_declarewar" : "set_alliance_enemy";
}

} // namespace

bool EnemyRanking::init(Size size)
{
    static const Kind kind { noEvent, nullptr, readAlliances, "not_alliance_DeclareWar" };
    // The head is read first because its height is taken off the table. With a height of 500 and a
    // head of 100, the table gets 400 and the head is placed at 400. Passing this lets the layout
    // find its handlers through onResolveCCBCCMenuItemSelector.
    Ref<Node> head = LayoutReader::read("allianceEnemyInfo.ccbi", this).root;
    float headHeight = head->getContentSize().height;
    setCommand(AllianceRequest::GetPossibleEnemies);
    if (!AlliancePages::init({ size.width, size.height - headHeight }, kind, columns))
        return false;
    head->setPosition((size.width - head->getContentSize().width) / 2, size.height - headHeight);
    addChild(head);
    m_searchInputBox = FormScreen::addBoxTo(*head->getChildByTag(namePlace), longestName);
    return true;
}

MenuItem::Handler EnemyRanking::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "searchAlliance", { this, &EnemyRanking::searchAlliance } },
            { "allianceEnemy", [](Object*) { AllianceEnemyScene::create()->show(); } },
            { "showAllianceDeclareRule", [](Object*) { showAllianceDeclareRule(); } } });
}

Ref<Node> EnemyRanking::createInfoNode(Object* item)
{
    const auto& alliance = *as<AllianceInfo>(item);
    const std::string& name = alliance.getName();
    // Everything below reads the player's alliance, so without one there is no row.
    if (!Alliance::own())
        return nullptr;
    const auto& wars = Alliance::own()->getBattleListForAlliance();
    auto war = std::ranges::find(wars, name, &AllianceInBattle::getAllianceName);
    bool isAtWar = war != wars.end();
    auto row = TableRow::create(columns,
        { std::to_string(alliance.getRank()), name, std::to_string(alliance.getNum()), str_kit::getNumString(alliance.getPower()),
            isAtWar ? WarList::stateOf(**war) : "" });
    // War goes before all else: such a row turns red and has no button. The player's own alliance
    // is green, also without a button. The remaining rows get a button whose picture and caption
    // depend on isEnemy.
    if (isAtWar)
        row->setTextColor(Global::globalRed);
    else if (Alliance::isOwn(name))
        row->setTextColor(Global::globalGreen);
    else
        row->addButton(isEnemy(name) ? "ty_92.png" : "ty_54.png", Global::translate(actionFor(name)),
            [name] { make<AllianceHandler>()->getAllianceInfo(name); });
    return row;
}

void EnemyRanking::searchAlliance()
{
    // An empty name only brings up a prompt, and no request is sent.
    std::string name = typedName(*m_searchInputBox);
    if (name.empty())
        showDialog("please_input_alliance_name_prompt");
    else
        make<AllianceHandler>()->getAllianceInfo(name);
}

void EnemyRanking::showAllianceDeclareRule()
{
    createDescribeInfo(
        Global::translate("alliance_enemy_tip1") + "#n#n" + Global::translate("alliance_enemy_tip2"), "alliance_enemy_title");
}

void EnemyRanking::change(Object* source, int code)
{
    AlliancePages::change(source, code);
    // The items themselves are unchanged, hence the empty function; what differs is the state that
    // createInfoNode looks up in Alliance.
    if (code == Alliance::eventEnemyAdded || code == Alliance::eventEnemyRemoved || code == Alliance::eventWars)
        list().updateItems([](Object&) {}); // builds each row anew
}

void EnemyRanking::changeO(Object* source, int code, Object* object)
{
    AlliancePages::changeO(source, code, object);
    // A new office can change the player's rank, and actionFor picks the captions by that rank.
    if (code == Alliance::eventOffice)
        list().updateItems([](Object&) {});
}
