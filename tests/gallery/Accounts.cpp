/*
 * Registers gallery pages for the login and account screens. Every Page pairs a title with a
 * function that receives the stage, prepares the game through a helper from GamePage.h and then
 * adds or opens one screen. Some screens are opened through later(), which waits until the stage's
 * actions run; whatever such a screen needs must outlive the page function, hence the static
 * objects. AccountRecords, LastLogin and ServerLoginRecord are shared by the whole program, so
 * what one page puts there can be seen by the next.
 */
#include "gallery/GamePage.h"

#include "engine/action/Actions.h"
#include "engine/scene/Scene.h"
#include "game/core/Openable.h"
#include "game/login/AccountRecords.h"
#include "game/login/LastLogin.h"
#include "game/login/ServerInfo.h"
#include "game/login/ServerLoginRecord.h"
#include "sample/role/Player.h"
#include "scene/login/AccountLoginScene.h"
#include "scene/login/BindRoleBorder.h"
#include "scene/login/ChangePasswordScene.h"
#include "scene/login/GameVerificationScene.h"
#include "scene/login/OptBindAccountScene.h"
#include "scene/login/RetrievePasswordScene.h"

using namespace engine;

namespace {

struct Server : Object, ServerInfo {
    // Drops its argument: a server chosen on a screen never reaches entry, which the pages fill
    // directly.
    void setServerInfo(const ServerEntry&) override { }
    ServerEntry getServerInfo() const override { return entry; }
    bool wantsAllServers() const override { return false; }
    ServerEntry entry;
};

// Opens a screen a moment later, when the gallery's scene runs.
void later(Layer& stage, std::function<void()> open)
{
    // The action keeps its own copy of open, because the page function has returned by the time
    // the 0.1 seconds are over.
    stage.runAction(sequence(delay(0.1f), call([open](Node*) { open(); })));
}

Page account("Account login", [](Layer& stage) {
    prepareOnlineGame(stage);
    // Being static, the server outlives this function, so the raw pointer that the delayed call
    // passes on stays valid. A second visit to the page uses the same object again.
    static Ref<Server> server = make<Server>();
    server->entry.name = "Dawn Harbour";
    for (const char* name : { "skipper", "commodore.whitewater.of.the.seven.northern.seas@mail.example", "admiral" })
        AccountRecords::put(name);
    later(stage, [] { make<AccountLoginScene>()->open(server.get()); });
});

Page binding("Account binding", [](Layer& stage) {
    prepareOnlineGame(stage);
    stage.addChild(OptBindAccountScene::create());
});

Page otherAddress("Account to another address", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        Global::player->setIsUnlockAccount(true);
        OptBindAccountScene::create()->show(100);
    });
});

Page unlocking(
    "Account unlocking", [](Layer& stage) { asPlayer(stage, [](Node&) { createNode<RetrievePasswordScene>(true)->show(100); }); });

Page password("Account password", [](Layer& stage) {
    prepareOnlineGame(stage);
    // The account must be in LastLogin before create() runs.
    LastLogin::set({ .server = { .name = "Dawn Harbour" }, .account = "skipper" }); // a guest has no password to change
    stage.addChild(ChangePasswordScene::create());
    // The entry would otherwise outlast this page and leave "skipper" logged in for the next one.
    // The scene sees the account only in what it reads during create().
    LastLogin::set({});
});

Page forgotten("Account forgotten", [](Layer& stage) {
    prepareOnlineGame(stage);
    stage.addChild(RetrievePasswordScene::create());
});

Page servers("Server list", [](Layer& stage) {
    prepareOnlineGame(stage);
    static Ref<Server> server = make<Server>();
    ServerLoginRecord::instance().putUserData("@uid@", { "Dawn Harbour", "tcp://127.0.0.1:1", "atlantic", "1" });
    ServerLoginRecord::instance().putUserData("@uid@", { "Coral Bay", "tcp://127.0.0.1:2", "pacific", "2" });
    later(stage, [] { openScreen("ServerList", server.get()); });
});

Page serversByArea("Server list by area", [](Layer& stage) {
    prepareOnlineGame(stage);
    later(stage, [] { openScreen("ServerListNode"); });
});

Page newRole("Role creation", [](Layer& stage) {
    prepareOnlineGame(stage);
    // Capturing the stage by reference works because the stage itself runs the action, so it still
    // exists when the call comes.
    later(stage, [&stage] { openScreen("CreateRoleScene", &stage); });
});

Page verification("Verification", [](Layer& stage) {
    prepareGame(stage);
    // create() gets a raw pointer, and the static Ref keeps the manager alive after the function
    // has returned.
    static auto manager = make<GameVerificationManager>();
    stage.addChild(GameVerificationScene::create(manager.get()));
});

Page role("Account role", [](Layer& stage) {
    prepareOnlineGame(stage);
    later(stage, [] {
        auto text = [](const char* words) { return make<String>(words); };
        // This array is a local of the lambda, so open() can use its address only until it
        // returns.
        Array description { { make<Integer>(7), text("player_head1.png"), make<Integer>(12), text("Captain Practice") } };
        make<BindRoleBorder>()->open(&description);
    });
});

} // namespace
