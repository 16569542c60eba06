#pragma once

#include "game/chat/Message.h"

#include "engine/scene/Node.h"

class MultipTextbox;

// Shows a line of the chats: the sign of its channel, who says it, and the text or a link to what is shared.
class MessageNodeCreater {
public:
    // Stands before and after each player's name in a system line.
    static constexpr const char* nameMark = "[@#$]";

    // A line for the chats' lists, as wide as they are. The text becomes a single picture, since there can be many
    // lines.
    static engine::Ref<engine::Node> createMessageNode(const engine::Ref<Message>& message);
    // The line without links, in one row that is cut off at the width
    static engine::Ref<engine::Node> createSingleMessageNode(const Message& message, int width, int fontSize);
    // Adds the text of a system line, in which each player's name can be tapped.
    static void createSystemMessageNode(MultipTextbox& textbox, const std::string& text);
};
