// Taps each button of each screen that can be reached from the main screen, and then those of all other screens that
// can be opened by name. Lists each button that does nothing visible, leaves the busy ring turning, writes a warning to
// the log, or takes gems without a text that tells the price. This takes many minutes, so `./check` doesn't run it:
//
//   SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy XDG_DATA_HOME=FOLDER
//   every-button [--account admiral|captain|practice] [--tall] [--by-name] [--prices] [--part 1/4] [--backwards]
//                [--pictures FOLDER]
//
// A choice with only one option is listed, too, although nothing is wrong with it.
//
// With --prices, the program only looks for gems that are taken without a text, answers each question with yes, and is
// ten times as fast.
//
// With --part, several programs share the buttons of the main screen; a screen is unseen if all of them say so. Only a
// few rows of each list are tried, since rows are alike. With --backwards, the program begins with the main screen's
// last buttons, for instance after a run that was stopped early.

#include "common/FightKind.h"
#include "decor/ContinuousMenu.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/CustomLayer.h"
#include "engine/base/Log.h"
#include "engine/text/Label.h"
#include "engine/touch/KeyDispatcher.h"
#include "game/core/BuildSettings.h"
#include "game/core/Openable.h"
#include "game/core/PromptManager.h"
#include "game/login/LoginHandle.h"
#include "server/RealmState.h"
#include "server/activities/GemDays.h"
#include "server/alliancebattle/AllianceBattleState.h"
#include "server/alliancebattle/WarState.h"
#include "server/lottery/LotteryState.h"
#include "server/mail/FightMails.h"
#include "server/sea/Duel.h"
#include "server/tournament/TournamentState.h"
#include "stage/Buttons.h"
#include "stage/Picture.h"
#include "stage/Purse.h"
#include "stage/Screens.h"
#include "stage/WholeGame.h"

#include <cctype>
#include <cmath>
#include <cstring>
#include <iostream>
#include <map>
#include <set>

using namespace engine;

namespace {

struct Wish {
    std::string account = "admiral";
    bool isTall = false;
    bool isByName = false; // opens screens by name, not from the main screen
    bool isForPrices = false;
    bool isBackwards = false;
    int part = 1;
    int parts = 1;
    std::string pictures; // the folder in which a picture of each finding is saved
} wish;

// The gems that the player has paid so far, with those that he may still get back
std::int64_t paidBy(const practice::PlayerState& player)
{
    std::int64_t paid = player.part<practice::GemDaysState>().spent;
    for (const auto& [captain, stake] : player.part<practice::TournamentState>().bets)
        paid += stake;
    for (const practice::WarState& war : player.realm->part<practice::AllianceBattlesState>().wars)
        if (war.payer == player.id && war.phase == practice::WarState::Declared)
            paid += practice::Catalog::shipped().rules("roleFactory").number("allianceDeclareWarPrice");
    return paid;
}

constexpr float moment = 0.5f;
constexpr int mostAlike = 9; // so many buttons of the same kind are tried, since rows of some lists open different screens

// All texts inside a node, without their digits
std::string wordsOn(const Node& node)
{
    std::string words;
    if (const auto* label = as<const Label>(&node))
        words = label->getString() + " ";
    std::erase_if(words, [](unsigned char letter) { return std::isdigit(letter); });
    for (const auto& child : node.getChildren())
        words += wordsOn(*child);
    return words;
}

struct Button {
    explicit Button(MenuItem& found)
        : item(&found)
        , place(centreOf(found))
        , size(found.getContentSize())
        , isStepOfSlider(as<ContinuousMenu>(found.getParent()))
    {
        for (Node* node = found.getParent(); node && screen.empty(); node = node->getParent()) {
            kind += nameOfClass(*node) + "<";
            if (as<CustomLayer>(node) || !node->getParent())
                screen = nameOfClass(*node);
            if (wish.isForPrices && screen.starts_with("PromptDialog")) // each dialog is a kind of its own, by what it asks
                kind += screen += " " + wordsOn(*node);
        }
        auto siblings = found.getParent()->getChildren();
        kind += std::to_string(std::ranges::find(siblings, &found, &Ref<Node>::get) - siblings.begin());
        constexpr int step = 10; // places are rounded to this, so that a button that pulsates keeps its name
        name = screen + ": \"" + captionOf(found) + "\" at " + std::to_string(std::lround(place.x / step) * step) + ","
            + std::to_string(std::lround(place.y / step) * step);
    }

