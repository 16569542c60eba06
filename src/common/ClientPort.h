#pragma once

// Where the game hears what the server tells it. What it tells on most of them begins with a byte that says what it is about.
struct ClientPort {
    static constexpr int news = 2000; // of the player
    static constexpr int reply = 2001; // to his requests
    static constexpr int chat = 2002;
    static constexpr int mail = 2003;
    static constexpr int battle = 2004;
    static constexpr int alliance = 2005;
    static constexpr int tournament = 2006; // between servers
    static constexpr int verification = 2007;
    static constexpr int officer = 2008;
    static constexpr int activity = 2009;
    static constexpr int allianceWar = 2010;
    static constexpr int recruit = 2011;
    static constexpr int comrade = 2012;
    static constexpr int ladder = 2013; // between servers
    static constexpr int escort = 2014;
    static constexpr int spy = 2015;
};
