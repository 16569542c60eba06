#pragma once

#include "game/chat/Message.h"

// What opens when something in a line of the chats is tapped.
struct MessageLinks {
    static void showPlayer(const std::string& name);
    // Whoever has said it, or whom the player has said it to
    static void showSpeaker(const Message& message);
    // What the line shares
    static void open(const engine::Ref<Message>& message);
};
