#pragma once

struct MailTerms {
    static constexpr int lettersOfSubject = 12;
    static constexpr int lettersOfText = 300;
    static constexpr int mailsAPage = 10;
    static constexpr int withProsperity = 255; // a report begins with this number if it tells of both ports' prosperity, too
};
