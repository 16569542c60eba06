#pragma once

#include "game/chat/Message.h"

#include "engine/scene/Node.h"

class MultipTextbox;

// Shows a line of the chats: the sign of its channel, who says it, and the text or a link to what is shared.
class MessageNodeCreater {
public:
    // Around each name in a system line
    static constexpr const char* nameMark = "[@#$]";

    // For the chats' lists, as wide as they are. The text is one picture, since there can be many lines.
    static engine::Ref<engine::Node> createMessageNode(const engine::Ref<Message>& message);
    // On one line, cut off at the width, without links
    static engine::Ref<engine::Node> createSingleMessageNode(const Message& message, int width, int fontSize);
    // Puts in a text whose names can be tapped.
    static void createSystemMessageNode(MultipTextbox& textbox, const std::string& text);
};