    Weak<MenuItem> item;
    Point place;
    Size size;
    bool isStepOfSlider; // whether it is a slider's "-" or "+", which does nothing at the slider's end
    std::string screen;
    std::string kind; // equal buttons in all rows of a list have the same kind
    std::string name;
};

struct Tap {
    std::string screen;
    std::string button;
};
using Road = std::vector<Tap>;

// Collects all visible texts with their places, without digits, since clocks count down by themselves.
void collectTexts(Node& node, std::set<std::string>& texts)
{
    if (!node.isVisible())
        return;
    if (auto* label = as<Label>(&node)) {
        std::string text = label->getString();
        std::erase_if(text, [](unsigned char letter) { return std::isdigit(letter); });
        Point place = label->toWorld({});
        texts.insert(text + " at " + std::to_string(std::lround(place.x)) + "," + std::to_string(std::lround(place.y)));
    }
    for (const auto& child : node.getChildren())
        collectTexts(*child, texts);
}

struct Look {
    Look()
        : picture(currentPicture())
    {
        if (Scene* running = Director::instance().getRunningScene())
            collectTexts(*running, texts);
    }

    Image picture;
    std::set<std::string> texts;
};

int countGone(const Look& before, const Look& after)
{
    return static_cast<int>(std::ranges::count_if(before.texts, [&](const std::string& text) { return !after.texts.contains(text); }));
}

struct Change {
    int all = 0;
    int near = 0; // changed pixels near the button, where a small tick may have appeared
};

Change changeBetween(const Image& a, const Image& b, const Button& button)
{
    constexpr int step = 2;
    constexpr float margin = 10;
    float reachX = button.size.width / 2 + margin;
    float reachY = button.size.height / 2 + margin;
    int x = static_cast<int>(button.place.x * static_cast<float>(a.width) / Director::instance().getDesignSize().width);
    int y = a.height - static_cast<int>(button.place.y * static_cast<float>(a.height) / Director::instance().getDesignSize().height);
    Change change;
    for (int row = 0; row < std::min(a.height, b.height); row += step)
        for (int column = 0; column < a.width; column += step) {
            std::size_t i = (static_cast<std::size_t>(row) * a.width + column) * 4;
            if (!std::memcmp(&a.pixels[i], &b.pixels[i], 3))
                continue;
            ++change.all;
            change.near += static_cast<float>(std::abs(column - x)) < reachX && static_cast<float>(std::abs(row - y)) < reachY;
        }
    return change;
}

// Gives the player reports of fights, so that the screens that show them can be reached.
void remember(practice::PlayerState& player)
{
    using namespace practice;
    constexpr int battleship = 10009;
    const auto everybody = player.realm->everybody();
    PlayerState& other = player.realm->changeable(*everybody.back());
    const std::vector<FleetState> fleet { { battleship, 50, 0 } };
    const Battle battle(BattleSide::of(player, fleet), BattleSide::of(other, fleet), 1);
    const VoyageState voyage { .endsAt = player.clock, .target = other.cell, .source = player.cell, .fleets = fleet };
    mailReports({ battle, player, &other, voyage });
    mailReports({ battle, other, &player, voyage });
    mailReturn(player, voyage, ReportKind::ReturnFromProtected, other.name);
    const Duel duel { battle, player.clock };
    for (auto type : { ReportKind::Challenge, ReportKind::Challenged, ReportKind::Raid, ReportKind::Raided })
        duel.report(player, type, other.name);
}

class EveryButton : public WholeGame {
protected:
    EveryButton()
        : WholeGame(wish.isTall, { .hasStrangers = true })
        , m_formerReceiver(setLogReceiver([this](LogLevel level, std::string_view line) {
            if (level < LogLevel::Warning)
                return;
            m_complaints.emplace_back(line);
            std::cerr << line << '\n'; // a line between two taps belongs to no button, and a crash loses m_complaints
        }))
    {
        if (wish.isForPrices) // nobody looks at these pictures, and small ones are drawn faster
            director.setFrameSize(wish.isTall ? Size { 80, 142 } : Size { 80, 120 });
        const std::string address = game.server.centreAddress();
        const std::size_t port = address.rfind(':') + 1;
        BuildSettings::set("gmPort", address.substr(port, address.find('/', port) - port));
        BuildSettings::set("gmUser", wish.account);
        BuildSettings::set("gmPassword", wish.account);
    }
    ~EveryButton() override { setLogReceiver(m_formerReceiver); }

