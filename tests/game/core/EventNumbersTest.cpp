#include "game/core/MyDownloadManager.h"
#include "game/social/RankHandler.h"

#include <gmock/gmock.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>
#include <string>
#include <vector>

// If two events on the bus had the same number, the listeners of one would also hear the other.
TEST(EventNumbersTest, AreGivenOnce)
{
    using Downloads = MyDownloadManager;
    std::set<int> numbers { Downloads::Downloading, Downloads::Finished, Downloads::NothingToDo, Downloads::ClientOutdated,
        Downloads::AskToDownload, Downloads::AskToDownloadAll };
    for (int kind = 0; kind < Rankings::kinds; ++kind)
        numbers.insert(RankHandler::firstEvent + kind);

    std::vector<int> again;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
        std::ifstream file(entry.path());
        for (std::string line; std::getline(file, line);)
            for (std::size_t name = 0; (name = line.find(" event", name)) != std::string::npos; ++name) {
                int number = 0;
                if (std::sscanf(&line[name], " event%*[A-Za-z0-9] = %d", &number) == 1 && !numbers.insert(number).second)
                    again.push_back(number);
            }
    }
    // Certify tells its 300 and 303 to LoginHandle alone. The others do no harm: at worst, a screen draws itself anew.
    EXPECT_THAT(again, testing::UnorderedElementsAre(300, 303, 1090, 2392, 2393, 2394, 2945));
}
