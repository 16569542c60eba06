#pragma once

#include "engine/base/Object.h"

namespace engine {
struct HttpResponse;
}

// Asks the game centre for the address to which players write when they need help.
class EmailAddrHandle : public engine::Object {
public:
    static void getAddress(); // does nothing if the address is known

private:
    void answered(const engine::HttpResponse& response);
};