    void begin()
    {
        // Makes the account again, too, if a button has deleted it
        static const std::map<std::string, practice::PlayerState (*)(int)> beginnings { { "captain", practice::PlayerState::captain },
            { "practice", practice::PlayerState::settled } };
        auto beginning = beginnings.find(wish.account);
        if (game.server.addAccount(wish.account, wish.account, { "Admiral" },
                beginning == beginnings.end() ? practice::PlayerState::veteran : beginning->second))
            game.server.edit(wish.account, [](practice::PlayerState& player) {
                remember(player);
                player.past = practice::Past::GameMaster; // a game master has buttons that other players don't have
            });
        logIn(wish.account);
        m_road.clear();
    }

    bool isAnswered()
    {
        return runUntil([] { return !AnimationLayer::instance()->isVisible(); });
    }

    bool givesWay(const Button& button)
    {
        if (!button.item || button.item->isSelected()) // the tab is already open
            return false;
        touches.began(0, button.place);
        bool gaveWay = button.item && button.item->isSelected();
        touches.cancelled(0);
        return gaveWay;
    }

    // The buttons that nothing covers, those in front first.
    std::vector<Button> reachable()
    {
        std::vector<Button> found;
        for (const auto& item : buttonsOnScreen())
            if (item)
                if (Button button(*item.get()); givesWay(button))
                    found.push_back(std::move(button));
        std::ranges::reverse(found);
        return found;
    }

    void open(const std::string& screen)
    {
        const auto price = make<Integer>(practice::luckyPrice); // the price that the activity's list gives this screen when it opens it
        openScreen(screen, screen == "LuckyLottoScene" ? price.get() : nullptr);
        live(1);
        isAnswered();
        m_road = { { {}, screen } };
    }

    // Opens the next screen that no button has led to. Returns false if all were seen.
    bool openUnseen()
    {
        while (m_screens < std::ssize(screensByName())) {
            const std::string& screen = screensByName()[static_cast<std::size_t>(m_screens++)];
            if (m_screens % wish.parts != wish.part % wish.parts || m_seen.contains(screen))
                continue;
            begin();
            open(screen);
            look(reachable());
            if (!m_roads.empty())
                return true;
        }
        return false;
    }

    // Notes buttons that still have to be tapped. Returns false if all of them are known.
    bool note(const std::vector<Button>& buttons)
    {
        bool isNew = false;
        for (const Button& button : buttons) {
            if (m_roads.contains(button.name) || m_tried.contains(button.name) || ++m_alike[button.kind] > mostAlike)
                continue;
            if (m_road.empty() && m_doors++ % wish.parts != wish.part - 1) {
                m_tried.insert(button.name);
                continue;
            }
            m_roads[button.name] = m_road;
            isNew = true;
        }
        return isNew;
    }

    // If the taps have led back to an earlier screen, those in between are forgotten.
    void forgetDetours(const std::string& screen)
    {
        for (auto tap = m_road.begin(); tap != m_road.end(); ++tap)
            if (tap->screen == screen && tap + 1 != m_road.end() && tap[1].screen != screen) {
                m_road.erase(tap, m_road.end());
                return;
            }
    }

    void look(const std::vector<Button>& found)
    {
        if (found.empty())
            return;
        for (const Button& button : found)
            m_seen.insert(button.screen);
        forgetDetours(found.front().screen);
        if (!note(found) && !m_road.empty() && m_road.back().screen == found.front().screen)
            m_road.pop_back(); // the last tap didn't lead to anything new
    }

