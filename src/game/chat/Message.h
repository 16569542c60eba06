#pragma once

#include "common/MessageKind.h"

#include "sample/officer/OfficerInfo.h"

#include <string>

namespace client {
class IoBuffer;
}

// One line of the chats.
class Message : public engine::Object {
public:
    static engine::Ref<Message> bytesReadMessage(client::IoBuffer& buffer);
    // One that the game writes itself, at the server's time
    static engine::Ref<Message> createSystemLine(const std::string& text);

    const MessageKind& kind() const { return MessageKind::of(type); }
    bool isOwn() const; // the player has written it
    bool isSame(const Message& other) const; // which has come before

    int type = 0;
    int time = 0;
    std::string content; // what is read; of a shared thing its title, or its sid where that tells its name
    std::string source; // who has written it; nobody where the system has
    std::string target; // of whispers

    // Of what is shared
    int emailId = 0;
    int level = 0;
    int rounds = 0; // of the alliances' war
    int crossAllianceId = 0;
    std::string shipText; // as ShowTips::getStringOfShipAttr wrote it
    engine::Ref<OfficerInfo> officer; // null where the data has none such

private:
    void readDetails(client::IoBuffer& buffer);
    void readOfficer(client::IoBuffer& buffer);

    bool m_wasOwn = false; // when it came: he may have another name by now
};
