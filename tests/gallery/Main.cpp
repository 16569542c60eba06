#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginTarget.h"
#include "sample/role/Player.h"
#include "scene/main/MainScene.h"
#include "stage/Assets.h"

using namespace engine;

namespace {

// Waits for a player.
class Door : public Node {
public:
    explicit Door(const char* account)
        : m_account(account)
    {
    }
    void update(float) override
    {
        if (!m_hasKnocked) {
            LoginTarget target;
            target.account = target.password = m_account;
            LoginHandle::instance().login(target);
            m_hasKnocked = true;
        }
        if (!Global::player)
            return;
        unscheduleUpdate();
        getParent()->addChild(MainScene::create());
    }

private:
    const char* m_account;
    bool m_hasKnocked = false;
};

Page mainScreen("Main screen", [](Layer& stage) {
    prepareOnlineGame(stage);
    useGameData();
    addSea(stage);
    auto door = make<Door>("practice");
    door->scheduleUpdate();
    stage.addChild(door);
});

} // namespace
