#pragma once

// The ports on which the server receives requests. On most of them, the first byte is a number from Requests.h.
struct ServerPort {
    static constexpr int seed = 201;
    static constexpr int credential = 202;
    static constexpr int login = 211;
    static constexpr int load = 212; // port that loads the player who has logged in
    static constexpr int building = 1000;
    static constexpr int chat = 1002;
    static constexpr int role = 1003;
    static constexpr int account = 1004;
    static constexpr int task = 1005;
    static constexpr int fleet = 1006; // port for fleets and the campaign
    static constexpr int shop = 1007;
    static constexpr int ranking = 1008;
    static constexpr int skill = 1009;
    static constexpr int player = 1010; // port for the player, and for whatever has no port of its own
    static constexpr int mail = 1012;
    static constexpr int option = 1013;
    static constexpr int map = 1014;
    static constexpr int move = 1015; // port for moves of the player's island
    static constexpr int alliance = 1016;
    static constexpr int stage = 1017; // port for the stages that an alliance fights through together
    static constexpr int arena = 1018; // port for the arena and the king of the seas
    static constexpr int seaBoss = 1019;
    static constexpr int activity = 1020;
    static constexpr int redemption = 1021; // port for gift codes
    static constexpr int lab = 1022;
    static constexpr int allianceBattle = 1023;
    static constexpr int achievement = 1024;
    static constexpr int forgottenPassword = 1025;
    static constexpr int bulletin = 1026;
    static constexpr int equipment = 1027;
    static constexpr int rename = 1029;
    static constexpr int verification = 1030;
    static constexpr int officer = 1031;
    static constexpr int race = 1032; // port for the points race and the captain's dice
    static constexpr int recruit = 1033;
    static constexpr int allianceWar = 1034;
    static constexpr int comrade = 1035;
    static constexpr int ladder = 1037; // port for the ladder between servers
    static constexpr int escort = 1038;
    static constexpr int channel = 1039;
    static constexpr int spy = 1040;
    static constexpr int horn = 1041;
    static constexpr int newAllianceWar = 1043;
    static constexpr int tournament = 1056; // port for the tournament between servers
    static constexpr int payment = 1088;
    static constexpr int otherPayment = 1090; // port for payments by the player's second method of payment
    static constexpr int news = 2000; // port on which the game asks for changes of the player's state
};
