#include <gtest/gtest.h>

#include <poll.h>

#include <csignal>
#include <cstdio>
#include <filesystem>

// The server holds the pipe open, so the test sees there when the server ends.
TEST(PracticeProgram, SaysWhereItListensAndEndsWithItsParent)
{
    auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
    std::string program = build / "server/practice-server";
    std::string start = "echo $$; " + program + " --game 0 --centre 0 --updates 0 & wait";
    FILE* output = popen(("exec setsid sh -c '" + start + "'").c_str(), "r"); // in a group of its own, so that the test can end all of it
    ASSERT_TRUE(output);
    int shell = 0;
    int port = 0;
    EXPECT_EQ(std::fscanf(output, "%d The practice server listens on tcp://127.0.0.1:%d.", &shell, &port), 2);
    EXPECT_GT(port, 0);
    ASSERT_GT(shell, 1);
    EXPECT_EQ(std::fgetc(output), '\n');
    EXPECT_EQ(kill(shell, SIGKILL), 0);
    pollfd end { fileno(output), POLLIN, 0 };
    EXPECT_EQ(poll(&end, 1, 10000), 1) << "it goes on without its parent";
    kill(-shell, SIGKILL);
    pclose(output);
}
