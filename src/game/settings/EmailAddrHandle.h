#pragma once

#include "engine/base/Object.h"

namespace engine {
struct HttpResponse;
}

// Asks the game centre to whom players write when they need help.
class EmailAddrHandle : public engine::Object {
public:
    static void getAddress(); // unless that is known

private:
    void answered(const engine::HttpResponse& response);
};
