/*
 * Covers how files are found and written, how property lists are printed and parsed, and how
 * settings survive damage. The tests work in a temporary folder, but Files and Settings are shared
 * instances whose state outlasts a test.
 */
#include "engine/file/Files.h"
#include "engine/file/PropertyList.h"
#include "engine/file/Settings.h"
#include "stage/Downloads.h"
#include "stage/LogCapture.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Files, DownloadsWinOverSearchPathsAndThoseOverTheRoot)
{
    TemporaryFolder folder;
    Files& files = Files::instance();
    files.setAssetFolder(folder.path + "packaged");
    files.setSearchPaths({ "tall", "public" });
    Files::write(folder.path + "packaged/a.txt", "root");
    EXPECT_EQ(files.read("a.txt"), "root");
    Files::write(folder.path + "packaged/public/a.txt", "public");
    EXPECT_EQ(files.read("a.txt"), "public");
    const Downloads downloads(folder.path + "downloads/");
    downloads.write("public/a.txt", "downloaded");
    EXPECT_EQ(files.read("a.txt"), "downloaded");
    // The order of the search paths counts before the download does: a packaged file in "tall"
    // beats a downloaded one in "public".
    Files::write(folder.path + "packaged/tall/a.txt", "tall");
    EXPECT_EQ(files.read("a.txt"), "tall");

    LogCapture log;
    EXPECT_FALSE(files.read("missing.png"));
    EXPECT_EQ(log.count("missing.png"), 1);
    files.setAssetFolder("");
    files.setSearchPaths({});
}

TEST(Files, TellOnceWhyOneCantBeWritten)
{
    TemporaryFolder folder;
    const std::string file = folder.path + "a.txt";
    LogCapture log;
    for (int time = 0; time < 2; ++time) {
        // Files::write() goes through a ".new" file, and this link leads it to a device that is
        // always full. Creating the link throws if it still exists, so the second round also shows
        // that a failed write removes it.
        std::filesystem::create_symlink("/dev/full", file + ".new");
        EXPECT_FALSE(Files::write(file, "a"));
        EXPECT_EQ(Files::instance().getWriteFailure(file), "No space left on device");
    }
    EXPECT_EQ(log.count("a.txt can't be written: No space left on device"), 1);
    // A successful write also clears the remembered failure.
    EXPECT_TRUE(Files::write(file, "a"));
    EXPECT_EQ(Files::instance().getWriteFailure(file), "");
}

TEST(PropertyList, ComesBackAsItWasWritten)
{
    auto inner = make<Array>();
    inner->add(make<Integer>(-3));
    inner->add(make<Double>(0.5));
    inner->add(make<Bool>(true));
    Dictionary list;
    // The key and the value contain characters that XML must escape, and letters beyond ASCII.
    list.set("a < b", "Łódź & more");
    list.set("inner", inner);
    auto copy = PropertyList::parse(PropertyList::print(list), "test");
    auto* read = as<Dictionary>(copy);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->text("a < b"), "Łódź & more");
    auto* numbers = read->get<Array>("inner");
    ASSERT_TRUE(numbers);
    // The texts "-3", "0.5" and "true" in a row, so type, value and order are checked at once.
    EXPECT_EQ(textOf(numbers->at(0)) + textOf(numbers->at(1)) + textOf(numbers->at(2)), "-30.5true");

    LogCapture log;
    for (const char* damaged : { "", "<plist><dict><key>a</key>", "<plist/>", "\x01\x02" })
        EXPECT_FALSE(PropertyList::parse(damaged, "damaged.plist")) << damaged;
    EXPECT_EQ(log.count("damaged.plist"), 4);
}

TEST(Settings, SurviveAndADamagedFileCostsOnlyTheLastChanges)
{
    TemporaryFolder folder;
    Settings& settings = Settings::instance();
    settings.reload();
    settings.setText("name", "Ann");
    settings.setInteger("count", 7);
    settings.setBool("music", false);
    ASSERT_TRUE(settings.flush());
    // Is not flushed, so reload() goes back to 7.
    settings.setInteger("count", 8);
    settings.reload();
    EXPECT_EQ(settings.getText("name"), "Ann");
    EXPECT_EQ(settings.getInteger("count"), 7);
    EXPECT_FALSE(settings.getBool("music", true));
    EXPECT_EQ(settings.getInteger("other", 5), 5);

    settings.setInteger("count", 9);
    ASSERT_TRUE(settings.flush());
    const std::string file = folder.path + "settings.plist";
    // The second flush kept the settings with 7 as the ".former" file, so a damaged main file
    // loses only the 9. The second round shows that falling back leaves that file usable.
    for (const char* expected : { "Ann", "Ann", "" }) { // in the last round, the file with the former settings is damaged, too
        SCOPED_TRACE(expected);
        Files::write(file, "<plist><dict><key>na");
        if (!*expected)
            Files::write(file + ".former", "");
        LogCapture log;
        settings.reload();
        EXPECT_EQ(settings.getText("name"), expected);
        EXPECT_EQ(settings.getInteger("count"), *expected ? 7 : 0);
        EXPECT_EQ(log.count("settings.plist is no property list"), 1);
        // The unreadable file is kept under another name.
        EXPECT_TRUE(std::filesystem::exists(file + ".damaged"));
    }
    // Even after a total loss, new settings can be stored and read again.
    settings.setText("name", "Bob");
    ASSERT_TRUE(settings.flush());
    settings.reload();
    EXPECT_EQ(settings.getText("name"), "Bob");
}