    void complain(const Button& button, const std::string& what)
    {
        std::string road;
        for (const Tap& tap : m_road)
            road += "\n      after " + tap.button;
        std::printf("%d: %s %s%s\n", ++m_found, button.name.c_str(), what.c_str(), road.c_str());
        std::fflush(stdout); // shows the finding at once, also if the output goes to a file
        if (!wish.pictures.empty())
            savePicture(currentPicture(), wish.pictures + "/" + std::to_string(wish.part) + "-" + std::to_string(m_found) + ".png");
    }

    std::int64_t gemsPaid()
    {
        if (!LoginHandle::instance().getLoginSid().empty()) // the account may be gone after a logout, so the last known gems count
            game.server.edit(wish.account, [this](const practice::PlayerState& player) { m_gemsPaid = paidBy(player); });
        return m_gemsPaid;
    }

    // Taps the button. Returns whether a player could see that this has done something; always true with --prices.
    bool answersTap(const Button& button)
    {
        if (wish.isForPrices) {
            tap(button.item ? centreOf(*button.item.get()) : button.place);
            live(moment);
            m_complaints.clear();
            return true;
        }
        const bool wasThere = static_cast<bool>(button.item);
        PromptManager::instance()->clear(); // removes toasts: if the tap brought one of them again, it would seem to do nothing
        live(0.1f);
        Look earlier;
        live(moment);
        Look before;
        // Waits until effects of the last tap, such as fireworks, are over, since they would hide the effect of the next one.
        constexpr int uproar = 10000, mostWaits = 4;
        for (int waits = 0; waits < mostWaits && changeBetween(earlier.picture, before.picture, button).all > uproar; ++waits) {
            earlier = std::move(before);
            live(moment);
            before = Look();
        }
        if (wasThere && !button.item)
            return true; // the button has vanished by itself, for instance since a round has ended
        std::size_t textsBefore = texts().size();
        m_complaints.clear();
        tap(button.item ? centreOf(*button.item.get()) : button.place); // the button may have moved in the meantime
        live(moment);
        if (AnimationLayer::instance()->isVisible())
            return true;
        Look after;
        Change usual = changeBetween(earlier.picture, before.picture, button);
        Change change = changeBetween(before.picture, after.picture, button);
        constexpr int least = 10;
        return texts().size() != textsBefore || countGone(before, after) > countGone(earlier, before) + 1
            || change.all > usual.all * 2 + least || change.near > usual.near * 2 + least;
    }

    // Taps another button of the same size, and then this one again. If that does something now, the button is one of
    // several options, and was already chosen.
    bool isChoice(const Button& button)
    {
        auto found = reachable();
        auto other = std::ranges::find_if(
            found, [&](const Button& one) { return one.screen == button.screen && one.name != button.name && one.size == button.size; });
        if (other == found.end())
            return false;
        tap(other->place);
        live(moment);
        return answersTap(button);
    }

    void examine(const Button& button)
    {
        m_tried.insert(button.name);
        m_roads.erase(button.name);
        const Purse purse(gemsPaid());
        bool isSeen = answersTap(button);
        if (!isAnswered()) {
            complain(button, "leaves the busy ring turning");
            begin();
            return;
        }
        if (!LoginHandle::instance().getLoginSid().empty())
            hearNews();
        if (const std::string untold = purse.findUntold(gemsPaid()); !untold.empty())
            complain(button, untold);
        for (const std::string& line : std::exchange(m_complaints, {}))
            complain(button, "logs " + line);
        if (!isSeen && !button.isStepOfSlider && !isChoice(button))
            complain(button, "does nothing");
        live(moment);
        m_road.push_back({ button.screen, button.name });
    }

    // Taps the buttons of the road until the wanted one can be reached, beginning on the current screen if the road
    // leads over it.
    bool walkTo(const std::string& name, const Road& road)
    {
        for (std::size_t step = 0; step <= road.size(); ++step) {
            auto found = reachable();
            if (!found.empty())
                forgetDetours(found.front().screen);
            if (std::ranges::find(found, name, &Button::name) != found.end())
                return true;
            auto stepOf = [&](const Button& button) { return std::ranges::find(road, button.name, &Tap::button) - road.begin(); };
            auto isOnTheWay = [&](const Button& button) { return stepOf(button) < std::ssize(road); };
            auto passed = std::ranges::partition(found, isOnTheWay);
            auto next = std::ranges::max_element(std::ranges::subrange(found.begin(), passed.begin()), {}, stepOf);
            if (next == passed.begin())
                return false;
            m_road.push_back({ next->screen, next->name });
            tap(next->place);
            live(1);
            isAnswered();
        }
        return false;
    }

