/*
 * Signs players in through Facebook and shares texts there, both by way of ShareKit. A sign-in
 * goes from signIn() to getUserResultHandler(), which stores it in the settings and then fires one
 * of two events, depending on the type that signIn() has kept. A share goes from shareText() to
 * shareResultHandler(), which reports a success to the server; action() takes the server's answer.
 */
#include "game/login/Shared.h"

#include "client/ActionEvent.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/base/Log.h"
#include "engine/file/Settings.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/ShareKit.h"
#include "game/core/Tell.h"

using engine::Dictionary;
using engine::Settings;
using engine::textOf;

namespace {

constexpr int actionShared = 6000;

void logFailure(const char* what, const Dictionary* error)
{
    engine::logWarning("%s failed", what);
    if (error)
        for (const auto& [key, value] : error->entries)
            engine::logWarning("%s: %s", key.c_str(), textOf(value).c_str());
}

} // namespace

Shared* Shared::instance()
{
    // Never deleted, so the callbacks given to ShareKit may come at any later time and still find
    // the object.
    static auto* shared = new Shared;
    return shared;
}

void Shared::signIn(AuthType type)
{
    m_authType = type;
    ShareKit::getUserInfo(Facebook,
        [this](int state, int platform, Dictionary* user, Dictionary* error) { getUserResultHandler(state, platform, user, error); });
}

// The user's id and name aren't logged: the name of his account is made of nothing else.
void Shared::getUserResultHandler(int state, int platform, const Dictionary* user, const Dictionary* error)
{
    // Users of TencentWeibo are known by name, others by id. Without a user the id stays empty,
    // which counts as a failure below.
    std::string id = user ? user->text(platform == TencentWeibo ? "name" : "id") : std::string();
    // A player who cancels hasn't met an error, so nothing is logged or fired.
    if (state == ShareKit::Cancelled)
        return;
    if (state != ShareKit::Success || id.empty())
        return logFailure("the sign-in", error);
    Settings& settings = Settings::instance();
    if (platform == Facebook)
        settings.setText(userNameKey, user->text("name"));
    std::string login = std::string(AUTH_TYPE) + AUTH_TYPE_FACEBOOK + client::md5(id);
    // For the id 42 this stores "42login_auth_type@facebook@" and the digest. lastUser() splits
    // that into "42" and an account that begins with "@facebook@", which isSocial() recognises.
    settings.setText(AUTH_LOGIN_ID, id + login);
    settings.flush();
    if (m_authType == Bind)
        return fire(eventToBind);
    // These strings live only until this method returns, so a listener must copy what it needs for
    // longer.
    engine::String account(login);
    engine::String password(Global::OS_UDID);
    Global::globalListenerList->changeOO(nullptr, eventSignedIn, &account, &password);
}

Shared::User Shared::lastUser()
{
    std::string text = Settings::instance().getText(AUTH_LOGIN_ID);
    // Searches from the end, so that an id which happens to contain the mark is still split at the
    // right place.
    std::size_t mark = text.rfind(AUTH_TYPE);
    return mark == std::string::npos ? User() : User { text.substr(0, mark), text.substr(mark + std::string_view(AUTH_TYPE).size()) };
}

void Shared::clearAllAuth()
{
    Settings::instance().setText(AUTH_LOGIN_ID, {});
    Settings::instance().flush();
    ShareKit::cancelAuthorize(Facebook);
}

void Shared::shareText(const std::string& text)
{
    Dictionary content;
    content.set("content", text);
    ShareKit::doFBShare(
        Facebook, content, [](int state, int, Dictionary*, Dictionary* error) { instance()->shareResultHandler(state, error); });
}

void Shared::shareResultHandler(int state, Dictionary* error)
{
    // A cancelled share matches neither branch: no toast appears and no event is fired.
    if (state == ShareKit::Success) {
        queueToast("sharedSuccess");
        order(ServerPort::achievement, command(AchievementRequest::ReportShare), actionShared);
        fire(eventShared);
    } else if (state == ShareKit::Failure) {
        logFailure("sharing", error);
        queueToast("sharedFail");
        fire(eventNotShared);
    }
}

void Shared::action(client::ActionEvent& event)
{
    if (!event.reply())
        tellFailure(event);
    // If no answer has come, the game gives up this connection as soon as action() ends. Orders that follow need the next one.
    if (Global::connect)
        Global::globalListenerList->changeOnMainThread(nullptr, eventReported);
}
