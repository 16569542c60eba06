/*
 * Wraps the device's Java methods and turns the outcome of a call into a status or a text.
 * Commands go through tell, which yields 1 or -2. Queries either append their answer to the
 * caller's text through append or appendOrNull, or return it through ask, where a failed call
 * becomes an empty text. OpenURL also checks the address first. A few calls go to the activity
 * instead of the device class and return no status.
 */
#include "extHelper/exthelper.h"

#include "engine/base/Log.h"
#include "engine/java/Java.h"
#include "extHelper/JavaClasses.h"
#include "extHelper/User.h"

using engine::callJava;
using namespace javaClass;

namespace {

constexpr int done = 1;
constexpr int missing = -2;
// Differs from missing, so that a caller can tell an address that was turned down from a Java call
// that failed.
constexpr int refused = -1;

template <class... Arguments> int tell(const char* method, const Arguments&... arguments)
{
    return callJava(device, method, arguments...) ? done : missing;
}

std::string ask(const char* method) { return callJava<std::string>(device, method).value_or(""); }

// An empty answer still counts as done; only a failed call gives -2, and then the text stays as it
// was.
int append(const std::optional<std::string>& answer, std::string& out)
{
    out += answer.value_or("");
    return answer ? done : missing;
}

// Here an empty answer counts as missing, as ask has already made a failed call empty. With "net="
// in out, "wifi" gives "net=wifi" and 1, while an empty answer gives "net=null" and -2.
int appendOrNull(const std::string& answer, std::string& out)
{
    out += answer.empty() ? "null" : answer;
    return answer.empty() ? missing : done;
}

} // namespace

int exthelper::write_keychain(const std::string& key, const std::string& value)
{
    // Only the arrival of an answer counts. The number itself is ignored, so an answer of 0 gives
    // 1, too.
    return callJava<int>(device, "Write", key, value) ? done : missing;
}

// The status is the only way to tell a stored empty text from a failed call, as both leave out
// unchanged.
int exthelper::read_keychain(const std::string& key, std::string& out) { return append(callJava<std::string>(device, "Read", key), out); }

int exthelper::getMobileNetState(std::string& out) { return appendOrNull(ask("getMobileNetState"), out); }

int exthelper::read_decive_num(std::string& out) { return appendOrNull(getImei(), out); }

std::string exthelper::getImei() { return ask("ReadDeciveID"); }

int exthelper::read_decive_type(std::string& out) { return append(callJava<std::string>(device, "DeciveMODEL"), out); }

int exthelper::read_sys_info(std::string& out) { return append(callJava<std::string>(device, "SysInfo"), out); }

int exthelper::read_local_language(std::string& out) { return append(callJava<std::string>(device, "LocalLanguage"), out); }

std::string exthelper::getVersionName() { return ask("getVersionName"); }

std::string exthelper::getAppName() { return ask("getAppName"); }

std::string exthelper::getPackageName() { return ask("getPackageName"); }

// The Java method takes two texts; the first is left empty.
int exthelper::send_telephone_message(const std::string& text) { return tell("SendTelephoneMessage", "", text); }

int exthelper::SendEmail(const std::string& a, const std::string& b, const std::string& c, const std::string& d, const std::string& e)
{
    return tell("SendEmail", a, b, c, d, e);
}

bool exthelper::isPublicAddress(const std::string& url)
{
    for (std::string_view scheme : { "http://", "https://", "market://" })
        if (url.starts_with(scheme))
            return true;
    engine::logWarning("no address of the web or of a store: %s", url.c_str());
    return false;
}

int exthelper::OpenURL(const std::string& url) { return isPublicAddress(url) ? tell("OpenURL", url) : refused; }

// The Java method takes the time before the id, the reverse of the order here. Both are ints, so
// the compiler wouldn't notice if they were swapped.
int exthelper::push_message(int id, int time, const std::string& text) { return tell("notice", "", text, time, id); }

int exthelper::cancelPushMessage(int id) { return tell("cancelNotice", id); }

int exthelper::cancelAllNotice() { return tell("cancelAllNotice"); }

void exthelper::addAndroidToast(const std::string& text) { callJava(activity, "addToast", text); }

int exthelper::setPlayerID(int id) { return tell("setPlayerID", id); }

int exthelper::setEditorPos(int a, int b, int c, int d) { return tell("SetEditorPos", a, b, c, d); }

void exthelper::createFileFolder(const std::string& path) { tell("createFileFolder", path); }

int exthelper::saveCertifyInfo(const std::string& a, const std::string& b, int n) { return tell("saveCertifyInfo", a, b, n); }

int exthelper::setQikuServer(const std::string& text) { return tell("setQikuServer", text); }

int exthelper::setQikuChannel(const std::string& text) { return tell("setQikuChannel", text); }

int exthelper::setQikuRegion(const std::string& text) { return tell("setQikuRegion", text); }

int exthelper::QikuRegister(const std::string& text) { return tell("QikuRegister", text); }

int exthelper::QikuLogin(const std::string& roleName) { return tell("QikuLogin", roleName); }

int exthelper::QikuCharge(int amount) { return tell("QikuCharge", amount); }

void exthelper::anySwitchAccount() { callJava(activity, "exitOfLoginError"); }

void exthelper::anySDKupdate() { callJava(activity, "exitOfUpdate"); }

void exthelper::anyYYHClose() { callJava(activity, "exitOfYYH"); }

// This login brings no token, so the listener gets the text "0". Names shorter than five bytes are
// dropped by completeLogin.
void exthelper::anyLoginComplete(const std::string& user) { User::completeLogin(user, "0"); }