    void goOn()
    {
        auto deepest = std::ranges::max_element(m_roads, {}, [](const auto& entry) { return entry.second.size(); });
        auto [name, road] = *deepest;
        for (int presses = 0; presses < 3; ++presses) {
            if (walkTo(name, road))
                return;
            director.getKeyDispatcher().back();
            live(1);
            isAnswered();
        }
        begin();
        if (!road.empty() && road.front().screen.empty())
            open(road.front().button);
        if (walkTo(name, road))
            return;
        m_roads.erase(name); // the button doesn't appear any more
        m_tried.insert(name);
    }

    void tapAll()
    {
        begin();
        do {
            if (LoginHandle::instance().getLoginSid().empty())
                begin();
            isAnswered();
            auto found = reachable();
            if (!m_road.empty() || !wish.isByName)
                look(found);
            if (m_road.empty() && wish.isBackwards)
                std::ranges::reverse(found);
            if (constexpr int often = 50; m_tried.size() / often != m_toldTried / often) {
                m_toldTried = m_tried.size();
                std::printf("%zu buttons tapped, %zu wait\n", m_tried.size(), m_roads.size());
                std::fflush(stdout);
            }
            auto next = std::ranges::find_if(found, [&](const Button& button) { return m_roads.contains(button.name); });
            if (next != found.end())
                examine(*next);
            else if (!m_roads.empty())
                goOn();
        } while (!m_roads.empty() || openUnseen());
        std::printf("%zu buttons tapped, %d findings\n", m_tried.size(), m_found);
        for (const std::string& screen : screensByName())
            if (!m_seen.contains(screen))
                std::printf("not seen: %s\n", screen.c_str());
    }

    int m_found = 0;

private:
    LogReceiver m_formerReceiver;
    std::vector<std::string> m_complaints;
    std::int64_t m_gemsPaid = 0;
    Road m_road; // the taps that have led to the current screen
    std::map<std::string, Road> m_roads; // the taps that lead to each button that still has to be tapped
    std::set<std::string> m_tried;
    std::set<std::string> m_seen; // the names of all screens that were shown
    int m_screens = 0; // how many screens of screensByName() were already opened or skipped
    std::map<std::string, int> m_alike;
    std::size_t m_toldTried = 0;
    int m_doors = 0;
};

} // namespace

TEST_F(EveryButton, DoesSomething)
{
    tapAll();
    EXPECT_EQ(m_found, 0);
}

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    for (int i = 1; i < argc; ++i) {
        const char* value = i + 1 < argc ? argv[i + 1] : "";
        if (!std::strcmp(argv[i], "--account"))
            wish.account = value, ++i;
        else if (!std::strcmp(argv[i], "--pictures"))
            wish.pictures = value, ++i;
        else if (!std::strcmp(argv[i], "--tall"))
            wish.isTall = true;
        else if (!std::strcmp(argv[i], "--by-name"))
            wish.isByName = true;
        else if (!std::strcmp(argv[i], "--prices"))
            wish.isForPrices = true;
        else if (!std::strcmp(argv[i], "--backwards"))
            wish.isBackwards = true;
        else if (!std::strcmp(argv[i], "--part") && std::sscanf(value, "%d/%d", &wish.part, &wish.parts) == 2)
            ++i;
        else {
            std::fprintf(stderr,
                "usage: %s [--account admiral] [--tall] [--by-name] [--prices] [--part 1/4] [--backwards] [--pictures FOLDER]\n", argv[0]);
            return 2;
        }
    }
    openHiddenWindow({ 640, wish.isTall ? 1136.f : 960.f }); // else the tests' stage opens the only window, always 960 high
    return RUN_ALL_TESTS();
}
