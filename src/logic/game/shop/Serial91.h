#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Object.h"
#include "game/core/Busy.h"

#include <optional>
#include <string>

namespace engine {
struct HttpResponse;
}

// Asks the game centre for the number of a payment:
// make<Serial91>()->getSerialNum({ this, &Cashier::payOrder }, { this, &Cashier::tellFailure });
class Serial91 : public engine::Object {
public:
    static void setUrl(std::string address) { url = std::move(address); }

    void getSerialNum(engine::Callback<int> done, engine::Callback<> failed = {});

private:
    void httpRequestCompleted(const engine::HttpResponse& response);

    static inline std::string url;

    engine::Callback<int> m_done;
    engine::Callback<> m_failed;
    std::optional<Busy> m_waiting;
};
