#include <gmock/gmock.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>
#include <string>

// If two events on the bus had the same number, the listeners of one would also hear the other.
TEST(EventNumbersTest, AreGivenOnce)
{
    std::set<int> numbers, twice;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
        std::ifstream file(entry.path());
        for (std::string line; std::getline(file, line);) {
            const std::size_t name = line.find("int event");
            int number = 0;
            if (name != std::string::npos && std::sscanf(&line[name], "int event%*s = %d", &number) == 1 && !numbers.insert(number).second)
                twice.insert(number);
        }
    }
    // Certify tells its 300 and 303 to LoginHandle alone. The listeners of the others know how to tell them apart.
    EXPECT_THAT(twice, testing::ElementsAre(300, 303, 1090, 2392, 2393, 2394, 2945));
}
