/*
 * Covers an area with sprites half a frame apart that loop the sea's waves, each from a random
 * moment. Initialising loads the sheets, collects the wave frames, lays the grid and schedules
 * update(), which then shifts the tiles by the speed and moves those that leave the band on one
 * side to the other. The grid's first place, step and counts, set once, define that band.
 */
#include "support/AnimatedBg.h"

#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Animation.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "kit/random_kit.h"

using namespace engine;

namespace {

constexpr const char* seaSheet = "animatedSeaBg.plist";
constexpr int waveCount = 14;
constexpr float waveTime = 1.f / 12;

std::vector<Ref<SpriteFrame>> waves()
{
    std::vector<Ref<SpriteFrame>> frames;
    for (int i = 1; i <= waveCount; ++i) {
        Ref<SpriteFrame> frame = SpriteFrameCache::instance().get(formatText("animatedSeaBg_%.2d.png", i));
        // Where an update's sheet has fewer waves, the others are the packaged ones, which look different.
        if (frame && (frames.empty() || frame->getTexture() == frames.front()->getTexture()))
            frames.push_back(frame);
    }
    // From here on, back() is the first picture found, and the waves play from the highest number
    // down.
    std::ranges::reverse(frames);
    return frames;
}

} // namespace

Ref<AnimatedBg> AnimatedBg::createWithFileName_CoveredSize(const std::string& sheet, Size coveredSize, bool useOrigin, Point origin)
{
    auto sea = make<AnimatedBg>();
    return sea->myInitWithFileName_CoveredSize(sheet, coveredSize, useOrigin, origin) ? sea : nullptr;
}

bool AnimatedBg::myInitWithFileName_CoveredSize(const std::string& sheet, Size coveredSize, bool useOrigin, Point origin)
{
    // Both sheets must be in the cache before waves() asks for frames by name.
    SpriteFrameCache::instance().addSheet(sheet);
    SpriteFrameCache::instance().addSheet(seaSheet);
    std::vector<Ref<SpriteFrame>> frames = waves();
    if (!check(!frames.empty(), "the sea has no pictures"))
        return false;
    Size frameSize = frames.back()->getSize();
    m_step = { frameSize.width / 2, frameSize.height / 2 };
    // With a frame 128 wide, the step is 64, and a width of 480 gives 480 / 64 + 1 = 8.5, so 8
    // columns. Without an origin, their middles run from -208 to 240, and their pictures from -272
    // to 304, which covers -240 to 240.
    m_columns = static_cast<int>(coveredSize.width / m_step.width + 1);
    m_rows = static_cast<int>(coveredSize.height / m_step.height + 1);
    m_first = { (m_step.width - coveredSize.width) / 2, (m_step.height - coveredSize.height) / 2 };
    if (useOrigin)
        m_first = origin;
    for (int column = 0; column < m_columns; ++column) {
        for (int row = 0; row < m_rows; ++row) {
            auto tile = Sprite::createWithSpriteFrame(frames.back());
            tile->setPosition(m_first + Point { m_step.width * static_cast<float>(column), m_step.height * static_cast<float>(row) });
            // Some tiles are flipped, so that the player doesn't notice the same waves next to each other.
            tile->setFlippedX(randomBelow(2) == 1);
            tile->setFlippedY(randomBelow(2) == 1);
            addChild(tile);
            auto own = frames;
            std::rotate(own.begin(), own.begin() + randomBelow(static_cast<int>(own.size())), own.end());
            tile->runAction(repeatForever(animate(make<Animation>(own, waveTime))));
        }
    }
    scheduleUpdate();
    return true;
}

void AnimatedBg::update(float seconds)
{
    Point step = m_speed * seconds;
    if (step == Point {})
        return;
    Point low = m_first - Point { m_step.width / 2, m_step.height / 2 };
    Point high = low + Point { m_step.width * static_cast<float>(m_columns), m_step.height * static_cast<float>(m_rows) };
    for (const Ref<Node>& tile : getChildren()) {
        Point place = tile->getPosition() + step;
        if (step.x > 0 && place.x > high.x)
            place.x += low.x - high.x;
        else if (step.x < 0 && place.x < low.x)
            place.x += high.x - low.x;
        if (step.y > 0 && place.y > high.y)
            place.y = low.y;
        else if (step.y < 0 && place.y < low.y)
            place.y = high.y;
        tile->setPosition(place);
    }
}
