#pragma once

#include "common/MessageKind.h"
#include "game/core/OrderSender.h"

// Sends one request of the chats. What the player says comes back to him as a push:
//   make<MessageHandler>()->sendMessage(MessageKind::World, "Ahoy!");
class MessageHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventSaid = 1046; // fired when the server has taken the player's line
    static constexpr int eventMailInstead = 27011; // fired when the player writes a mail to somebody who can't hear his whisper

    static int secondsLeft(); // seconds until the player can say something in the chats again

    void sendMessage(MessageKind::Channel channel, const std::string& text, const std::string& target = {});
    // Asks for the chats' latest lines. The game does so by itself, so the player isn't told of a failure.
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
