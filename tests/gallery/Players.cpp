/*
 * Registers pages for everything social: player cards, lists, friends, gifts, titles, comrades,
 * fleets and rankings. Sample data reaches the screens in three ways: passed straight to a widget,
 * stored in Global::player, or written to an IoBuffer that a shared manager reads as it would read
 * an answer. In each case the data must be in place before the screen is created. The functions
 * that return a std::function only prepare a page, while addNews, titles and comrades change
 * shared state when called.
 */
#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/PromptManager.h"
#include "game/fleet/ShipBonuses.h"
#include "game/login/Shared.h"
#include "game/main/PlayerHandler.h"
#include "game/social/Rankings.h"
#include "game/social/TittleSystemManager.h"
#include "sample/Factories.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/Player.h"
#include "scene/social/ComradeRecruitAwardScene.h"
#include "scene/social/GiveGiftScene.h"
#include "scene/social/InformScene.h"
#include "scene/social/LittleFriendsNode.h"
#include "scene/social/PlayerInfoScene.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "scene/social/PlayerRankInfoScene.h"
#include "scene/social/PlayerRow.h"
#include "scene/social/RankRow.h"
#include "scene/social/ShareFriendReportBorder.h"
#include "scene/social/SharedBorder.h"
#include "scene/social/SharedGameToFriend.h"
#include "scene/social/playerFleetShowNode.h"

using namespace engine;

namespace {

constexpr const char* stranger = "Commodore Reed";
constexpr const char* line = "Your fleet sails like a wardrobe, and your admiral is a herring!";

Page card("Player", [](Layer& stage) { asPlayer(stage, [](Node&) { PlayerMessageInfoScene::ask(stranger, 0, line); }); });

Page shortCard("Player in a ranking",
    [](Layer& stage) { asPlayer(stage, [](Node&) { PlayerMessageInfoScene::ask(stranger, PlayerMessageInfoScene::everything); }); });

Page report("Player to report", [](Layer& stage) { asPlayer(stage, [](Node&) { InformScene::create(stranger, line)->show(); }); });

Page ranked("Player to read", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        // The card arrives through the callback, so the scene is created there and not after the
        // call.
        make<PlayerHandler>()->getPlayerInfo(stranger, [](const PlayerCard& card) { PlayerRankInfoScene::create(card)->show(); });
    });
});

Page titled("Player with a title", [](Layer& stage) {
    asPlayer(stage, [](Node&) { PlayerRankInfoScene::create({ .name = stranger, .level = 75, .rank = 6, .titleSid = 1 })->show(); });
});

Page rows("Players in lists", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        // Stacks rows from the top down. The closure owns y and is mutable, so each call goes on
        // where the last one ended: a first row 94 points high is placed at 860 - 100 = 760, which
        // leaves a gap of 6.
        auto add = [&page, y = 860.f](const Ref<Node>& row) mutable {
            row->setPosition(17, y -= row->getContentSize().height + 6);
            page.addChild(row);
        };
        add(RankRow::createHead("RankScene_level", "RankScene_power"));
        auto self = RankInfoItem::create(45, "Captain Practice", 12, 1480);
        // Set before the row is created from the item, so the row can be built as the player's
        // own.
        self->isSelf = true;
        add(RankRow::create(self, "hud_power.png"));
        // Each rank halves the power again: rank 1 gets 4,600,000,000 at level 74, rank 4 gets
        // 575,000,000 at level 71. Rank 0 comes last with the full 9,200,000,000, which needs more
        // than 32 bits and so tests long numbers.
        for (int rank : { 1, 2, 3, 4, 0 })
            add(RankRow::create(RankInfoItem::create(rank, "Commodore Reed the Elder", 75 - rank, 9'200'000'000 >> rank), "hud_power.png"));
        add(PlayerRow::create(50002, 51001, "Commodore Reed"));
        auto row = PlayerRow::create(50002, 51002, "Commodore Reed", "Asks you to help him with his new lighthouse.");
        row->addButton("ty_91.png", "Help", [] { PromptManager::instance()->addMsg("Thank you!"); });
        row->addButton(
            "ty_54.png", "No", [] {}, false);
        add(row);
    });
});

