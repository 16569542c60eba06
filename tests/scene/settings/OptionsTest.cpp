/*
 * Checks the options against a practice server: which entries an account sees, whether a switched
 * option is kept, and what a deleted account leaves behind. The tests log in first, since the
 * island that holds the options belongs to the logged-in player. A change is sent through
 * OptionHandler or a tap on the switch, and its answer is awaited as a counted event before the
 * island is asked again.
 */
#include "common/ServerPort.h"
#include "engine/file/Settings.h"
#include "game/core/RoleStore.h"
#include "game/guide/EquipmentManager.h"
#include "game/guide/LottoManager.h"
#include "game/guide/OfficerSystemGuideManager.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginRoad.h"
#include "game/settings/OptionHandler.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/settings/OptListScene.h"
#include "scene/settings/OptNoticeScene.h"
#include "stage/LoginStage.h"

using engine::Ref;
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

    // Without arguments this logs in with the default id and an empty password, the kind of
    // account that is asked to secure its progress. It expects the login to succeed, so a test of
    // a failing login has to call LoginRoad itself.
    void logIn(const std::string& account = client::Certify::DEFAULT_ID, const std::string& password = {})
    {
        LoginRoad::logIn({ { "Dawn Harbour", game.server.gameAddress(), "atlantic", "1" }, account, password });
        ASSERT_EQ(nextScreen(), "M");
    }
    Ref<OptListScene> open()
    {
        auto options = OptListScene::create();
        options->show(100);
        pass(1);
        return options;
    }
    Island& island() { return *Global::player->getIsland(); }
    // The count is a total, not a number of new events. A second wait therefore has to ask for 2,
    // as asking for 1 again would be met at once by the first answer.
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
    auto options = open();
    EXPECT_THAT(texts(), AllOf(Contains("Secure your progress"), Not(Contains("Change password"))));
    // The list of the first account has to go, or its texts would still be found when the second
    // account is checked.
    options->removeFromParent();
    logIn("ann", "secret");
    open();
    EXPECT_THAT(texts(), AllOf(Not(Contains("Secure your progress")), Contains("Change password"), Contains("Unlock your account")));
}

TEST_F(OptionsTest, TheServerKeepsAnOption)
{
    logIn();
    ASSERT_TRUE(island().optCheck(optionAttack));
    engine::make<OptionHandler>()->set(optionAttack, false);
    ASSERT_TRUE(hears(OptionHandler::eventAnswered, 1));
    EXPECT_FALSE(island().optCheck(optionAttack));
    // The new login fetches the options from the server, so the second check can't be met by what
    // the client merely remembered.
    logIn();
    EXPECT_FALSE(island().optCheck(optionAttack));
}

TEST_F(OptionsTest, ASwitchGoesBackWhereTheServerRefuses)
{
    logIn();
    OptNoticeScene::create()->show(100);
    pass(1);
    // Just one order is refused, so the same tap succeeds further down.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::option);
    tap({ 502, director.getDesignSize().height / 2 + 257 }); // the switch in the first row
    // The switch shows its new position before the answer arrives. The refusal then has to turn
    // the option on again.
    EXPECT_THAT(texts(), Contains("No"));
    ASSERT_TRUE(hears(OptionHandler::eventAnswered, 1));
    EXPECT_TRUE(island().optCheck(optionAttack));
    pass(1);
    tapOn("Confirm");
    pass(1);
    tap({ 502, director.getDesignSize().height / 2 + 257 });
    ASSERT_TRUE(hears(OptionHandler::eventAnswered, 2));
    EXPECT_FALSE(island().optCheck(optionAttack));
}

TEST_F(OptionsTest, ADeletedAccountLeadsToTheLogin)
{
    logIn("ann", "secret");
    const RoleStore seen("seen");
    seen.add(7);
    const std::string& name = Global::player->getName();
    // The keys are built while the role is still logged in, because they depend on it. The name is
    // a reference into the player, so it isn't used after the deletion.
    const std::string kept[] { Global::roleKey("prompt_keys"), Global::roleKey("islandTips"), Global::roleKey("build_tip"),
        LottoManager::markKey(name), EquipmentManager::markKey(name), OfficerSystemGuideManager::markKey(name) };
    for (const std::string& key : kept)
        engine::Settings::instance().setInteger(key, 1);
    open();
    tapOn("Delete account");
    pass(0.5f);
    tapOn("Confirm");
    EXPECT_EQ(nextScreen(), "R(clear_account_success)");
    EXPECT_TRUE(LastLogin::get().isGuest());
    EXPECT_FALSE(seen.has(7)); // the next player with this name hasn't seen anything yet
    // All keys were set to 1 above, so a key that was overlooked would still give 1 here.
    for (const std::string& key : kept)
        EXPECT_EQ(engine::Settings::instance().getInteger(key), 0) << key;
    LoginRoad::logIn({ { "Dawn Harbour", game.server.gameAddress(), "atlantic", "1" }, "ann", "secret" });
    EXPECT_EQ(nextScreen(), "R(account_or_password_wrong)");
}
