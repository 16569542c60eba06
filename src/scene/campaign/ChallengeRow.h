#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

// A row of a list of points that are fought and, with three stars, swept.
struct ChallengeRow {
    static constexpr int allStars = 3;

    struct Button {
        const char* caption; // a key
        bool isEnabled;
        std::function<void()> tapped;
    };

    engine::Ref<engine::Node> create() const;

    std::string picture;
    std::string name;
    std::string text;
    int stars = 0;
    int knownStars = allStars; // those above it pop in
    bool isLocked = false;
    Button attack;
    Button other; // a sweep, or what has to come before it
};
