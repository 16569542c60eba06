#pragma once

#include "server/spies/SpiesState.h"

#include <random>

namespace practice {

// A duel between two spies. The constructor fights it to its end.
class SpyDuel {
public:
    enum Side { Attacker, Defender };
    struct Fighter {
        std::string player;
        int spyId = 0;
        int sid = 0;
        int rank = 1;
        int hp = 0;
        int attack = 0;
        int speed = 0;

        static Fighter of(const PlayerState& owner, const SpyState& spy);
    };

    SpyDuel(Fighter attacker, Fighter defender, unsigned seed);

    bool attackerWins() const { return m_winner == Attacker; }
    int left(Side side) const { return m_fighters[side].hp; } // HP that the spy still has
    // Returns the report as the game reads it, without its kind and id. Its bytes are written as digits for the players' file.
    std::string write(int at) const;

private:
    void playRound(int round);
    void attack(Side side);
    void showTalent(Side side);
    void writeUid(Side side) { m_events.writeInt(side + 1); }
    bool isDrawn(int percent) { return static_cast<int>(m_random() % 100) < percent; }

    Fighter m_fighters[2];
    int m_most[2]; // HP at the beginning of the duel
    Side m_winner = Defender;
    client::IoBuffer m_events;
    std::mt19937 m_random;
};

} // namespace practice
