#include "game/core/OSUidKit.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "engine/file/Settings.h"
#include "engine/net/HttpClient.h"
#include "extHelper/exthelper.h"
#include "game/core/Global.h"

namespace client {

namespace {

// Whether the text is a real id. Earlier versions saved some texts in place of a missing id; devices that log in with
// such a text would share one guest account.
bool isId(const std::string& text)
{
    return text.size() >= 2 && !text.starts_with("null") && text != "unknow suid" && text != "can't read the key chain.";
}

std::string idOrNothing(const std::string& text) { return isId(text) ? text : std::string(); }

void remember(const std::string& id)
{
    engine::Settings::instance().setText(Global::OS_UDID_VALUE, id);
    engine::Settings::instance().flush();
}

} // namespace

OSUidKit& OSUidKit::instance()
{
    static auto* kit = new OSUidKit;
    return *kit;
}

void OSUidKit::getOSuid(Answer answer)
{
    std::string id = getOSuidInSystemCache();
    if (id.empty())
        id = idOrNothing(engine::Settings::instance().getText(Global::OS_UDID_VALUE));
    if (!id.empty()) {
        engine::logInfo("udid~ 获取到的udid符合规定,执行登陆");
        remember(id);
        return answer(id);
    }
    engine::logInfo("udid~ 获取到的udid不符合规定,通过http重新生成udid");
    m_waiting = answer.target();
    m_answer = std::move(answer);
    http::NBPost(m_url, m_form, { this, &OSUidKit::httpRequestCompleted });
}

void OSUidKit::httpRequestCompleted(const engine::HttpResponse& response)
{
    if (!m_answer) // an earlier reply has been handed on already, and another one mustn't replace the device's id
        return;
    std::string id = response.succeeded ? idOrNothing(IoBuffer(response.body).readUtf()) : std::string();
    if (!id.empty())
        remember(id);
    m_keepingFailure = engine::Settings::instance().getFlushFailure();
    engine::Ref<engine::Object> waiting = std::exchange(m_waiting, nullptr);
    std::exchange(m_answer, nullptr)(id);
}

std::string getOSuidInSystemCache()
{
    std::string id = idOrNothing(exthelper::getImei());
    return id.empty() ? idOrNothing(getKeyChainInfo("suid")) : id;
}

void saveKeyChainInfo(const std::string& key, const std::string& value) { exthelper::write_keychain(key, value); }

std::string getKeyChainInfo(const std::string& key)
{
    std::string value;
    exthelper::read_keychain(key, value);
    return value;
}

} // namespace client
