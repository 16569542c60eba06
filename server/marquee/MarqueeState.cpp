#include "server/marquee/MarqueeState.h"

#include "client/ClientHelpers.h"
#include "game/core/ClientPort.h"
#include "server/RealmState.h"
#include "server/player/PlayerJson.h"

namespace practice {

template <class Archive> void fields(MarqueeState& state, Archive field) { field("period", state.period); }

namespace {

constexpr int seconds = 600;
constexpr const char* texts[] = { "The lighthouse keeper wishes all commanders a quiet watch.", "Fair winds today: every sail is hoisted.",
    "The harbour master asks all commanders to mind the ferry." };

void begin(RealmState& realm, int now) { realm.marquee.period = now / seconds; }

void advance(RealmState& realm, int now)
{
    constexpr int pushMarquee = 56;
    int period = now / seconds;
    if (std::exchange(realm.marquee.period, period) != period)
        realm.pushToAll(pushOf(ClientPort::news, pushMarquee,
            [&](client::IoBuffer& push) { push.writeUtf(texts[static_cast<std::size_t>(period) % std::size(texts)]); }));
}

// After a pause, only the last one is heard.
int nextDue(const RealmState& realm) { return std::max(realm.marquee.period + 1, client::currentTimeSeconds() / seconds) * seconds; }

} // namespace

const Area marqueeArea {
    .name = "marquee",
    .realm = { .kept = kept<&RealmState::marquee>, .begin = begin, .advance = advance, .nextDue = nextDue },
};

} // namespace practice
