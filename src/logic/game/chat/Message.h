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
    // A line that the game writes itself, with the server's time
    static engine::Ref<Message> createSystemLine(const std::string& text);

    const MessageKind& kind() const { return MessageKind::of(type); }
    bool isOwn() const; // the player has written the line
    bool isSame(const Message& other) const; // both are the same line, which has come twice

    int type = 0;
    int time = 0;
    std::string content; // the text of the line; for a shared thing its title, or the sid that leads to its name
    std::string source; // the name of the player who has written the line; empty for lines of the system
    std::string target; // the name of the player to whom the line is whispered

    int emailId = 0; // the id of the report that the line shares
    int level = 0;
    int rounds = 0; // the round of the alliances' war to which the shared report belongs
    int crossAllianceId = 0;
    std::string shipText; // the shared ship, as getStringOfShipAttr wrote it
    engine::Ref<OfficerInfo> officer; // the shared officer; null where the static data doesn't have him

private:
    void readDetails(client::IoBuffer& buffer);
    void readOfficer(client::IoBuffer& buffer);

    bool m_wasOwn = false; // the player had written the line when it came, though he may have another name by now
};
