/*
 * Shows a form for an address, a password and its repetition, and hands them to AccountHandler
 * once they pass the checks. init chooses the captions by two questions, whether the account is
 * unlocked and whether binding is compulsory, and cancel asks the same questions to decide what
 * its button does. The panel stays open after sending and closes when change hears that the
 * account was bound or unlocked.
 */
#include "scene/login/OptBindAccountScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/TypedName.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/core/Global.h"
#include "game/login/AccountHandler.h"
#include "game/login/LoginRoad.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

Delegating<OptBindAccountScene> bindAccountScene("OptBindAccountScene");

// Nodes of optbindAccount.ccbi
enum Part {
    // Entries without a number continue from the one before, so AddressCaption is 2 and
    // CancelCaption 7. An entry put in between would shift those after it, up to the next written
    // number, away from their nodes.
    Title = 1,
    AddressCaption,
    PasswordCaption,
    RepeatedCaption,
    BindCaption = 6,
    CancelCaption,
    Reward,
    Buttons,
    AddressBox = 12,
    PasswordBox,
    RepeatedBox
};
constexpr int closeButton = 10;

// Without a player the account counts as not unlocked.
bool isUnlocked() { return Global::player && Global::player->getIsUnlockAccount(); }
// While this holds, the close button is hidden and the back key does nothing.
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
    setText({ Title }, Global::translate(unlocked ? "modifyAccount" : "bindAccount"));
    setText({ AddressCaption }, Global::translate("mailAccount"));
    setText({ PasswordCaption }, Global::translate("passwordAccount"));
    setText({ RepeatedCaption }, Global::translate("passwordconfirm"));
    setText({ BindCaption }, Global::translate(unlocked ? "changePasswordTTF" : "bindText"));
    // Asks in the same order as cancel, unlocked first and compulsory second, so the caption fits
    // what the button will do. A change to one order needs the same change to the other.
    setText({ CancelCaption }, Global::translate(unlocked ? "give_up_bind" : mustBind() ? "bind_reLogin" : "cancelText"));
    setText({ Reward }, Global::translate(unlocked ? "bindAward2" : "bindAward"));
    // The close button is looked up inside the Buttons node, as its tag belongs to that node's
    // children.
    setShown({ Buttons, closeButton }, !mustBind());
    m_account = addBox({ AddressBox }, 50, false);
    m_password = addBox({ PasswordBox }, 50, true);
    m_repeated = addBox({ RepeatedBox }, 50, true);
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
    // The second check runs just if the first has passed, so the player gets one complaint at a
    // time and nothing is sent until both are content.
    if (checkAddress(account, "wrongMail") && checkPassword(password, m_repeated->getInputText(), "wrongPasswordLength"))
        make<AccountHandler>()->bind(account, password);
}

void OptBindAccountScene::cancel()
{
    // Giving up the binding needs a confirmation: the first button leads to closedOk, the second
    // has no handler.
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
    // Calls close directly and not through the back key, so a panel for compulsory binding goes
    // away too once the binding is done.
    if (code == AccountHandler::eventBound || code == AccountHandler::eventUnlocked)
        close();
}
