#include "scene/login/OptBindAccountScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/TypedName.h"
#include "game/core/Global.h"
#include "game/login/AccountHandler.h"
#include "game/login/LoginRoad.h"
#include "sample/role/Player.h"
#include "scene/OnTop.h"
#include "scene/PromptDialogLayer.h"

using namespace engine;

namespace {

Delegating<OptBindAccountScene> bindAccountScene("OptBindAccountScene");

bool isUnlocked() { return Global::player && Global::player->getIsUnlockAccount(); }
bool mustBind() { return Global::bindType == 2; }

} // namespace

void OptBindAccountScene::open(Object*)
{
    if (init())
        show(zOnTop());
}

bool OptBindAccountScene::init()
{
    if (!FormScreen::init("optbindAccount.ccbi"))
        return false;
    bool unlocked = isUnlocked();
    setText({ 1 }, Global::translate(unlocked ? "modifyAccount" : "bindAccount"));
    setText({ 2 }, Global::translate("mailAccount"));
    setText({ 3 }, Global::translate("passwordAccount"));
    setText({ 4 }, Global::translate("passwordconfirm"));
    setText({ 6 }, Global::translate(unlocked ? "changePasswordTTF" : "bindText"));
    setText({ 7 }, Global::translate(unlocked ? "give_up_bind" : mustBind() ? "bind_reLogin" : "cancelText"));
    setText({ 8 }, Global::translate(unlocked ? "bindAward2" : "bindAward"));
    setShown({ 9, 10 }, !mustBind());
    m_account = addBox({ 12 }, 50, false);
    m_password = addBox({ 13 }, 50, true);
    m_repeated = addBox({ 14 }, 50, true);
    return true;
}

MenuItem::Handler OptBindAccountScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &OptBindAccountScene::close } }, { "cancel", { this, &OptBindAccountScene::cancel } },
            { "bindAccount", { this, &OptBindAccountScene::bindAccount } } });
}

void OptBindAccountScene::keyBackSingleClicked()
{
    if (!mustBind())
        close();
}

void OptBindAccountScene::bindAccount()
{
    std::string account = typedName(*m_account);
    std::string password = m_password->getInputText();
    if (checkAddress(account, "wrongMail") && checkPassword(password, m_repeated->getInputText(), "wrongPasswordLength"))
        make<AccountHandler>()->bind(account, password);
}

void OptBindAccountScene::cancel()
{
    if (isUnlocked())
        PromptDialogLayer::create({}, Global::translate("give_up_bind_text"),
            { Global::translate("buyQueueOK"), { this, &OptBindAccountScene::closedOk }, nullptr },
            { Global::translate("buyQueueCancel"), {}, nullptr })
            ->show();
    else if (mustBind())
        LoginRoad::returnLoginScene();
    else
        close();
}

void OptBindAccountScene::closedOk() { make<AccountHandler>()->giveUpBinding(); }

void OptBindAccountScene::change(Object*, int code)
{
    if (code == AccountHandler::eventBound || code == AccountHandler::eventUnlocked)
        close();
}
