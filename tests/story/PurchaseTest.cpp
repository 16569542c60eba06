#include "engine/host/JavaStart.h"
#include "game/shop/ServerCashier.h"
#include "sample/role/Player.h"
#include "stage/PlayerStage.h"

using engine::Ref;

namespace {

// From the tap on a price through the device's store and the server to the player's gems.
class PurchaseTest : public PlayerStage {
protected:
    static void SetUpTestSuite()
    {
        storeFolder = new TemporaryFolder;
        ASSERT_TRUE(engine::host::startJava("marivo.jar"));
        ServerCashier::configer();
    }
    static void TearDownTestSuite() { delete std::exchange(storeFolder, nullptr); }

    PurchaseTest() { Global::globalListenerList->addListener(Cashier::instance()); }
    ~PurchaseTest() override { Global::globalListenerList->removeListener(Cashier::instance()); }

    void changeO(engine::Object*, int code, engine::Object*) override
    {
        constexpr int eventPaid = 1059;
        hasPaid |= code == eventPaid;
    }
    static std::int64_t gems() { return Global::player->getGemNum(); }

    bool hasPaid = false;
    static inline TemporaryFolder* storeFolder = nullptr;
};

} // namespace

TEST_F(PurchaseTest, WhatTheStoreSellsArrives)
{
    std::int64_t before = gems();
    Cashier::instance()->pay(GemProducts::gemPack(1));
    ASSERT_TRUE(runUntil([&] { return gems() == before + 160; }));
    logInAnew();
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
    logInAnew();
    EXPECT_TRUE(runUntil([&] { return gems() == before + 50; }));
    logInAnew();
    pass(1);
    EXPECT_EQ(gems(), before + 50);
}
