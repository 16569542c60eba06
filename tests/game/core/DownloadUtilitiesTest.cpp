#include "game/core/DownloadUtilities.h"

#include "stage/TemporaryFolder.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;

TEST(DownloadUtilities, EmptyingAFolderLeavesWhatItsLinksLeadTo)
{
    TemporaryFolder folder;
    engine::Files::write(folder.path + "outside/kept.txt", "kept");
    engine::Files::write(folder.path + "old/deep/file.txt", "old");
    fs::create_directory_symlink(folder.path + "outside", folder.path + "old/link");
    DownloadUtilities::remove_dir(folder.path + "old/link/");
    EXPECT_TRUE(fs::exists(folder.path + "outside/kept.txt"));
    DownloadUtilities::remove_dir(folder.path + "old/");
    DownloadUtilities::remove_dir(folder.path + "missing");
    EXPECT_TRUE(fs::is_empty(folder.path + "old"));
    EXPECT_TRUE(fs::exists(folder.path + "outside/kept.txt"));
}

TEST(DownloadUtilities, SortsUpwardsWithEqualOnesInReverse)
{
    std::vector<std::string> names { "b1", "a1", "c", "b2", "a2" };
    DownloadUtilities::myQuickSort(names, [](const std::string& pivot, const std::string& name) { return name[0] > pivot[0]; });
    EXPECT_THAT(names, testing::ElementsAre("a2", "a1", "b2", "b1", "c"));
}
