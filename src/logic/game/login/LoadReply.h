#pragma once

namespace client {
class IoBuffer;
}

// What the server answers to a login: the whole player, and what only this answer carries.
class LoadReply {
public:
    // Makes the player of the answer the live one. Returns false if the answer is damaged: then the former player
    // stays.
    static bool read(client::IoBuffer& reply);
};
