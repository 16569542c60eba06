/*
 * Registers one gallery page that opens the NewShipProduceScene screen through asAdmiral.
 */
#include "gallery/GamePage.h"

#include "game/core/Openable.h"

using namespace engine;

namespace {

Page stealthYard("Stealth Yard", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("NewShipProduceScene"); }); });

} // namespace
