/*
 * Passes account and bulletin requests to the Java activity. A login has two halves that share one
 * weak listener: Login stores it and starts the request, and completeLogin later hands it the user
 * and token.
 */
#include "extHelper/User.h"

#include "engine/base/Log.h"
#include "engine/base/Object.h"
#include "engine/java/Java.h"
#include "extHelper/JavaClasses.h"

using engine::callJava;
using namespace javaClass;

namespace {
constexpr std::size_t shortestUser = 5;

engine::Weak<OnLoginComplate>& loginListener()
{
    // Made at the first use, and shared by Login and completeLogin.
    static engine::Weak<OnLoginComplate> listener;
    return listener;
}
} // namespace

std::string User::Login(OnLoginComplate* listener)
{
    loginListener() = listener;
    callJava(activity, "Login");
    // The same text is returned if the Java call failed, so it says nothing about the login's
    // outcome.
    return "ok";
}

void User::completeLogin(const std::string& user, const std::string& token)
{
    // The locked reference keeps the listener alive during Invork. If the listener is gone, the
    // login is dropped silently. The size counts bytes: "1234" is ignored, "12345" is passed on.
    if (engine::Ref<OnLoginComplate> listener = loginListener().lock(); listener && user.size() >= shortestUser)
        listener->Invork(user.c_str(), token.c_str());
}

void User::Logout() { callJava(activity, "Logout"); }

void User::exit() { callJava(activity, "exit"); }

void User::enterSDKUserCenter() { callJava(activity, "enterSDKUserCenter"); }

void User::guideFinished() { callJava(activity, "guideFinished"); }

void User::registComplate(const char* text) { callJava(activity, "onLogin", text); }

void User::loginSuccess() { callJava(activity, "loginSuccess"); }

// A failed call counts as "no".
bool User::isAppsflyerPlayer() { return callJava<bool>(activity, "isAppsflyerPlayer").value_or(false); }

void User::loadSystemBulletinWebViewWithFrameInJava(const std::string& url, float x, float y, float width, float height)
{
    callJava(activity, "loadSystemBulletinWebViewWithFrame", url, x, y, width, height);
}

void User::showSystemBulletinWebViewWithFrameInJava() { callJava(activity, "showSystemBulletinWebViewWithFrame"); }

void User::removeSystemBulletinWebViewInJava() { callJava(activity, "removeSystemBulletinWebView"); }

void GameInitComplate()
{
    engine::logInfo(" Game Init complate!");
    callJava(activity, "OnInitComplate");
}
