#pragma once

#include "engine/base/Object.h"

namespace engine {
struct HttpResponse;
}

// Asks the game centre for the address to which players write when they need help, unless the game knows it already.
class EmailAddrHandle : public engine::Object {
public:
    static void getAddress();

private:
    void answered(const engine::HttpResponse& response);
};
