#pragma once

#include "engine/base/Object.h"

#include <string>

namespace client {
class IoBuffer;
}

// One role of an account, as the login's answer lists it.
class TempPlayer : public engine::Object {
public:
    // Null for an empty slot.
    static engine::Ref<TempPlayer> bytesread(client::IoBuffer* buffer);
    // The picture of the template with that sid; empty where there is none.
    static std::string pictureOf(int sid);

    std::string name;
    std::string headIcon; // the picture of the role's template
    int level = 0;
    int playerId = 0;
    int headSid = 0;
    int frameSid = 0;
};
