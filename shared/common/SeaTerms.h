#pragma once

// What a fleet does on the world map
struct VoyageKind {
    enum Type { Travel = 1, Stay, Return };
};

// How far a player is with a point of the great channel. Emptied: he has taken what was in its chest.
struct ChannelPoint {
    enum State { Open = 1, ChestReady, Closed, Emptied };
};

// How two captains of the servers' tournament have fought
struct PairingResult {
    enum Result { NotFought, FirstWon, SecondWon };
};

// How far the player's convoy is. Arrived: the player hasn't taken yet what it has brought.
struct EscortProgress {
    enum State : int { NoEscort, UnderWay, Arrived };
};
