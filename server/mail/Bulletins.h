#pragma once

#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/mail/MailboxState.h"

#include <algorithm>

namespace practice {

// Bulletins that hang on the board in every port
inline constexpr struct {
    int id;
    int hoursAgo;
    const char* title;
    const char* text;
    int prop; // sid of a prop that each reader can take once
} bulletins[] = {
    { 3, 2, "Fair winds for traders",
        "Trade houses pay well this week. Upgrade yours, and keep an eye on your warehouse: what doesn't fit is lost. "
        "A can of rations comes with this, with the harbour master's regards.",
        2051 },
    { 2, 30, "The lighthouse is lit again",
        "After a long night of repairs, the lighthouse is shining again. If you sail by night, thank the keeper with a song. "
        "He has worked overtime, and leaves you some of it.",
        2018 },
    { 1, 80, "Welcome to the harbour",
        "New here? Follow the orders of your first officer, build a shipyard, and never sail against a fleet that you haven't scouted. "
        "A skill book comes with this, for a good start. What's on lasts half an hour here, and begins anew a few minutes later.",
        2021 },
};

// When a bulletin was hung up. For a player who hasn't seen the board yet, that is counted from now.
inline int bulletinSentAt(const PlayerState& player, int hoursAgo)
{
    constexpr int hour = 3600;
    const int since = player.part<MailboxState>().bulletinsSince;
    return (since ? since : player.clock) - hoursAgo * hour;
}

inline int bulletinEndsAt(const PlayerState& player, int hoursAgo)
{
    constexpr int week = 7 * secondsADay;
    return bulletinSentAt(player, hoursAgo) + week;
}

inline bool hasNewBulletin(const PlayerState& player)
{
    return std::ranges::any_of(bulletins, [&player](const auto& bulletin) {
        return !player.part<MailboxState>().readBulletins.contains(bulletin.id) && bulletinEndsAt(player, bulletin.hoursAgo) > player.clock;
    });
}

} // namespace practice
