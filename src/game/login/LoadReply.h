#pragma once

namespace client {
class IoBuffer;
}

// What the server answers to a login: the whole player, and what only this answer carries.
class LoadReply {
public:
    // The player becomes the live one. False where the answer is damaged; the one before then stays.
    static bool read(client::IoBuffer& reply);
};
