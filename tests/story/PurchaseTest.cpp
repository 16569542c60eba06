#include "engine/host/JavaStart.h"
#include "game/login/LoginRoad.h"
#include "game/login/LoginTarget.h"
#include "game/shop/ServerCashier.h"
#include "sample/role/Player.h"
#include "stage/LoginStage.h"

using engine::Ref;

namespace {

// From the tap on a price through the device's store and the server to the player's gems.
class PurchaseTest : public LoginStage {
protected:
    static void SetUpTestSuite()
    {
        storeFolder = new TemporaryFolder;
        ASSERT_TRUE(engine::host::startJava("marivo.jar"));
        ServerCashier::configer();
    }
    static void TearDownTestSuite() { delete std::exchange(storeFolder, nullptr); }

    PurchaseTest()
        : LoginStage({ "MainScene", "CreateRoleScene", "BindRoleBorder", "RealLoginScene" })
    {
        game.server.addAccount("anna", "anna", { "Anna" });
        LoginTarget target;
        target.server.address = game.server.gameAddress();
        target.account = target.password = "anna";
        LoginRoad::logIn(target);
        nextScreen();
        Global::globalListenerList->addListener(Cashier::instance());
    }
    ~PurchaseTest() override { Global::globalListenerList->removeListener(Cashier::instance()); }

    void changeO(engine::Object*, int code, engine::Object*) override
    {
        constexpr int eventPaid = 1059;
        hasPaid |= code == eventPaid;
    }
    static std::int64_t gems() { return Global::player->getGemNum(); }
    void logInAgain()
    {
        Ref<Player> before = Global::player;
        game.server.dropConnections();
        ASSERT_TRUE(runUntil([&] { return Global::player != before; }));
    }

    bool hasPaid = false;
    static inline TemporaryFolder* storeFolder = nullptr;
};

} // namespace

TEST_F(PurchaseTest, WhatTheStoreSellsArrives)
{
    std::int64_t before = gems();
    Cashier::instance()->pay(GemProducts::gemPack(1));
    ASSERT_TRUE(runUntil([&] { return gems() == before + 160; }));
    logInAgain();
    pass(1);
    EXPECT_EQ(gems(), before + 160);
}

TEST_F(PurchaseTest, WhatWasPaidBeforeTheGameEndedComesWithTheNextLoginOnce)
{
    std::int64_t before = gems();
    Global::globalListenerList->removeListener(Cashier::instance()); // as if it had ended once the store had its order
    Cashier::instance()->pay(GemProducts::gemPack(0));
    ASSERT_TRUE(runUntil([&] { return hasPaid; }));
    EXPECT_EQ(gems(), before);
    Global::globalListenerList->addListener(Cashier::instance());
    logInAgain();
    EXPECT_TRUE(runUntil([&] { return gems() == before + 50; }));
    logInAgain();
    pass(1);
    EXPECT_EQ(gems(), before + 50);
}
