#include "gallery/GamePage.h"

#include "game/main/PlayerHandler.h"
#include "scene/social/InformScene.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "scene/social/PlayerRankInfoScene.h"

using namespace engine;

namespace {

constexpr const char* stranger = "Commodore Reed";
constexpr const char* line = "Your fleet sails like a wardrobe, and your admiral is a herring!";

Page card("Player", [](Layer& stage) { asPlayer(stage, [](Node&) { PlayerMessageInfoScene::ask(stranger, 0, line); }); });

Page shortCard("Player in a ranking", [](Layer& stage) {
    asPlayer(stage, [](Node&) { PlayerMessageInfoScene::ask(stranger, PlayerMessageInfoScene::everything); });
});

Page report("Player to report", [](Layer& stage) { asPlayer(stage, [](Node&) { InformScene::create(stranger, line)->show(); }); });

Page ranked("Player to read", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        make<PlayerHandler>()->getPlayerInfo(stranger, [](const PlayerCard& card) { PlayerRankInfoScene::create(card)->show(); });
    });
});

} // namespace
