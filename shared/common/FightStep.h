#pragma once

// What happens in a battle or a spies' duel, step by step, for the game and its server.
struct FightStep {
    enum Type {
        FIGHT_START = 2,
        FIGHT_OVER = 3, // the last step of every battle
        ROUND_START = 4,
        // A skill that hurts the target when the next stack of ships has its turn.
        SKII_SPRING = 5,
        ROUND_OVER = 7,
        SPREAD_START = 9, // a stack attacks, or a spy uses a talent
        STATE_ADD = 10,
        EXEMPT = 11, // the attack misses
        HURT = 12,
        DEAD = 15,
        SPREAD_OVER = 16,
        STATE_ACTIVE_REMOVE = 18, // an action takes a state off its target
        ERUPT = 22, // a critical hit
        STATE_TIMEOUT_REMOVE = 25,
        NEXT_FIGHTER = 27,
        STATE_ADD_BY_OFFICER = 28, // spies have no officers: in their duels, this is another STATE_ADD
        ATTACK_CONTINUE = 33,
        CHANGE_FIGHTER = 34, // the next fleet enters
        FIGHTER_FRENZY = 35, // the target goes into a frenzy, and glows red
        OFFICER_SKILL = 36,
        NO_ATTACK_HURT = 37,
        ADD_HP = 38, // a talent heals the spy who has it
        TORPEDO_BOOM = 39,
        ATTACK_EMPTY_SEA_AREA = 40,
        DIALOG = 100, // somebody speaks, in battles that come from the static data
        DELAY_EVENT = 101,
    };

    static constexpr int airRaid = 412; // sid of the skill that a battle names before its first round if aircraft have struck
};
