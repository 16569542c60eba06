/*
 * Fights a duel between two spies completely in the constructor and records it as a stream of
 * events for the game to show. In a round both spies attack, the faster one first, and an attack
 * may show a talent, miss or hurt. Chance comes from one generator with a given seed. Afterwards
 * the winner, the HP left and the written report can be read.
 */
#include "server/spies/SpyDuel.h"

#include "common/FightStep.h"
#include "server/PlayerState.h"
#include "server/mail/MailState.h"

#include <algorithm>

namespace practice {

namespace {

using enum FightStep::Type;

constexpr int mostRounds = 20; // after this many rounds, the defending spy wins
constexpr int secondBreath = 10303; // sid of the talent with which a spy heals himself
// What a talent does, by the style of fighting that it belongs to. `isOwn`: to the spy who uses it, not to his opponent.
constexpr struct {
    int state;
    bool isOwn;
} effects[3][2] { { { 20001, false }, { 20003, false } }, { { 20004, false }, { 20005, true } }, { { 20006, true }, { 20002, false } } };

} // namespace

// Takes the spy's values as they are now. The duel works on this copy, so the HP lost must be
// carried back to the spy through left.
SpyDuel::Fighter SpyDuel::Fighter::of(const PlayerState& owner, const SpyState& spy)
{
    return { owner.name, spy.id, spy.sid, spy.rank, spy.hp, spy.value(SpyStat::Attack), spy.value(SpyStat::Speed) };
}

SpyDuel::SpyDuel(Fighter attacker, Fighter defender, unsigned seed)
    : m_fighters { std::move(attacker), std::move(defender) }
    , m_most { m_fighters[Attacker].hp, m_fighters[Defender].hp }
    , m_random(seed)
{
    m_events.writeByte(FIGHT_START);
    m_events.writeByte(2);
    for (Side side : { Attacker, Defender }) {
        writeUid(side);
        m_events.writeByte(side);
        m_events.writeByte(0);
    }
    for (int round = 1; round <= mostRounds && left(Attacker) > 0 && left(Defender) > 0; ++round)
        playRound(round);
    m_winner = left(Defender) > 0 ? Defender : Attacker;
    m_events.writeByte(FIGHT_OVER);
    m_events.writeByte(m_winner);
}

void SpyDuel::playRound(int round)
{
    m_events.writeByte(ROUND_START);
    m_events.writeByte(round);
    // At equal speed the attacker begins.
    Side first = m_fighters[Defender].speed > m_fighters[Attacker].speed ? Defender : Attacker;
    // The HP are tested again before the second attack, so a spy who has just fallen doesn't
    // strike back.
    for (Side side : { first, first == Attacker ? Defender : Attacker })
        if (left(Attacker) > 0 && left(Defender) > 0)
            attack(side);
    m_events.writeByte(ROUND_OVER);
}

void SpyDuel::attack(Side side)
{
    constexpr int blows = 3; // a hit does about three times the spy's attack
    constexpr int evasion = 10, luck = 12, talent = 25;
    Side other = side == Attacker ? Defender : Attacker;
    Fighter& target = m_fighters[other];
    // The draw comes before the test of the rank, so it uses up a random number for spies of low
    // rank, too.
    bool showsTalent = isDrawn(talent) && m_fighters[side].rank >= 4;
    if (showsTalent)
        showTalent(side);
    if (isDrawn(evasion)) {
        m_events.writeByte(EXEMPT);
        return writeUid(other);
    }
    bool isCritical = isDrawn(luck);
    // An attack of 100 gives 240 to 360, on average 300. From 300, a critical hit makes 450, a
    // shown talent 375, and both together 562, as fractions are cut off. Even the weakest hit
    // takes 1 HP.
    int hurt = m_fighters[side].attack * blows * (80 + static_cast<int>(m_random() % 41)) / 100;
    hurt = std::max(hurt * (isCritical ? 3 : 2) / 2 * (showsTalent ? 5 : 4) / 4, 1);
    target.hp = std::max(target.hp - hurt, 0);
    m_events.writeByte(isCritical ? ERUPT : HURT);
    m_events.writeInt(hurt);
    writeUid(other);
    m_events.writeShort(0);
    if (target.hp > 0)
        return;
    m_events.writeByte(DEAD);
    writeUid(other);
}

// Lets the spy use a talent that his rank has unlocked.
void SpyDuel::showTalent(Side side)
{
    Fighter& actor = m_fighters[side];
    std::vector<int> talents = Catalog::shipped().find("SpySystemFactory", actor.sid)->list("spyTalentSid");
    std::erase_if(talents, [&](int sid) { return Catalog::shipped().find("SpySystemFactory", sid)->number("unlockRank") > actor.rank; });
    // A spy who has lost nothing can't draw the talent that heals.
    if (actor.hp == m_most[side])
        std::erase(talents, secondBreath);
    if (talents.empty())
        return;
    int talent = talents[m_random() % talents.size()];
    m_events.writeByte(SPREAD_START);
    m_events.writeShort(talent);
    writeUid(side);
    // Heals a tenth of the HP at the start, but no more than is missing: with 195 of 200 left, 5
    // instead of 20.
    if (int healed = std::min(m_most[side] / 10, m_most[side] - actor.hp); talent == secondBreath && healed > 0) {
        actor.hp += healed;
        m_events.writeByte(ADD_HP);
        writeUid(side);
        return m_events.writeInt(healed);
    }
    // The hundreds digit of the sid, which must be 1 to 3, picks the row, and an odd sid the
    // second column. So 10303 leads to row 2, column 1.
    const auto& effect = effects[talent / 100 % 10 - 1][talent % 2];
    m_events.writeByte(STATE_ADD);
    m_events.writeShort(effect.state);
    // If both sides of the comparison agree, the attacker gets the state: by his own talent on
    // himself, or by the defender's on his opponent.
    writeUid(effect.isOwn == (side == Attacker) ? Attacker : Defender);
}

std::string SpyDuel::write(int at) const
{
    client::IoBuffer buffer;
    buffer.writeInt(at);
    for (Side side : { Attacker, Defender }) {
        const Fighter& fighter = m_fighters[side];
        buffer.writeUtf(fighter.player);
        buffer.writeByte(side);
        buffer.writeShort(fighter.sid);
        buffer.writeInt(fighter.spyId);
    }
    buffer.write(m_events.getArray(), m_events.top());
    MailState kept; // turns the report into digits, since the players' file can't hold bytes
    kept.setDetails(buffer);
    return kept.details;
}

} // namespace practice
