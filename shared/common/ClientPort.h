#pragma once

// The ports on which the game receives what the server sends. Most messages begin with a byte that tells their kind.
struct ClientPort {
    static constexpr int news = 2000; // port for changes of the player's state
    static constexpr int reply = 2001;
    static constexpr int chat = 2002;
    static constexpr int mail = 2003;
    static constexpr int battle = 2004;
    static constexpr int alliance = 2005;
    static constexpr int tournament = 2006; // port for the tournament between servers
    static constexpr int verification = 2007;
    static constexpr int officer = 2008;
    static constexpr int activity = 2009;
    static constexpr int allianceWar = 2010;
    static constexpr int recruit = 2011;
    static constexpr int comrade = 2012;
    static constexpr int ladder = 2013; // port for messages to the game about the ladder between servers
    static constexpr int escort = 2014;
    static constexpr int spy = 2015;
};
