// Pages about the older war of the alliances, to which no screen leads. They get the news that a server would send.

#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/base/Values.h"
#include "game/alliance/Alliance.h"
#include "game/alliancewar/AllianceWarHandler.h"
#include "game/alliancewar/BiddingWar.h"
#include "game/core/Openable.h"
#include "game/mail/Email.h"
#include "scene/alliancewar/AllianceWarBetPopup.h"
#include "scene/alliancewar/AllianceWarMemberList.h"

using namespace engine;
using client::IoBuffer;

namespace {

// The numbers are the types that BiddingWar::transmit takes, running from 1 to 4, so a new name in
// the middle would shift those after it.
enum News { Reports = 1, Brief, Islands, Battle };
// Alliance ids start at 1, so alliance n has the name rivals[n - 1].
constexpr const char* rivals[] { "Iron Keel", "Night Watch" };

// Lets `write` fill a fresh buffer and delivers it at once. The buffer ends with this call, so
// `write` must not keep the reference.
template <class Write> void hear(int type, Write write)
{
    IoBuffer news;
    write(news);
    BiddingWar::instance().transmit(type, news);
}

// Sends two pieces of news: the stage with its end 754 seconds ahead, then the next battle at half
// that, 377 seconds ahead.
void setStage(int stage)
{
    constexpr int soon = 754;
    // `stage` has to be captured, while `soon` is a constant and can be used without it.
    hear(Brief, [stage](IoBuffer& news) {
        news.writeByte(stage);
        news.writeInt(0);
        news.writeInt(client::currentRectifiedTimeSeconds() + soon);
        news.writeBoolean(true);
        news.writeBoolean(false);
    });
    hear(Battle, [](IoBuffer& news) {
        news.writeInt(client::currentRectifiedTimeSeconds() + soon / 2);
        news.writeShort(2);
    });
}

// Writes the count, then the fighters. Ids are 100 times the alliance plus a running number, so
// alliance 2 has 201 to 205.
void writeFighters(IoBuffer& news, int alliance)
{
    constexpr const char* names[] { "Captain Bligh", "Commodore Corrigan", "Ada Reef", "Old Tom", "Lady Anne" };
    news.writeShort(static_cast<int>(std::size(names)));
    int id = 0;
    for (const char* name : names) {
        // Raises id before the lines below use it, so the first fighter counts as 1.
        news.writeInt(100 * alliance + ++id);
        news.writeUtf(name);
        news.writeInt(1000 * id);
        // Gives both values within each alliance: fighters 1 and 4 of alliance 1 get 0, as do 2
        // and 5 of alliance 2.
        news.writeByte(id % 3 != alliance % 3);
    }
}

// Writes one island with its bids and the fighters of two alliances. An ownBid of 0 means that the
// player's alliance has not bid; any other amount needs Alliance::own() to exist.
void writeIsland(IoBuffer& news, int place, int ownBid)
{
    news.writeInt(15100 + place);
    news.writeInt(place);
    news.writeInt(200 * place);
    news.writeUtf(place == 2 ? rivals[0] : "");
    // The number of bids must match the entries that follow, or the reader would take the later
    // fields for the wrong ones.
    news.writeByte(ownBid ? 2 : 1);
    if (ownBid) {
        news.writeInt(Alliance::own()->getId());
        news.writeUtf(Alliance::own()->getName());
        news.writeInt(ownBid);
    }
    news.writeInt(9000 + place);
    news.writeUtf(rivals[1]);
    // At place 1 the rival bids 1050, so the player's 1200 is the higher bid and stands first.
    news.writeInt(1000 * place + 50);
    news.writeByte(2);
    for (int alliance : { 1, 2 }) {
        news.writeInt(alliance);
        news.writeUtf(rivals[alliance - 1]);
        writeFighters(news, alliance);
    }
}

void writeReports(IoBuffer& news)
{
    constexpr int fights = 24;
    news.writeShort(fights);
    for (int fight = 0; fight < fights; ++fight) {
        news.writeInt(fight);
        // The oldest report comes first: fight 0 lies 7200 seconds back, fight 23 only 300, with
        // five minutes between neighbours.
        news.writeInt(client::currentRectifiedTimeSeconds() - 300 * (fights - fight));
        news.writeByte(fight % 3);
        for (const char* text : { "Admiral Practice", "Home Fleet", "Ada Reef", rivals[0] })
            news.writeUtf(text);
    }
}

// Opens the bidding war's screen, and calls `then` after the screen's own questions were answered.
void begin(void (*then)())
{
    openScreen("AllianceWarScene");
    // The islands and reports are sent from the answer's callback, and `then` runs last, so a page
    // can set the stage and open popups on top of complete data. `then` is a plain function
    // pointer, so the lambdas given to begin can't capture anything.
    make<AllianceWarHandler>()->getAllianceTechBuildingBriefInfoFromServer([then] {
        hear(Islands, [](IoBuffer& news) {
            news.writeShort(3);
            for (int place : { 1, 2, 3 })
                writeIsland(news, place, place == 1 ? 1200 : 0);
        });
        hear(Reports, writeReports);
        then();
    });
}

Page bidding("Bidding war", [](Layer& stage) { asAdmiral(stage, [](Node&) { begin([] { setStage(BiddingWar::Bidding); }); }); });
Page bid("Bidding war: a bid", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        begin([] {
            setStage(BiddingWar::Bidding);
            // Created after the islands' news and the stage have been delivered, so the popup can
            // find both.
            AllianceWarBetPopup::create(1)->show();
        });
    });
});
Page enrolling(
    "Bidding war: enrolment", [](Layer& stage) { asAdmiral(stage, [](Node&) { begin([] { setStage(BiddingWar::Enrolment); }); }); });
Page fighting("Bidding war: who fights", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        begin([] {
            setStage(BiddingWar::War);
            AllianceWarMemberList::create(1)->show();
        });
    });
});

// Needs no news from a server: the mails go straight to the screen as its argument.
Page reports("Reports of the alliances' war", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        auto mails = make<Array>();
        for (const char* title : { "Round 2: victory over Ada Reef", "Round 1: beaten by Old Tom" }) {
            auto mail = make<Email>();
            mail->setTitle(title);
            mail->setSender(rivals[0]);
            mail->setSendTime(client::currentRectifiedTimeSeconds());
            // Read before the mail is added, so the first mail gets state 0 and the second state
            // 1.
            mail->setState(static_cast<int>(mails->size()));
            mails->add(mail);
        }
        openScreen("NewAllianceWarFightReportScene", mails.get());
    });
});

} // namespace
