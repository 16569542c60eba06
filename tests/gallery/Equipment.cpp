/*
 * Opens the equipment screens and the chooser in its several modes, one per page. Everything
 * happens in the callback after the login, because the screens and Global::player depend on the
 * logged-in player.
 */
#include "gallery/GamePage.h"

#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "sample/prop/Equipment.h"
#include "sample/role/Player.h"
#include "scene/ship/ChoiceEquipBorder.h"

using namespace engine;

namespace {

Page workshop("Equipment workshop", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("FleetEquipmentScene"); }); });
Page slot("Equipment for a slot", [](Layer& stage) { asAdmiral(stage, [](Node&) { ChoiceEquipBorder::createForSlot(1, 1)->show(); }); });
Page tier("Equipment to lift", [](Layer& stage) { asAdmiral(stage, [](Node&) { ChoiceEquipBorder::createForUpSteps(1, {})->show(); }); });
Page feed("Equipment to feed", [](Layer& stage) {
    // The piece is dereferenced without a check, so this page relies on the admiral account having
    // equipment at 1, 1.
    asAdmiral(stage, [](Node&) { ChoiceEquipBorder::createForFeed(*Global::player->getEquip(1, 1), {}, {})->show(); });
});
Page training("Equipment training", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("EquipmentAdvance"); }); });
Page lifting("Equipment next tier", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("EquipmentUpSteps"); }); });
// Makes the same call as the slot page, but with the practice account instead of the admiral.
Page none("Equipment missing", [](Layer& stage) { asPlayer(stage, [](Node&) { ChoiceEquipBorder::createForSlot(1, 1)->show(); }); });

} // namespace
