/*
 * Picks the text key of the warning that an attack needs and shows it in a dialog whose confirm
 * button runs the caller's handler.
 */
#include "scene/map/AttackQuestion.h"

#include "dialogs/PromptDialogLayer.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"

const char* questionBeforeAttack(const std::string& commander, const std::string& alliance)
{
    // The friend list goes first, so a friend in the player's own alliance gets the friend
    // question.
    if (Global::player->checkFriendList(commander))
        return "Island is friend";
    return Alliance::isOwn(alliance) ? "city_info_cant_attack_tip_1" : nullptr;
}

void askBeforeAttack(const char* question, const engine::MenuItem::Handler& yes, const std::string& more)
{
    PromptDialogLayer::create({}, Global::translate(question) + more, { Global::translate("confirm"), yes },
        { Global::translate("alliance_challenge_cancel_use_prop") })
        ->show();
}
