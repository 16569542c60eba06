#include "engine/draw/SpriteFrameCache.h"
#include "engine/file/Files.h"
#include "engine/layout/LayoutReader.h"
#include "stage/Assets.h"
#include "stage/LogCapture.h"
#include "stage/Stage.h"

#include <filesystem>

using namespace engine;

namespace fs = std::filesystem;

using LayoutDocumentsTest = Stage;

// Every document of the game and of the gallery is whole, and names the sheets that its pictures need.
TEST_F(LayoutDocumentsTest, AreReadWithoutComplaint)
{
    useBuiltAssets();
    int count = 0;
    for (const char* folder : { "assets", "tests/gallery" })
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.path().extension() != ".ccbi")
                continue;
            SpriteFrameCache::instance().clear();
            LogCapture log;
            LayoutReader::read(fs::absolute(entry.path()));
            EXPECT_THAT(log.lines, testing::IsEmpty()) << entry.path();
            ++count;
        }
    EXPECT_GT(count, 0);
}
