#pragma once

#include <string_view>

struct MailType {
    enum Type {
        PlayerMail = 0,
        SystemMail = 1, // may contain rewards
        Report = 2, // a mail whose ReportType tells what it reports
        AllianceWarReport = 3,
        SystemMail2 = 4, // may contain rewards, as SystemMail does
        ArenaReport = 5,
        CrossServerReport = 6,
        PlunderReport = 7,
        WarDeclaration = 8, // for the leader of an alliance on which war was declared
        Notice = 9, // a mail that opens a red envelope when it is tapped
        TorpedoReport = 10,
        NewAllianceWarReport = 11,
    };
    enum ReportType { Fight = 0, Scout = 1, Return = 2 }; // torpedo reports have a ReportKind instead

    // Whether mails from the server itself bear this sender's name. Players can't take such a name any more, but some
    // got one before that was forbidden.
    static constexpr bool isServersName(std::string_view name) { return name == "Headquarters" || name == "all members"; }
};