// Passes the wanted page of the profile as an Integer, made when the page is filled and held by a
// Ref until openScreen returns.
std::function<void(Layer&)> profile(int start)
{
    return [start](Layer& stage) {
        asPlayer(stage, [start](Node&) {
            auto page = make<Integer>(start);
            openScreen("PlayerInfoScene", page.get());
        });
    };
}

Page commander("Commander", profile(PlayerInfoScene::Commander));
Page friends("Friends", profile(PlayerInfoScene::Social));
Page newFaces("Friends to find", profile(PlayerInfoScene::Commended));
// Adds one piece of news from the same stranger. The boss fields are filled in for every type, so
// callers needn't care whether a type uses them.
void addNews(int type, int helpType, int sid)
{
    auto event = make<FriendEvent>();
    event->setType(type);
    event->setHelpType(helpType);
    event->setSid(sid);
    event->setName(stranger);
    event->setHeadSid(50002);
    event->setFrameSid(51002);
    event->setBossLv(12);
    event->setBossTime(client::currentRectifiedTimeSeconds() + 3600);
    Global::player->getFriendEventList().push_back(event);
}

Page news("Friends' news", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        // The meaning of the sid depends on the kind of help: a building for the first request, an
        // item for the second, and 0 for the boss, who is described by level and time instead.
        constexpr int warehouse = 10, starStone = 2009;
        addNews(FriendEvent::HelpRequest, FriendEvent::helpWithBuilding, warehouse);
        addNews(FriendEvent::HelpRequest, FriendEvent::helpWithProp, starStone);
        addNews(FriendEvent::HelpRequest, FriendEvent::helpWithBoss, 0);
        // Covers the remaining types from Invitation up to and including 6, without help or sid,
        // so the list shows each of them once.
        for (int type = FriendEvent::Invitation; type <= 6; ++type)
            addNews(type, 0, 0);
        openScreen("FriendEventScene");
    });
});
Page gift("Gift to a friend", [](Layer& stage) { asPlayer(stage, [](Node&) { GiveGiftScene::ask(stranger); }); });

Page sharing("Friends to show something", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        // Adds a friend only if there is none, so there is someone to choose and opening the page
        // again adds no duplicate.
        if (Global::player->getFriendList().empty())
            Global::player->getFriendList().push_back(make<FriendInfo>(1, stranger, 50002, 51002, false, false));
        ShareFriendReportBorder::choose([](const std::string& name) { PromptManager::instance()->addMsg(name); });
    });
});
Page invitation("Friends to invite", [](Layer& stage) { asPlayer(stage, [](Node&) { SharedGameToFriend::create()->slideIn(); }); });
Page ownInvitation("Friends to invite in own words", [](Layer& stage) {
    asPlayer(stage, [](Node&) { SharedBorder::create([](const std::string& text) { ::Shared::instance()->shareText(text); })->show(100); });
});

// Feeds the title manager with titles as bytes: the worn one, the number of entries, and then the
// entries. The won titles have no time limit, the limited one does, and title 6 is always added as
// not yet won.
void titles(int worn, std::initializer_list<int> won, int limited)
{
    client::IoBuffer buffer;
    buffer.writeShort(worn);
    // The 2 stands for the limited title and title 6, written after the loop. For { 1, 2, 3 } the
    // count is 5; add another entry and this number must grow too.
    buffer.writeByte(static_cast<int>(won.size()) + 2);
    // Writes one entry. The order and widths must stay as bytesRead takes them, since nothing in
    // the buffer marks where an entry begins.
    auto write = [&buffer](int sid, int seconds, int progress, bool canUse) {
        buffer.writeShort(sid);
        buffer.writeInt(seconds);
        buffer.writeInt(progress);
        buffer.writeBoolean(canUse);
    };
    for (int sid : won)
        write(sid, 0, 10, true);
    // Five hours, written as 18000 seconds.
    write(limited, 5 * 3600, 0, true);
    write(6, 0, 42, false);
    TittleSystemManager::instance().bytesRead(buffer);
}

