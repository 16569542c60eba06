/*
 * Checks the exact requests that EmailHandler sends for mail. Each test builds an Email, hands it
 * to a new handler and takes the request from the RequestPeer as hex text, so the comparison
 * covers the bytes on the wire and not the state of the handler.
 */
#include "game/mail/EmailHandler.h"

#include "sample/role/Player.h"
#include "stage/Assets.h"
#include "stage/GameStage.h"
#include "stage/RequestPeer.h"

using engine::make;
using engine::Ref;

namespace {

class EmailHandlerTest : public GameStage {
protected:
    EmailHandlerTest()
    {
        useGameData();
        Global::player = make<Player>();
    }
    ~EmailHandlerTest() override { Global::player = nullptr; }

    RequestPeer peer;
};

// Puts the high half of each byte first, as the peer's text has it: "1" is 0x31 and becomes "31".
// The text has to be ASCII, since a negative char would give a negative index.
std::string hex(const std::string& text)
{
    std::string digits;
    for (char letter : text) {
        digits += "0123456789abcdef"[letter >> 4];
        digits += "0123456789abcdef"[letter & 15];
    }
    return digits;
}

} // namespace

TEST_F(EmailHandlerTest, EachKindOfDetailsIsAskedForWhereItLies)
{
    constexpr std::pair<int, const char*> cases[] {
        { Email::PlayerMail, "1012 0800000000" },
        { Email::Report, "1012 0a00000002" },
        { Email::ArenaReport, "1018 1000000005" },
        { Email::PlunderReport, "1012 0a00000007" },
        { Email::TorpedoReport, "1012 0a0000000a" },
    };
    for (auto [type, request] : cases) {
        auto mail = make<Email>();
        // With the type as id, each expected request ends in that number, such as 00000007 for the
        // PlunderReport.
        mail->setId(type);
        mail->setType(type);
        make<EmailHandler>()->getEmailContent(mail);
        EXPECT_EQ(peer.next(), request) << type;
    }
}

// The name stays a key, since readers can play in other languages.
TEST_F(EmailHandlerTest, ASharedReportNamesItsIslandByKey)
{
    struct Case {
        int fightType;
        int island;
        const char* title;
    };
    // Cases 1 and 2 share island 103, so it is the fight type that decides whether the title
    // begins with the island's key or the name Boris.
    for (auto [fightType, island, title] :
        { Case { 1, 103, "world_island_1 1" }, { 2, 103, "Boris 2" }, { 3, 0, "Boris 3" }, { 5, 0, "Boris 5" } }) {
        client::IoBuffer head;
        head.writeByte(Email::Report);
        head.writeInt(7);
        head.writeInt(0);
        for (int value : { 0, 1, fightType })
            head.writeByte(value);
        head.writeShort(island);
        head.writeUtf("Boris");
        make<EmailHandler>()->shareReport(*Email::bytesReadEmail(&head, false), false);
        std::string text = peer.next();
        EXPECT_NE(text.find(hex(title)), std::string::npos) << fightType << ": " << text;
    }
}
