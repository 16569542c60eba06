#pragma once

#include "engine/base/Callback.h"
#include "game/core/Busy.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
struct HttpResponse;
}

// The game centre groups its game servers by areas.
struct ServerArea {
    std::string flag; // a picture of the sheet "area_flag.plist"
    std::string name;
    std::string code;
};

// Asks the game centre for the areas of its game servers.
class AreaListGetter : public engine::Object {
public:
    explicit AreaListGetter(engine::Callback<> answered)
        : m_answered(std::move(answered))
    {
    }

    void ask(); // asks for the areas of game servers, but not while an answer is on its way
    bool isAsking() const { return m_asks.has_value(); }
    const std::vector<ServerArea>& getAreas() const { return m_areas; }

private:
    void arrived(const engine::HttpResponse& response);

    engine::Callback<> m_answered;
    std::vector<ServerArea> m_areas;
    std::optional<Busy> m_asks;
};
