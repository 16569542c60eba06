#include "stage/PlayerStage.h"

#include "game/activity/EfficientPromotionsHandler.h"
#include "game/login/LoginRoad.h"
#include "game/login/LoginTarget.h"
#include "game/shop/ServerCashier.h"

PlayerStage::PlayerStage()
    : LoginStage({ "MainScene", "CreateRoleScene", "BindRoleBorder", "RealLoginScene" })
{
    ServerCashier::configer(); // without this, the game couldn't offer gems to a player who has too few
    game.server.addAccount("anna", "anna", { "Anna" });
    logIn("anna");
}

void PlayerStage::logIn(const std::string& account)
{
    LoginTarget target;
    target.server.address = game.server.gameAddress();
    target.account = target.password = account;
    LoginRoad::logIn(target);
    nextScreen();
}

void PlayerStage::logIn(const std::string& account, practice::PlayerState (*begin)(int now))
{
    game.server.addAccount(account, account, { account }, begin);
    logIn(account);
}

void PlayerStage::askWhatIsOn()
{
    auto& listed = EfficientPromotionsHandler::m_promotionArray;
    listed.clear(); // the login has already listed some
    engine::make<EfficientPromotionsHandler>()->getEfficientPromotionsFromServer();
    hearNews(); // which come after the answer
    ASSERT_FALSE(listed.empty());
}
