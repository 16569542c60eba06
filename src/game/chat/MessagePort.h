#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "game/chat/Message.h"

// The lines of the chats, as the server pushes them. Each list has the oldest first, and each line once.
class MessagePort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::chat;

    static constexpr int eventMessage = 1045; // its source is the line
    static constexpr int eventWhisper = 1214; // somebody else's, as the next two
    static constexpr int eventWhispersRead = 1215;
    static constexpr int eventAlliance = 1259;
    static constexpr int eventAllianceRead = 1260;
    static constexpr int eventWorld = 1261;
    static constexpr int eventLatest = 27010; // what was said while the player was away has come

    using Messages = std::vector<engine::Ref<Message>>;
    static const Messages& getWorldMessageArray() { return worldMessageArray; }
    static const Messages& getAllianceMessageArray() { return allianceMessageArray; }
    static const Messages& getWhisperMessageArray() { return whisperMessageArray; }

    void transmit(client::Connect& connection, client::IoBuffer& body) override;
    // Without `notify` it doesn't announce itself.
    static void addMessage(const engine::Ref<Message>& message, bool notify);
    // The answer to what was said lately
    static void addLatest(const Messages& messages);

    // So that they leave no mark when they come again after a new login
    static void noteRead(MessageKind::Channel channel);

    static void clear();
    // When the same player logs in again. He keeps his whispers, of which the server has only the last ones.
    static void reloginClear();
    // He has joined or left one.
    static void clearAlliance();
    // He wants to hear no more of somebody, and that goes for what he has said, too.
    static void dropBlocked();
    // Whoever has said or heard something
    static void rename(const std::string& before, const std::string& name);

private:
    static Messages* listOf(const Message& message); // null where the game keeps none of its type
    static void file(const engine::Ref<Message>& message);
    static void learnNewNames(const Messages& messages);

    static inline Messages worldMessageArray;
    static inline Messages allianceMessageArray;
    static inline Messages whisperMessageArray;
};
