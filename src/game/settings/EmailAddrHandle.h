#pragma once

#include "engine/base/Object.h"

namespace engine {
struct HttpResponse;
}

// Asks the game centre for the address to which players write when they need help.
class EmailAddrHandle : public engine::Object {
public:
    static void getAddress(); // asks for the support's e-mail address, unless it is known

private:
    void answered(const engine::HttpResponse& response);
};
