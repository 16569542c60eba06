/*
 * Signs in a practice user and shares texts without a network. open empties the set of configured
 * platforms and setPlatformConfig fills it, so open has to come first; getUserInfo refuses a
 * platform that isn't in the set. Results go back through answerLater, so no caller gets its
 * answer before its own call has returned.
 */
#include "game/core/ShareKit.h"

#include "engine/base/MainThread.h"
#include "engine/host/Device.h"
#include "extHelper/exthelper.h"
#include "game/core/AskOwner.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

#include <set>

using engine::Dictionary;
using engine::make;
using engine::Ref;

namespace {

constexpr int anyPlatform = 0;
std::set<int> configuredPlatforms;

void answerLater(ShareKit::Answer answer, int state, int platform, Ref<Dictionary> info, const char* error = nullptr)
{
    Ref<Dictionary> errors = error ? make<Dictionary>() : Ref<Dictionary>();
    if (errors)
        errors->set("error", error);
    // The lambda's copies hold references, so both dictionaries live until the answer has run with
    // their plain pointers.
    engine::runOnMainThread([=] { answer(state, platform, info, errors); });
}

} // namespace

void ShareKit::open(const std::string&, bool) { configuredPlatforms.clear(); }

// Only the platform's number is kept, not its keys.
void ShareKit::setPlatformConfig(int platform, const Dictionary&) { configuredPlatforms.insert(platform); }

void ShareKit::getUserInfo(int platform, Answer answer)
{
    std::string id = exthelper::getImei(); // different on each device, so that no two devices share an account
    if (id.empty() || !configuredPlatforms.contains(platform))
        return answerLater(answer, Failure, platform, nullptr, "there is no such user");
    auto user = make<Dictionary>();
    user->set("id", id);
    user->set("name", "Practice sailor");
    askOwner("Sign in as this device's practice user?", [=] { answerLater(answer, Success, platform, user); });
}

void ShareKit::cancelAuthorize(int) { } // does nothing, as each login asks the player again anyway

void ShareKit::showShareMenu(const Dictionary& content, Answer answer) { doFBShare(anyPlatform, content, answer); }

void ShareKit::doFBShare(int platform, const Dictionary& content, Answer answer)
{
    const std::string text = content.text("content");
    if (text.empty())
        return answerLater(answer, Failure, platform, nullptr, "there is nothing to share");
    // The answer is Success whether the mail program took the text or it was copied, so it doesn't
    // prove that the player has sent anything.
    if (exthelper::SendEmail("", "", "", text, "") != 1)
        copyForPlayer(text);
    answerLater(answer, Success, platform, nullptr);
}

void ShareKit::copyForPlayer(const std::string& text)
{
    engine::host::Device::copy(text);
    showDialog("invitationCopied");
}
