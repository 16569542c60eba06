/*
 * Fills the texture cache with pictures of 4 MB until it has to drop some, and checks which ones
 * stay.
 */
#include "engine/draw/TextureCache.h"
#include "engine/file/Files.h"
#include "stage/Picture.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class TextureCacheTest : public testing::Test {
protected:
    TextureCacheTest() { cache.clear(); }
    ~TextureCacheTest() override { cache.clear(); }
    // Saves a picture that takes 4 MB in the cache.
    std::string picture(const std::string& name)
    {
        // 1024 * 1024 pixels of 4 bytes make the 4 MB.
        constexpr int side = 1024;
        savePicture(Image::filled(side, side, 0, 0, 255, 255), folder.path + name);
        return folder.path + name;
    }

    TextureCache& cache = TextureCache::instance();
    TemporaryFolder folder;
};

TEST_F(TextureCacheTest, PicturesThatNobodyShowsMakeRoomTheOldestFirst)
{
    const std::string awaited = picture("awaited.png"), shown = picture("shown.png"), old = picture("old.png");
    cache.set(awaited, make<Texture>(1024, 1024)); // as if loaded in the background and not used yet
    // This Ref counts as showing the picture, so it must survive although it is older than the one
    // called old.
    Ref<Texture> held = cache.add(shown);
    cache.add(old);
    std::string last;
    // Together with the three above, these make nine pictures or 36 MB.
    for (int i = 0; i < 6; ++i)
        cache.add(last = picture(std::to_string(i) + ".png"));
    EXPECT_TRUE(cache.get(awaited));
    EXPECT_EQ(cache.get(shown), held);
    EXPECT_FALSE(cache.get(old));
    EXPECT_TRUE(cache.get(last));
    // A dropped picture can be read from its file again.
    EXPECT_TRUE(cache.add(old));
}

} // namespace
