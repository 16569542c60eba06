#include "gallery/GamePage.h"

#include "game/core/Openable.h"

using namespace engine;

namespace {

Page office("Spies", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("spyMainScene"); }); });

} // namespace
