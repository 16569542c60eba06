#pragma once

#include "engine/base/Callback.h"

#include <string>

namespace engine {
struct HttpResponse;
}

namespace client {

// Finds the id by which the login recognises the device: the device's own id, or else the one that was used last, or
// else a new one from the game centre.
class OSUidKit : public engine::Object {
public:
    using Answer = engine::Callback<const std::string&>;

    static OSUidKit& instance();

    // The game centre's URL, and the HTTP form that asks it for a new id.
    void setKeyUrl(const std::string& url) { m_url = url; }
    void setPostData(const std::string& form) { m_form = form; }

    // Calls answer with the id, at once or when the game centre has replied; with an empty text if there is no id. The
    // answer's target is kept alive meanwhile. Another call replaces a pending one.
    void getOSuid(Answer answer);
    // The reason why the device couldn't save a new id, so that it will get another one at the next start. Empty if the
    // id was saved.
    const std::string& getKeepingFailure() const { return m_keepingFailure; }

private:
    void httpRequestCompleted(const engine::HttpResponse& response);

    std::string m_url;
    std::string m_form;
    Answer m_answer;
    engine::Ref<engine::Object> m_waiting;
    std::string m_keepingFailure;
};

// The id that the device itself provides; empty if it has none.
std::string getOSuidInSystemCache();

// Saves and reads texts that stay on the device when the game is removed. A missing text is read as empty.
void saveKeyChainInfo(const std::string& key, const std::string& value);
std::string getKeyChainInfo(const std::string& key);

} // namespace client
