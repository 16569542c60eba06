/*
 * Sizes a Leviathan to its owner's fleet and settles strikes against it by running ordinary
 * battles. The new beast gets its attack first, then a trial battle measures the damage from which
 * its life is set. A strike fights the life that is left, then books the damage on both the beast
 * and the hunter, stores the battle for replays and pushes the news to the hunters. Callers check
 * beforehand that the Leviathan is still afloat.
 */
#include "server/boss/Leviathan.h"

#include "common/ClientPort.h"
#include "common/FightKind.h"
#include "common/Pushes.h"
#include "kit/timeKit.h"
#include "server/RealmState.h"
#include "server/boss/LeviathanState.h"
#include "server/sea/Battle.h"
#include "server/sea/Deployment.h"
#include "server/tasks/Deeds.h"

#include <algorithm>
#include <limits>

namespace practice {

namespace {

constexpr int leviathanShip = 10091;
constexpr int middle = 1; // slot in the middle of the front row

// A player without ships is measured by the best fleet of a made-up player of his level.
std::vector<FleetState> usualFleet(const PlayerState& player, int now)
{
    std::vector<FleetState> fleet = bestFleet(player);
    return fleet.empty() ? bestFleet(PlayerState::ofLevel(player.level, now)) : fleet;
}

// Returns the attack with which a Leviathan sinks about one of the fleet's squadrons a round.
int deadlyAttack(const std::vector<FleetState>& fleet)
{
    // Two squadrons of 10 ships with 300 life each have 6000 in all; 6000 / 1.5 / 2 + 1 gives an
    // attack of 2001. The fleet must not be empty, since its size is a divisor.
    constexpr double pace = 1.5;
    double life = 0;
    for (const FleetState& stack : fleet)
        life += static_cast<double>(Catalog::shipped().find("propFactory", stack.sid)->number("life")) * stack.count;
    return static_cast<int>(life / pace / static_cast<double>(fleet.size())) + 1;
}

Battle fight(const BattleSide& attacker, const LeviathanState& leviathan, int now)
{
    BattleSide beast { "The Leviathan", leviathan.level, { { { middle, leviathanShip, 1, leviathan.attack, leviathan.life } } } };
    return { attacker, std::move(beast), static_cast<unsigned>(now) };
}

void tell(const RealmState& realm, const LeviathanState& leviathan, const Push& push)
{
    for (const auto& [id, hunter] : leviathan.hunters)
        if (const PlayerState* player = realm.find(id))
            realm.push(*player, push);
}

} // namespace

LeviathanState leviathanFor(const PlayerState& player, int now)
{
    constexpr int blows = 5;
    constexpr std::int64_t endless = std::numeric_limits<int>::max();
    std::vector<FleetState> fleet = usualFleet(player, now);
    LeviathanState leviathan {
        .owner = player.id, .level = player.level, .endsAt = now + secondsAnHour, .life = static_cast<int>(endless)
    };
    leviathan.attack = deadlyAttack(fleet);
    // The trial runs against the largest life an int holds, so the beast's own life doesn't limit
    // the damage. It needs the attack set above, because that decides how long the fleet lasts.
    std::int64_t damage = fight(BattleSide::of(player, fleet), leviathan, now).hurt(Battle::Defender);
    // A trial damage of 1200 gives a life of 6000. The lower bound keeps a Leviathan from starting
    // out sunk.
    leviathan.life = leviathan.mostLife = static_cast<int>(std::clamp<std::int64_t>(blows * damage, 1, endless));
    return leviathan;
}

std::vector<FleetState> fleetOfHelper(const PlayerState& owner, int now)
{
    std::vector<FleetState> fleet = usualFleet(owner, now);
    // Rounds up, so 5 ships become 3 and a single ship stays.
    for (FleetState& stack : fleet)
        stack.count = (stack.count + 1) / 2;
    return fleet;
}

void writeStrike(client::IoBuffer& buffer, const LeviathanState& leviathan, const StrikeState& strike)
{
    buffer.writeInt(strike.id);
    buffer.writeInt(leviathan.level);
    buffer.writeInt(strike.at);
    buffer.writeInt(strike.damage);
    buffer.writeDouble(leviathan.share(strike.damage));
    buffer.writeUtf(strike.attacker);
}

const StrikeState& strike(LeviathanState& leviathan, PlayerState& attacker, const std::vector<FleetState>& fleets, int now)
{
    constexpr std::size_t mostStrikes = 20;
    Battle battle = fight(BattleSide::of(attacker, fleets), leviathan, now);
    auto damage = static_cast<int>(battle.hurt(Battle::Defender));
    leviathan.life -= damage;
    // Creates the entry of a helper who hasn't hunted before, so he also gets the pushes below.
    leviathan.hunters[attacker.id].damage += damage;
    client::IoBuffer report;
    battle.write(report, BattleKind::King);
    // Numbers go on rising when old strikes are dropped, so a replay can't find the wrong one.
    leviathan.strikes.push_back({ ++leviathan.lastStrike, now, attacker.name, damage, digitsOf(report.unread()) });
    if (leviathan.strikes.size() > mostStrikes)
        leviathan.strikes.erase(leviathan.strikes.begin());
    note(attacker, Deed::Boss);
    tell(*attacker.realm, leviathan, pushOf(ClientPort::news, NewsPush::LeviathanLife, [&](client::IoBuffer& push) {
        push.writeInt(leviathan.id);
        push.writeDouble(leviathan.left());
    }));
    tell(*attacker.realm, leviathan, pushOf(ClientPort::news, NewsPush::LeviathanFight, [&](client::IoBuffer& push) {
        push.writeInt(leviathan.id);
        writeStrike(push, leviathan, leviathan.strikes.back());
    }));
    // The reference points into the list and holds until the next strike changes it.
    return leviathan.strikes.back();
}

} // namespace practice
