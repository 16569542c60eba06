/*
 * Takes the name of an alliance from a text box and asks the server to mark it as hostile. Only a
 * leader gets an enabled button; showRights decides this at the start and again when the player's
 * data or an office changes. The result comes back as an event, which change answers by emptying
 * the box and showing a toast.
 */
#include "scene/alliancebattle/AllianceEnemyScene.h"

#include "decor/GraySprite.h"
#include "decor/TypedName.h"
#include "engine/base/Values.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "scene/alliancebattle/EnemyList.h"
#include "scene/login/FormScreen.h"

using namespace engine;

namespace {
enum Part { Buttons = 1, Question = 3, NamePlace = 100 }; // nodes of allianceEnemy.ccbi
constexpr int findButton = 2;
constexpr int longestName = 20;
} // namespace

bool AllianceEnemyScene::init()
{
    // showRights reads the rank from the alliance, so init must fail before that if there is none.
    if (!Alliance::own() || !PopupScreen::init("allianceEnemy.ccbi"))
        return false;
    m_name = FormScreen::addBoxTo(*part({ NamePlace }), longestName);
    // The gray picture has to be known for the case that showRights disables the button.
    part<MenuItemSprite>({ Buttons, findButton })->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_38.png"));
    showRights();
    return true;
}

MenuItem::Handler AllianceEnemyScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &AllianceEnemyScene::close } }, { "allianceEnemyFind", { this, &AllianceEnemyScene::allianceEnemyFind } },
            { "allianceEnemyList", [](Object*) { EnemyList::create()->show(); } } });
}

void AllianceEnemyScene::showRights()
{
    bool isLeader = Alliance::own()->getOwnMilitaryRank() == MemberInfo::Leader;
    part<MenuItem>({ Buttons, findButton })->setEnabled(isLeader);
    setText(Question, Global::translate(isLeader ? "alliance_enemy_input" : "alliance_enemy_leader_only"));
}

// Marks the named alliance as hostile. The server tells all members by push.
void AllianceEnemyScene::allianceEnemyFind()
{
    std::string name = typedName(*m_name);
    // An empty name sends nothing and only repeats the prompt. Otherwise the text stays in the box
    // until eventEnemyAdded arrives, so a name that isn't accepted can be corrected.
    if (name.empty())
        showDialog("alliance_enemy_input");
    else
        make<AllianceHandler>()->setEnemyAlliance(name);
}

void AllianceEnemyScene::change(Object* source, int code)
{
    if (AllianceMembership::hasEnded(code))
        return close();
    if (code == LoginHandle::eventPlayerReplaced)
        return showRights();
    if (code != Alliance::eventEnemyAdded)
        return;
    m_name->clearInput();
    toast("set_alliance_enemy_tip", textOf(source));
}

void AllianceEnemyScene::changeO(Object*, int code, Object*)
{
    // Changes of office arrive here and not in change. The alliance is tested because showRights
    // uses it without a check.
    if (code == Alliance::eventOffice && Alliance::own())
        showRights();
}
