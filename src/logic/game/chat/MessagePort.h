#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "game/chat/Message.h"

// The lines of the chats, as the server pushes them. Each list has the oldest first, and each line once.
class MessagePort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::chat;

    static constexpr int eventMessage = 1045; // fired when a chat line has come, which is the event's source
    static constexpr int eventWhisper = 1214; // fired when somebody has whispered to the player
    static constexpr int eventWhispersRead = 1215;
    static constexpr int eventAlliance = 1259;
    static constexpr int eventAllianceRead = 1260;
    static constexpr int eventWorld = 1261;
    static constexpr int eventLatest = 27010; // fired when the lists of chat lines have changed as a whole, as after a login

    using Messages = std::vector<engine::Ref<Message>>;
    static const Messages& getWorldMessageArray() { return worldMessageArray; }
    static const Messages& getAllianceMessageArray() { return allianceMessageArray; }
    static const Messages& getWhisperMessageArray() { return whisperMessageArray; }

    void transmit(client::Connect& connection, client::IoBuffer& body) override;
    // Adds a line to its list. Without `notify`, eventMessage doesn't tell of it.
    static void addMessage(const engine::Ref<Message>& message, bool notify);
    // Takes the chat lines that the server sends after a login.
    static void addLatest(const Messages& messages);

    // Notes on the device what the player has read, so that it isn't new to him after the next login.
    static void noteRead(MessageKind::Channel channel);

    static void clear();
    // Drops the chats' lines when the player logs in again, but for his whispers, of which the server has only the last ones.
    static void reloginClear();
    // Drops the alliance's chat when the player has joined or left an alliance.
    static void clearAlliance();
    // Drops what players whom the player has blocked have said in the world's chat and in the alliance's.
    static void dropBlocked();
    // Changes a player's name in the lines that he has said or heard.
    static void rename(const std::string& before, const std::string& name);

private:
    static Messages* listOf(const Message& message); // null for a type of line that the game doesn't keep
    static void file(const engine::Ref<Message>& message);
    static void learnNewNames(const Messages& messages);

    static inline Messages worldMessageArray;
    static inline Messages allianceMessageArray;
    static inline Messages whisperMessageArray;
};
