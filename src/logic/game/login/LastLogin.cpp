#include "game/login/LastLogin.h"

#include "engine/file/Settings.h"
#include "game/login/LoginHandle.h"
#include "game/login/ProtectedSettings.h"
#include "game/login/ServerLoginRecord.h"

using engine::Settings;

LoginTarget LastLogin::get()
{
    const Settings& settings = Settings::instance();
    LoginTarget target;
    target.server.name = settings.getText(LoginHandle::LAST_SERVER_KEY);
    target.server.address = settings.getText(LoginHandle::LAST_SERVER_ADDRESS);
    target.server.area = settings.getText(LoginHandle::LAST_SERVER_LOCAL, ServerEntry::unknownArea);
    target.server.serverId = settings.getText(LoginHandle::LAST_SERVER_ID, ServerEntry::unknownId);
    std::string account = settings.getText(LoginHandle::LAST_ID);
    if (!account.empty() && account.find(client::Certify::DEFAULT_ID) == account.npos) {
        target.account = account;
        target.password = ProtectedSettings::getText(LoginHandle::LAST_PASSWORD);
    }
    return target;
}

void LastLogin::set(const LoginTarget& target)
{
    Settings& settings = Settings::instance();
    settings.setText(LoginHandle::LAST_SERVER_KEY, target.server.name);
    settings.setText(LoginHandle::LAST_SERVER_ADDRESS, target.server.address);
    settings.setText(LoginHandle::LAST_SERVER_ID, target.server.serverId);
    settings.setText(LoginHandle::LAST_SERVER_LOCAL, target.server.area);
    setAccount(target.account, target.password);
    ServerLoginRecord::instance().putUserData(target.account, target.server);
}

void LastLogin::setAccount(const std::string& account, const std::string& password)
{
    Settings::instance().setText(LoginHandle::LAST_ID, account);
    ProtectedSettings::setText(LoginHandle::LAST_PASSWORD, password);
    Settings::instance().flush();
}
