#include "engine/file/Settings.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginRoad.h"
#include "game/settings/OptionHandler.h"
#include "kit/TransMaker.h"
#include "sample/role/Player.h"
#include "scene/settings/OptListScene.h"
#include "scene/settings/OptNoticeScene.h"
#include "stage/LoginStage.h"

using engine::Settings;
using testing::AllOf;
using testing::Contains;
using testing::Not;

namespace {

class OptionsTest : public LoginStage {
protected:
    OptionsTest()
        : LoginStage({ "MainScene", "RealLoginScene" })
    {
        game.server.addAccount("ann", "secret");
    }

    void logIn(const std::string& account = client::Certify::DEFAULT_ID, const std::string& password = {})
    {
        LoginRoad::logIn({ { "Dawn Harbour", game.server.gameAddress(), "atlantic", "1" }, account, password });
        ASSERT_EQ(nextScreen(), "M");
    }
    void open()
    {
        OptListScene::create()->show(100);
        pass(1);
    }
    Island& island() { return *Global::player->getIsland(); }
    bool hears(int code, int count)
    {
        return runUntil([&] { return countEvents(code) >= count; });
    }
};

constexpr int optionAttack = 1;


} // namespace

TEST_F(OptionsTest, EachAccountIsOfferedWhatFitsIt)
{
    logIn();
    open();
    EXPECT_THAT(texts(), AllOf(Contains("Secure your progress"), Not(Contains("Change password")), Not(Contains("Your commanders"))));
    logIn("ann", "secret");
    open();
    EXPECT_THAT(texts(), AllOf(Not(Contains("Secure your progress")), Contains("Change password")));
}

TEST_F(OptionsTest, TheServerKeepsAnOption)
{
    logIn();
    ASSERT_TRUE(island().optCheck(optionAttack));
    engine::make<OptionHandler>()->set(optionAttack, false);
    ASSERT_TRUE(hears(OptionHandler::eventAnswered, 1));
    EXPECT_FALSE(island().optCheck(optionAttack));
    logIn();
    EXPECT_FALSE(island().optCheck(optionAttack));
}

TEST_F(OptionsTest, ADeletedAccountLeadsToTheLogin)
{
    logIn("ann", "secret");
    open();
    tapOn("Delete account");
    pass(0.5f);
    tapOn("Confirm");
    EXPECT_EQ(nextScreen(), "R(clear_account_success)");
    EXPECT_TRUE(LastLogin::get().isGuest());
    LoginRoad::logIn({ { "Dawn Harbour", game.server.gameAddress(), "atlantic", "1" }, "ann", "secret" });
    EXPECT_EQ(nextScreen(), "R(account_or_password_wrong)");
}
