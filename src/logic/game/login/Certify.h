#pragma once

#include "client/ActionListener.h"
#include "client/ChangeListener.h"
#include "client/DataSender.h"
#include "client/URL.h"

#include <string>

namespace client {

class IoBuffer;

// Proves to the game server, before a login, that the player knows the account's password. Each attempt is an object of
// its own; if it is dropped before its end, the listener hears nothing.
//
// The listener hears one of
//   changeOO(certify, 303, Integer: the role's player id or 0, Array: see readResult)
//   changeO(certify, 300, ServerException)
class Certify : public engine::Object {
public:
    static constexpr const char* DEFAULT_ID = "@uid@"; // marks the account of a guest, whose password is the device's id
    static constexpr int eventFailed = 300;
    static constexpr int eventSucceeded = 303;

    Certify(DataSender* sender, std::string account, std::string password, ChangeListener* listener, const std::string& url);
    ~Certify() override;

    void run();
    void clear();
    std::string getAddress() const;

private:
    struct Reply;

    void action(ActionEvent& event);
    void sendCredential(int seed);
    void readResult(IoBuffer& reply);
    void fail(engine::Object* exception);
    void ask(int serverPort, IoBuffer* payload, int action);

    engine::Weak<DataSender> m_sender;
    std::string m_account;
    std::string m_password;
    engine::Weak<ChangeListener> m_listener;
    URL m_url;
    engine::Ref<Reply> m_reply;
};

} // namespace client
