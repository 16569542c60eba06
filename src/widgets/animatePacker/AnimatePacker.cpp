/*
 * Turns animation files into named animations and hands them out as actions. Loading parses the
 * versions of a file, adds its sprite sheets to the frame cache, and only then builds the
 * animations, because their frames are looked up in that cache. Each file has a count of its
 * users, and the last freeAnimations removes its sheets and the names noted for it. Both lookups
 * share one map of names, so an animation loaded later replaces an earlier one of the same name.
 */
#include "animatePacker/AnimatePacker.h"

#include "animatePacker/AnimateSaxDelegator.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/file/Files.h"
#include "engine/file/Xml.h"

#include <filesystem>
#include <ranges>

using namespace engine;

namespace {

ActionRef flip(void (Sprite::*set)(bool), bool flipped)
{
    return call([set, flipped](Node* node) {
        if (auto* sprite = as<Sprite>(node))
            (sprite->*set)(flipped);
    });
}

// A frame that the cache doesn't have is left out, so the animation gets shorter.
Ref<Animation> pack(const Animate& animate)
{
    std::vector<Ref<SpriteFrame>> frames;
    for (const std::string& name : animate.spriteFrames)
        if (Ref<SpriteFrame> frame = SpriteFrameCache::instance().get(name))
            frames.push_back(frame);
    return make<Animation>(std::move(frames), animate.delay);
}

} // namespace

void AnimatePacker::loadAnimations(const std::string& path)
{
    std::string name = Files::instance().getAssetName(path);
    logInfo("%s", name.c_str());
    // One reader collects all versions. If two describe the same name, the later one wins when the
    // map is filled below.
    AnimateSaxDelegator file;
    // Code relies on the packaged animations, so they are read first, and a downloaded file replaces those that it has.
    for (const std::string& text : Files::instance().readVersions(name) | std::views::reverse) {
        const Xml document(text);
        document.tree().traverse(file);
        if (!document.fault().empty())
            logWarning("%s can't be read: %s", path.c_str(), document.fault().c_str());
    }
    // A file that gave nothing isn't counted, and leaves the animations as they were.
    if (file.plists.empty() && file.animates.empty())
        return;

    Source& source = m_sources[name];
    ++source.users;
    // Loading again replaces the list of sheets. The former ones are removed only after the new
    // ones were added, so a sheet in both lists is added again first.
    std::vector<std::string> former = std::exchange(source.sheets, {});
    for (const std::string& plist : file.plists) {
        source.sheets.push_back(std::filesystem::path(name).replace_filename(plist));
        SpriteFrameCache::instance().addSheet(source.sheets.back());
    }
    for (const std::string& sheet : former)
        SpriteFrameCache::instance().removeSheet(sheet);
    for (const Animate& animate : file.animates) {
        m_animations[animate.name] = { pack(animate), animate.flipX, animate.flipY };
        if (!animate.spriteFrames.empty())
            source.names.insert(animate.name);
    }
}

void AnimatePacker::freeAnimations(const std::string& path)
{
    auto source = m_sources.find(Files::instance().getAssetName(path));
    // After two loads, the first call lowers the count from 2 to 1 and stops here; the second
    // reaches 0 and goes on. A path that isn't loaded is ignored.
    if (source == m_sources.end() || --source->second.users > 0)
        return;
    for (const std::string& sheet : source->second.sheets)
        SpriteFrameCache::instance().removeSheet(sheet);
    for (const std::string& name : source->second.names)
        m_animations.erase(name);
    m_sources.erase(source);
}

ActionRef AnimatePacker::getAnimate(const std::string& name) const
{
    auto found = m_animations.find(name);
    return found == m_animations.end() ? nullptr : animate(found->second.animation);
}

ActionRef AnimatePacker::getSequence(const std::string& name) const
{
    auto found = m_animations.find(name);
    if (found == m_animations.end())
        return nullptr;
    const Packed& packed = found->second;
    // Both flips are set even when they are false, so a sprite that was flipped by an earlier
    // animation is turned back.
    return createSequence(
        { flip(&Sprite::setFlippedX, packed.flipX), flip(&Sprite::setFlippedY, packed.flipY), animate(packed.animation) });
}

ActionRef AnimatePacker::createSequence(const std::vector<ActionRef>& actions)
{
    // With too few actions, the caller gets the single one as it is, or null if there is none.
    if (!check(actions.size() >= 2, "a sequence needs two actions"))
        return actions.empty() ? nullptr : actions.front();
    return sequence(actions);
}
