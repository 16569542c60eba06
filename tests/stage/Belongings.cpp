#include "stage/Belongings.h"

#include "client/ClientHelpers.h"
#include "stage/Answers.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <vector>

namespace {

constexpr const char* produced[] { "metal", "oil", "silicon", "uranium", "money" };

constexpr const char* activities[] { "spending", "cards", "dice", "chart", "boss", "tournament", "sailing era", "steps" };

bool isTime(const std::string& name) { return name.ends_with(" ends"); }

// The activity that an entry belongs to: "chart" for "chart: place" and "chart ends".
std::string activityOf(const std::string& name)
{
    const std::string activity = name.substr(0, isTime(name) ? name.rfind(' ') : name.find(": "));
    return activity != name && std::ranges::find(activities, activity) != std::end(activities) ? activity : "";
}

// Whether the activity still goes on for more than a minute. Otherwise it can end between two looks.
bool isWhileItGoesOn(const std::string& activity, const Belongings& before)
{
    constexpr int minute = 60;
    auto known = before.find(activity + " ends");
    return known != before.end() && known->second > client::currentTimeSeconds() + minute;
}

std::vector<void (*)(Player&, Belongings&)>& lists()
{
    static std::vector<void (*)(Player&, Belongings&)> all;
    return all;
}

} // namespace

Owned::Owned(void (*list)(Player&, Belongings&)) { lists().push_back(list); }

Belongings belongingsOf(Player& player)
{
    Belongings all;
    for (auto* list : lists())
        list(player, all);
    std::erase_if(all, [](const auto& entry) { return entry.second == 0; });
    return all;
}

Belongings sharedOf(const Belongings& all)
{
    static const std::set<std::string> own { "alliance fights of the day", "alliance bookmarks", "alliance requests" };
    [[maybe_unused]] static constexpr const char* beginnings[] { "alliance ", "office of ", "donations of ", "holder of ",
        "war building points", "war material" };
    Belongings shared = all;
    std::erase_if(shared, [](const auto& entry) {
        const std::string& name = entry.first;
        bool isOfAll = name == "alliance" || std::ranges::any_of(beginnings, [&](const char* one) { return name.starts_with(one); });
        return !isOfAll || own.contains(name);
    });
    for (auto& [name, value] : shared)
        if (name.starts_with("alliance stage "))
            value = std::max<std::int64_t>(value, 0); // a value below 0 only says that this player has opened his chest
    return shared;
}

std::string differences(const Belongings& before, const Belongings& after)
{
    constexpr double producedMeanwhile = 0.01;
    const double inaccuracy = 5 + slowestAnswer(); // seconds; in tests, the clock runs faster than the network
    // Seconds of the game's clock that news can take on a busy machine. The news tell how long an activity still goes
    // on.
    constexpr double newsTake = 300;
    Belongings all = before;
    all.insert(after.begin(), after.end());
    std::string text;
    for (const auto& [name, unused] : all) {
        const std::string activity = activityOf(name);
        if (name.ends_with(outputName) || (!activity.empty() && !isWhileItGoesOn(activity, before)))
            continue;
        auto amountIn = [](const Belongings& owner, const std::string& name) {
            auto found = owner.find(name);
            return found == owner.end() ? 0 : found->second;
        };
        std::int64_t had = amountIn(before, name);
        std::int64_t has = amountIn(after, name);
        bool isProduced = std::find(std::begin(produced), std::end(produced), name) != std::end(produced);
        bool isGathered = name == "intelligence" || name.ends_with("'s level"); // grows all the time, by the spies' work
        double room = 0;
        if (isProduced) // a minute can end between two looks, and a large port makes much in it
            room = static_cast<double>(std::max<std::int64_t>(1000, amountIn(before, name + outputName)))
                + static_cast<double>(had) * producedMeanwhile;
        else if (isTime(name) || isGathered)
            room = activity.empty() ? inaccuracy : newsTake;
        if (std::abs(static_cast<double>(has - had)) > room)
            text += (text.empty() ? "" : ", ") + name + " " + std::to_string(had) + " -> " + std::to_string(has);
    }
    return text;
}

int secondsToNextChange(Player& player)
{
    constexpr int minute = 60;
    int now = client::currentTimeSeconds();
    int next = (now / minute + 1) * minute; // at each full minute, the server can begin a job by itself
    for (const auto& [name, value] : belongingsOf(player))
        if (isTime(name) && value > now - minute) // what has ended long ago only waits for the player
            next = std::min(next, static_cast<int>(value));
    return next - now;
}
