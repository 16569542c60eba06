/*
 * Starts another player's game as a child process and steers it over a socket pair. Orders are
 * lists of words that tell sends with the test's clock in front, and for each one it waits for one
 * list in return. What an empty list means depends on the order: for choose and waitFor it is
 * success, for isShown it is a no.
 */
#include "stage/SecondGame.h"

#include "client/ClientHelpers.h"
#include "server/PracticeServer.h"
#include "stage/Answers.h"
#include "stage/ClockAhead.h"
#include "stage/Pump.h"

#include <sys/socket.h>
#include <sys/wait.h>

#include <algorithm>
#include <filesystem>
#include <spawn.h>

static constexpr float timeToAct = 1.5f; // seconds to wait after a tap, until a screen has slid in

SecondGame::SecondGame(const practice::PracticeServer& server, const std::string& account, OwnGame ownGame)
    : m_account(account)
    , m_ownGame(ownGame)
{
    int ends[2];
    // Close-on-exec keeps both ends out of the new program. The copy that adddup2 makes as its
    // standard input lacks that flag and stays open there.
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
        throw std::runtime_error("there is no pipe for a second game");
    m_pipe = std::make_unique<Pipe>(ends[0]);

    // The second game's program has to lie in the same folder as the running test program.
    std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "second-game";
    std::string words[] { program, server.gameAddress(), server.centreAddress(), account };
    // posix_spawn wants writable strings and a null pointer at the end. The pointers lead into
    // words, which therefore has to outlive the call.
    char* arguments[] { words[0].data(), words[1].data(), words[2].data(), words[3].data(), nullptr };
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, ends[1], STDIN_FILENO);
    // Otherwise the second game would keep the server's ports open.
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
    int failure = posix_spawn(&m_process, program.c_str(), &files, nullptr, arguments, environ);
    posix_spawn_file_actions_destroy(&files);
    // The child has its own copy of this end. If it stayed open here too, the test would never
    // notice that the second game has closed the connection.
    close(ends[1]);
    if (failure)
        throw std::runtime_error("there is no " + program);
    logInAnew();
    // Sleeps holds only for the login above. From here on, tell keeps the test's own game running
    // while it waits.
    m_ownGame = Lives;
}

SecondGame::~SecondGame()
{
    m_pipe = nullptr; // closes the connection, which ends the second game
    int state = 0;
    // Waits until the process has ended and removes its entry from the process table. A state of 0
    // means a normal exit with code 0.
    waitpid(m_process, &state, 0);
    EXPECT_EQ(state, 0) << "the second game has failed";
}

// Sends one order and returns its answer. If the connection has ended, the test is marked as
// failed but runs on, so callers must cope with an empty answer.
std::vector<std::string> SecondGame::tell(std::vector<std::string> order)
{
    order.insert(order.begin(), std::to_string(clockAhead()));
    m_pipe->say(order);
    // The test's own game runs on, or it would find its server silent and log in again.
    while (m_ownGame == Lives && !pumpUntil([this] { return m_pipe->hasNews(); }))
        ;
    std::vector<std::string> answer;
    EXPECT_TRUE(m_pipe->hear(answer)) << "the second game has ended";
    return answer;
}

void SecondGame::live(float seconds)
{
    // For example, live(1.5) advances the clock by 1000 and then by 500 milliseconds, with one
    // order after each step.
    constexpr float step = 1; // seconds, so that the server's time never is far ahead of the second game's
    for (; seconds > 0; seconds -= step) {
        client::advanceClock(static_cast<std::int64_t>(1000 * std::min(seconds, step)));
        tell({ "live" });
    }
}

void SecondGame::tap(engine::Point place) { tell({ "tap", std::to_string(place.x), std::to_string(place.y) }); }

void SecondGame::tapOn(const std::string& button) { tell({ "tap on", button }); }

void SecondGame::choose(const std::string& button)
{
    if (testing::Test::HasFailure()) // only the first failure tells what is wrong
        return;
    std::vector<std::string> complaint = tell({ "choose", button });
    if (complaint.empty())
        return live(timeToAct);
    // The second game draws and stores this picture itself, so the path has to be valid in its
    // process too.
    std::string picture = testing::TempDir() + "second-game.png";
    savePicture(picture);
    FAIL() << "in the second game, on " << picture << ", " << complaint.front();
}

void SecondGame::press(engine::Point place)
{
    tap(place);
    live(timeToAct);
}

void SecondGame::expectText(const std::string& text)
{
    if (!testing::Test::HasFailure()) {
        EXPECT_TRUE(waitFor(text));
    }
}

void SecondGame::pressBack()
{
    tell({ "back" });
    live(2); // a press of the back key takes effect once no second press has followed
}

void SecondGame::writeInto(engine::Point box, const std::string& text)
{
    press(box);
    tell({ "type", text });
}

// An empty answer is a success; otherwise its first word is the complaint.
testing::AssertionResult SecondGame::resultOf(const std::vector<std::string>& answer)
{
    return answer.empty() ? testing::AssertionSuccess() : testing::AssertionFailure() << "in the second game, " << answer.front();
}

testing::AssertionResult SecondGame::waitFor(const std::string& text) { return resultOf(tell({ "wait for", text })); }

std::vector<std::string> SecondGame::texts() { return tell({ "texts" }); }

bool SecondGame::isShown(const std::string& text) { return !tell({ "is shown", text }).empty(); }

void SecondGame::savePicture(const std::string& path) { tell({ "picture", path }); }

Belongings SecondGame::belongings()
{
    // Passes on the second game's slowest answer before asking for the belongings.
    for (const std::string& seconds : tell({ "slowest answer" }))
        noteAnswer(std::stoi(seconds));
    std::vector<std::string> told = tell({ "belongings" });
    Belongings all;
    // Names and values alternate: "gold", "5", "wood", "7" gives two entries. The bound i + 1
    // leaves out a last name without a value.
    for (std::size_t i = 0; i + 1 < told.size(); i += 2)
        all[told[i]] = std::stoll(told[i + 1]);
    return all;
}

void SecondGame::fidget(unsigned seed) { tell({ "fidget", std::to_string(seed) }); }

testing::AssertionResult SecondGame::findHold() { return resultOf(tell({ "find hold" })); }

void SecondGame::logInAnew() { tell({ "log in", m_account }); }

void SecondGame::openEveryScreen() { tell({ "open every screen" }); }

std::size_t SecondGame::memoryInUse()
{
    std::vector<std::string> answer = tell({ "memory" });
    return answer.empty() ? 0 : std::stoull(answer.front());
}
