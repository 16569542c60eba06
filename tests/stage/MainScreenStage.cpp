#include "stage/MainScreenStage.h"

#include "dialogs/AnimationLayer.h"
#include "game/core/Global.h"
#include "game/login/LoginRoad.h"
#include "game/login/LoginTarget.h"
#include "sample/role/Player.h"
#include "server/PlayerState.h"
#include "stage/Assets.h"

MainScreenStage::MainScreenStage(bool isTall)
    : LoginStage({ "CreateRoleScene", "BindRoleBorder", "RealLoginScene" })
    , m_isTall(isTall)
{
    if (isTall) {
        director.setDesignSize({ 640, 1136 });
        useBuiltAssets(true);
    }
    game.server.addAccount("anna", "anna", { "Anna" });
    game.server.edit("anna", [](practice::PlayerState& state) { state.planes = 0; }); // planes would fly into the tests' taps
}

MainScreenStage::~MainScreenStage()
{
    if (!m_isTall)
        return;
    pass(2); // lets all motions end before the design changes
    director.setDesignSize({ 640, 960 });
    useBuiltAssets(false);
}

void MainScreenStage::logIn()
{
    LoginTarget target;
    target.server.address = game.server.gameAddress();
    target.account = target.password = "anna";
    LoginRoad::logIn(target);
    EXPECT_TRUE(runUntil([] { return Global::player != nullptr; }));
    hearNews(); // reads the answers that came while the screen was made, before their requests time out
    pass(1.5f);
    EXPECT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
}
