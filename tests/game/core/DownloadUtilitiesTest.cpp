/*
 * Tries the static helpers of MyDownloadManager for folders, sorting, digests and paths, without
 * making a manager. Files and links are real ones in a temporary folder of each test, so the
 * results can be checked on the disk itself. The digests are compared with those of the client's
 * own md5 helper.
 */
#include "game/core/MyDownloadManager.h"

#include "client/ClientHelpers.h"
#include "game/core/BuildSettings.h"
#include "stage/Assets.h"
#include "stage/TemporaryFolder.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;

TEST(DownloadUtilities, EmptyingAFolderLeavesWhatItsLinksLeadTo)
{
    TemporaryFolder folder;
    engine::Files::write(folder.path + "outside/kept.txt", "kept");
    engine::Files::write(folder.path + "old/deep/file.txt", "old");
    fs::create_directory_symlink(folder.path + "outside", folder.path + "old/link");
    // The slash at the end makes the system follow the link, so listing this path would show what
    // is in "outside".
    MyDownloadManager::remove_dir(folder.path + "old/link/");
    EXPECT_TRUE(fs::exists(folder.path + "outside/kept.txt"));
    MyDownloadManager::remove_dir(folder.path + "old/");
    MyDownloadManager::remove_dir(folder.path + "missing");
    EXPECT_TRUE(fs::is_empty(folder.path + "old"));
    EXPECT_TRUE(fs::exists(folder.path + "outside/kept.txt"));
}

TEST(DownloadUtilities, SortsUpwardsWithEqualOnesInReverse)
{
    std::vector<std::string> names { "b1", "a1", "c", "b2", "a2" };
    // Just the first letters are compared, so "b1" and "b2" count as equal. They went in as b1, b2
    // and come out as b2, b1.
    MyDownloadManager::myQuickSort(names, [](const std::string& pivot, const std::string& name) { return name[0] > pivot[0]; });
    EXPECT_THAT(names, testing::ElementsAre("a2", "a1", "b2", "b1", "c"));
}

TEST(DownloadUtilities, DigestsAreInLowerCaseAndRequestsAreSigned)
{
    useBuiltAssets();
    TemporaryFolder folder;
    const std::string signingKey = BuildSettings::get("requestKey");
    for (const std::string& text : { std::string(), std::string("a"), std::string(200'000, 'x') }) {
        engine::Files::write(folder.path + "file", text);
        EXPECT_EQ(MyDownloadManager::myGetMd5StringOfFile(folder.path + "file"), client::strlwr(client::md5(text)));
        // The key is appended to the text before the digest is taken, so even the empty text has a
        // signed digest that depends on the key.
        EXPECT_EQ(MyDownloadManager::myGetMd5CodeWithString(text), client::strlwr(client::md5(text + signingKey)));
    }
    // A missing file gives an empty text, which differs from the digest of an empty file.
    EXPECT_EQ(MyDownloadManager::myGetMd5StringOfFile(folder.path + "missing"), "");
}

TEST(DownloadUtilities, MakesTheFoldersBeforeTheLastSlash)
{
    TemporaryFolder folder;
    // What follows the last slash counts as a file name, so "c" isn't made here.
    EXPECT_EQ(MyDownloadManager::create_multi_dir(folder.path + "a/b/c"), 0);
    EXPECT_TRUE(fs::is_directory(folder.path + "a/b"));
    EXPECT_FALSE(fs::exists(folder.path + "a/b/c"));
    EXPECT_EQ(MyDownloadManager::makeDirForFilenameIfNeeded(folder.path + "a/b/c/d.png"), folder.path + "a/b/c/");
    EXPECT_TRUE(fs::is_directory(folder.path + "a/b/c"));
    EXPECT_EQ(MyDownloadManager::makeDirForFilenameIfNeeded("x.png"), "");
    engine::Files::write(folder.path + "file", "");
    // A file stands where a folder is needed, so nothing can be made below it.
    EXPECT_EQ(MyDownloadManager::create_multi_dir(folder.path + "file/a/"), -1);
}
