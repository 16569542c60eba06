#include "scene/login/ChangePasswordScene.h"

#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/AccountHandler.h"
#include "game/login/LastLogin.h"

using namespace engine;

namespace {
enum Part { Account = 2, Server, CurrentBox = 5, WantedBox = 7, RepeatedBox = 10 }; // nodes of changePassword.ccbi
}

bool ChangePasswordScene::init()
{
    if (!FormScreen::init("changePassword.ccbi"))
        return false;
    LoginTarget last = LastLogin::get();
    setText({ Account }, Global::translate("account_name", last.account));
    setText({ Server }, Global::translate("server_name", last.server.name));
    m_current = addBox({ CurrentBox }, 50, true);
    m_wanted = addBox({ WantedBox }, 50, true);
    m_repeated = addBox({ RepeatedBox }, 50, true);
    return true;
}

MenuItem::Handler ChangePasswordScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "close", { this, &ChangePasswordScene::close } }, { "changePassword", { this, &ChangePasswordScene::changePassword } } });
}

void ChangePasswordScene::changePassword()
{
    std::string current = m_current->getInputText();
    std::string wanted = m_wanted->getInputText();
    if (wanted == current && !wanted.empty())
        return showDialog("cpAsSameAs");
    if (checkPassword(wanted, m_repeated->getInputText(), "cpWrongNewPasswordLength"))
        make<AccountHandler>()->changePassword(current, wanted);
}

void ChangePasswordScene::change(Object*, int code)
{
    if (code != AccountHandler::eventPasswordChanged)
        return;
    showDialog("changePasswordSuccess");
    close();
}
