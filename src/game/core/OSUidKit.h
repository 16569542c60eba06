#pragma once

#include "engine/base/Callback.h"

#include <string>

namespace engine {
struct HttpResponse;
}

namespace client {

// The id by which a login knows the device: the device's own, else the one that was used last, else a new one
// from the game centre.
class OSUidKit : public engine::Object {
public:
    using Answer = engine::Callback<const std::string&>;

    static OSUidKit& instance();

    // The game centre's address, and the form that asks it for an id.
    void setKeyUrl(const std::string& url) { m_url = url; }
    void setPostData(const std::string& form) { m_form = form; }

    // Answers at once or when the game centre has; with an empty text where there is no id. Who waits is held.
    // A later question takes the place of one that waits.
    void getOSuid(Answer answer);
    // Why the device can't keep the new id, so that the next start gets another one; empty where it can.
    const std::string& getKeepingFailure() const { return m_keepingFailure; }

private:
    void httpRequestCompleted(const engine::HttpResponse& response);

    std::string m_url;
    std::string m_form;
    Answer m_answer;
    engine::Ref<engine::Object> m_waiting;
    std::string m_keepingFailure;
};

// What the device itself knows; empty where it has no id of its own.
std::string getOSuidInSystemCache();

// Texts that outlive the game's removal from the device. An absent one is empty.
void saveKeyChainInfo(const std::string& key, const std::string& value);
std::string getKeyChainInfo(const std::string& key);

} // namespace client
