#pragma once

#include "common/MessageKind.h"
#include "game/core/OrderSender.h"

// One request of the chats. What is said comes back as a push, to the player himself, too:
//   make<MessageHandler>()->sendMessage(MessageKind::World, "Ahoy!");
class MessageHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventSaid = 1046; // and heard
    static constexpr int eventMailInstead = 27011; // to somebody who isn't there

    // How long the player has to wait before he can say something again
    static int secondsLeft();

    void sendMessage(MessageKind::Channel channel, const std::string& text, const std::string& target = {});
    // What was said lately. The player doesn't wait for it.
    void getLatestMessages();

    void action(client::ActionEvent& event) override;

private:
    static void takeLatest(client::IoBuffer& reply);
    void takeRefusal(int reason) const;
    void offerMail() const;

    static inline int lastSent = 0;

    MessageKind::Channel m_channel = MessageKind::World;
    std::string m_text;
    std::string m_target;
};
