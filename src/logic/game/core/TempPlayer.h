#pragma once

#include "engine/base/Object.h"

#include <string>

namespace client {
class IoBuffer;
}

// A role of the account, as the login's reply lists it.
class TempPlayer : public engine::Object {
public:
    // Returns null if the account has no role in this slot.
    static engine::Ref<TempPlayer> bytesread(client::IoBuffer* buffer);
    // The picture file of a role template; empty if there is no template with that sid.
    static std::string pictureOf(int sid);

    std::string name;
    std::string headIcon; // picture file of the role's template
    int level = 0;
    int playerId = 0;
    int headSid = 0;
    int frameSid = 0;
};
