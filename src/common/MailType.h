#pragma once

#include <string_view>

// What a mail is, for the game and its server.
struct MailType {
    enum Type {
        PlayerMail = 0,
        SystemMail = 1, // with rewards
        Report = 2, // its kind is a ReportType
        AllianceWarReport = 3,
        SystemMail2 = 4, // with rewards, too
        ArenaReport = 5,
        CrossServerReport = 6,
        PlunderReport = 7,
        WarDeclaration = 8, // to the leader of an alliance
        Notice = 9, // leads to a red envelope
        TorpedoReport = 10,
        NewAllianceWarReport = 11,
    };
    enum ReportType { Fight = 0, Scout = 1, Return = 2 }; // or a ReportKind's torpedo

    // Whom letters come from or go to that are no player's. Some players have been called so since before that was refused.
    static constexpr bool isServersName(std::string_view name) { return name == "Headquarters" || name == "all members"; }
};
