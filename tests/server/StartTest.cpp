#include "server/PracticeServer.h"
#include "stage/TemporaryFolder.h"

#include <gmock/gmock.h>

using engine::Files;
using practice::PracticeServer;

namespace {

std::string whyItDoesntStart(const practice::Options& options)
{
    try {
        PracticeServer server(options);
    } catch (const std::exception& fault) {
        return fault.what();
    }
    return "it does";
}

} // namespace

TEST(ServerStart, LosesNoPlayersWhoCantBeRead)
{
    TemporaryFolder folder;
    const std::string file = folder.path + "players.json";
    std::filesystem::create_symlink(file, file); // that nobody can open
    EXPECT_THAT(whyItDoesntStart({ .players = folder.path }), testing::HasSubstr("players.json can't be read: "));
    EXPECT_TRUE(std::filesystem::is_symlink(file));
    std::filesystem::remove(file);

    const char* halfRead = R"({ "accounts": { "anna": { "roles": [{ "id": 1001 }] }, "bob": { "chosen": [5] } } })";
    for (const char* damaged : { "no players", halfRead }) {
        Files::write(file, damaged);
        EXPECT_EQ(whyItDoesntStart({ .players = folder.path }), "it does");
    }
    EXPECT_EQ(Files::instance().read(file + ".damaged"), "no players");
    EXPECT_EQ(Files::instance().read(file + ".damaged2"), halfRead);
}

TEST(ServerStart, NamesAPortThatIsTaken)
{
    PracticeServer other;
    const int port = other.updatePort();
    EXPECT_THAT(whyItDoesntStart({ .updatePort = port }), testing::StartsWith("port " + std::to_string(port) + " is taken."));
}
