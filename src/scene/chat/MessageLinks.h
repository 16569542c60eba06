#pragma once

#include "game/chat/Message.h"

// Opens what stands behind a tapped part of a line in the chats.
struct MessageLinks {
    static void showPlayer(const std::string& name);
    // Shows the card of the player who has said the line, or to whom the line is whispered.
    static void showSpeaker(const Message& message);
    // Opens what a chat line shares, such as a report or an officer.
    static void open(const engine::Ref<Message>& message);
};
