#include "game/core/Openable.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"
#include "stage/Screens.h"

#include <regex>
#include <set>

using namespace engine;
using practice::PlayerState;

namespace {

// A little more or less of all that has a number somewhere
void changeNumbers(PlayerState& admiral)
{
    constexpr int experience = 6, gems = 7, reputation = 10, letters = 17;
    for (std::size_t kind = PlayerState::Metal; kind <= PlayerState::Money; ++kind)
        admiral.resources[kind] -= 123'456;
    admiral.resources[PlayerState::GemsBought] += 5'000;
    admiral.resources[PlayerState::HonourCoins] += 3;
    admiral.give({ experience, 200'000 });
    admiral.give({ gems, 1111 });
    admiral.give({ reputation, 3 });
    admiral.give({ letters, 2, 61009 });
    for (auto [sid, count] : std::map(admiral.props))
        admiral.addProp(sid, 1);
    for (int sid : { 41101, 41102, 41201 })
        admiral.addEquipment(sid, 1);
    for (auto& [sid, count] : admiral.ships)
        count += 3;
    admiral.prosperity = std::max(admiral.prosperity - 50, 100);
    admiral.energy = std::max(admiral.energy - 1, 3);
    admiral.news.resources = admiral.news.troops = admiral.news.prosperity = admiral.news.energy = true;
}

class OpenScreensTest : public PlayerStage {
protected:
    OpenScreensTest()
    {
        game.server.addAccount("admiral", "admiral", { "Admiral" }, PlayerState::veteran);
        logIn("admiral");
    }
    void open(const std::string& screen)
    {
        openScreen(screen);
        hearNews();
        settle();
        hearNews(); // of what it has asked for
        pass(0.5f);
    }
    void closeAll()
    {
        while (director.getRunningScene()->getChildren().size() > m_empty)
            director.getRunningScene()->getChildren().back()->removeFromParent();
        settle();
    }
    std::vector<std::string> textsButTimes() const
    {
        static const std::regex time(R"(\d+[dhms](\d+[hms])?)");
        std::vector<std::string> all;
        for (const std::string& text : texts())
            all.push_back(std::regex_replace(text, time, "a while"));
        return all;
    }
    // What it said while it was open, and what it says once it is opened again
    std::pair<std::vector<std::string>, std::vector<std::string>> changeBehind(const std::string& screen)
    {
        open(screen);
        game.server.edit("admiral", changeNumbers);
        hearNews();
        pass(1.5f);
        hearNews();
        auto shown = textsButTimes();
        closeAll();
        open(screen);
        auto anew = textsButTimes();
        closeAll();
        return { shown, anew };
    }

private:
    std::size_t m_empty = director.getRunningScene()->getChildren().size();
};

} // namespace

TEST_F(OpenScreensTest, TellTheSameAsWhenTheyAreOpenedAgain)
{
    const std::set<std::string_view> ofOtherRoles { "ChangePlayerBorder" };
    for (const std::string& screen : screensByName()) {
        auto [shown, anew] = changeBehind(screen);
        if (shown != anew) // an activity may just have ended
            std::tie(shown, anew) = changeBehind(screen);
        if (!ofOtherRoles.contains(screen))
            EXPECT_EQ(shown, anew) << screen;
    }
}
