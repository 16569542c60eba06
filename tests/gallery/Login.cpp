/*
 * Registers three pages for what a player sees around logging in: the login scene, the news
 * bulletin and the terms of use. Each prepares a game first and then adds its screen to the stage.
 */
#include "gallery/GamePage.h"

#include "game/core/Global.h"
#include "scene/login/RealLoginScene.h"
#include "scene/login/SystemBulletin.h"
#include "scene/settings/UserProtocol.h"

using namespace engine;

namespace {

Page login("Login", [](Layer& stage) {
    prepareOnlineGame(stage);
    // Set before the scene is created, so the scene starts with the bulletin setting already
    // marked as received.
    Global::hasGotBulletinViewSettingFromServer = true;
    stage.addChild(createNode<RealLoginScene>());
});

Page loginNews("Login news", [](Layer& stage) {
    prepareGame(stage);
    stage.addChild(SystemBulletin::create());
});

Page terms("Login terms", [](Layer& stage) {
    prepareGame(stage);
    auto screen = make<UserProtocol>();
    screen->init(UserProtocol::Terms, 0);
    stage.addChild(screen);
});

} // namespace