Page ownTitles("Titles", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        titles(2, { 1, 2, 3 }, 16);
        openScreen("TittleSystemScene");
    });
});
Page wonTitle("Title to announce", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        // Creates title 16 straight from the factory, without going through the manager's list of
        // the player's titles.
        auto title = TittleSystemFactory::instance()->create<TittleInfo>(16);
        openScreen("TittleSystemPrompt", title.get());
    });
});
Page endedTitle("Title that has ended", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        titles(16, { 1 }, 16);
        // Title 16 was read just above with 18000 seconds; its time is cut to 1 before endTitles
        // is called. The result is dereferenced at once, so titles() must have run first.
        TittleSystemManager::instance().getOneTittleBySid(16)->setTime(1);
        TittleSystemManager::instance().endTitles();
        auto notice = make<Integer>(TittleSystemManager::Ended);
        openScreen("TittleSystemPrompt", notice.get());
    });
});

// Feeds the recruitment with the given number of comrades, whose values are all derived from i, so
// the page looks the same at every visit.
void comrades(int count)
{
    constexpr const char* names[] { "Edda Marsh", "Nils Keel", "TidyOtter", "Ada42", "Commodore Reed" };
    client::IoBuffer buffer;
    buffer.writeShort(count);
    for (int i = 1; i <= count; ++i) {
        buffer.writeInt(i);
        buffer.writeShort(i);
        // The five names take turns, starting with the second, as i begins at 1; number 5 gets the
        // first. The id written above keeps comrades with the same name apart.
        buffer.writeUtf(names[i % 5]);
        buffer.writeInt(50001 + i % 3);
        buffer.writeInt(51001);
        // Stays between 20 and 59, so it fits a byte for any count: comrade 39 gets 59 and comrade
        // 40 gets 20 again.
        buffer.writeByte(20 + i % 40);
        buffer.writeByte(0);
        buffer.writeInt(1500 * i);
        // Every third comrade gets 0, so the list shows rows both with and without an amount:
        // number 3 has 0, number 4 has 16000.
        buffer.writeInt(i % 3 ? 4000 * i : 0);
        buffer.writeUtf("");
    }
    buffer.writeShort(0);
    ComradeRecruitment::instance().bytesRead(buffer);
}

Page noComrades("Comrades to come", [](Layer& stage) {
    asPlayer(stage, [](Node& page) { page.addChild(LittleFriendsNode::create({ 606, 740 })); });
});
Page manyComrades("Comrades", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        // Read in before the node is created, so the list is built with all 45 rows and is long
        // enough to scroll.
        comrades(45);
        page.addChild(LittleFriendsNode::create({ 606, 740 }));
    });
});
Page comradeRewards(
    "Comrades' rewards", [](Layer& stage) { asAdmiral(stage, [](Node&) { ComradeRecruitAwardScene::create()->slideIn(); }); });

Page fleet("Player's fleet", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        constexpr int battleship = 10001, unknown = 9999;
        playerFleetShowNode::Officers officers;
        // The places leave gaps, to show officers beside empty places. The place also picks the
        // sid, so they are 60101, 60102 and 60105.
        for (int place : { 0, 1, 4 }) {
            officers.push_back(OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60101 + place, 3, 40));
            officers.back()->setTheLocation(place);
        }
        // Each entry pairs a fleet with its text. Only the battleship has one; the other two test
        // an empty text, and the last also a sid named as unknown.
        auto view = playerFleetShowNode::create({ { make<Fleet>(battleship, 365, 0), getStringOfShipAttr(battleship) },
                                                    { make<Fleet>(10004, 20, 1), "" }, { make<Fleet>(unknown, 7, 5), "" } },
            officers, { 580, 700 });
        view->setPosition(30, 60);
        page.addChild(view);
    });
});

// Turns the kind of ranking into the Integer that RankScene is opened with, so the three pages
// below differ only in that number.
std::function<void(Layer&)> ranking(Rankings::Kind kind)
{
    return [kind](Layer& stage) {
        asPlayer(stage, [kind](Node&) {
            auto which = make<Integer>(kind);
            openScreen("RankScene", which.get());
        });
    };
}

Page powerRanking("Ranking by power", ranking(Rankings::Power));
Page resourceRanking("Ranking by resources", ranking(Rankings::Resources));
Page honourRanking("Ranking by honour", ranking(Rankings::Honour));

} // namespace
