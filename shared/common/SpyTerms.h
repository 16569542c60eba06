#pragma once

// What a spy fights with, in the order in which skills list what they add.
enum class SpyStat { Hp, Attack, Speed };

struct SpyWork {
    enum State { SPY_STATE_ARRIVING = 1, SPY_STATE_AT_TARGET, SPY_STATE_RETURNING, SPY_STATE_PATROLLING, SPY_STATE_IDLE };
};

// The sids of the skills that have rules of their own
struct SpySkillSid {
    enum Sid {
        Patrol = 300,
        HomingSignal = 500, // if one spy uses this skill, it works for all spies of the player
        Sabotage = 501,
        Treatment = 506, // this skill heals the spy; even unused, it raises his values
        Torpedo = 507,
        GreatSabotage = 603,
        Suitcase = 607, // this skill raises the values of the spy's equipment for a while
        Assault = 608, // the spy finds islands for the player, one after another
        Pinpoint = 609 // this skill tells where a player's port lies
    };
};

// What the player's own spy did in the duel that a report tells of
struct SpyReportKind {
    enum Kind { Attack = 1, Defence };
};
