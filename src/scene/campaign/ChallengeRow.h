#pragma once

#include "common/CampaignRules.h"
#include "engine/scene/Node.h"

#include <functional>
#include <string>

// A row for a point that the player fights, and sweeps once he has three stars there
struct ChallengeRow {

    struct Button {
        const char* caption; // a text key
        bool isEnabled;
        std::function<void()> tapped;
    };

    engine::Ref<engine::Node> create() const;

    std::string picture;
    std::string name;
    std::string text;
    int stars = 0;
    int knownStars = CampaignRules::allStars; // stars that the player has seen already; newer stars pop in
    bool isLocked = false;
    Button attack;
    Button other; // sweeps the point, or does what has to come before a sweep
};
