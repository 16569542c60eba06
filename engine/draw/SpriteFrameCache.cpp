#include "engine/draw/SpriteFrameCache.h"

#include "engine/base/Log.h"
#include "engine/draw/TextureCache.h"
#include "engine/file/Files.h"
#include "engine/file/PropertyList.h"

#include <cstdio>
#include <filesystem>
#include <optional>

namespace engine {

namespace {

std::string beside(const std::string& path, const std::string& name) { return std::filesystem::path(path).replace_filename(name); }

// Reads a rectangle written as "{{x,y},{width,height}}". An empty one counts as damaged.
std::optional<Rect> readRect(const std::string& text)
{
    Rect rect;
    int read = std::sscanf(text.c_str(), "{{%f,%f},{%f,%f}}", &rect.origin.x, &rect.origin.y, &rect.size.width, &rect.size.height);
    return read == 4 && rect.size.width > 0 && rect.size.height > 0 ? std::optional(rect) : std::nullopt;
}

// The sheet's list, and behind a downloaded one the packaged one
std::vector<Ref<Dictionary>> readLists(const std::string& plist)
{
    std::vector<Ref<Dictionary>> lists = PropertyList::readVersions(plist);
    std::erase_if(lists, [&plist](const Ref<Dictionary>& list) {
        const bool isList = list->get<Dictionary>("frames") && list->get<Dictionary>("metadata");
        if (!isList)
            logWarning("%s lists no frames", plist.c_str());
        return !isList;
    });
    return lists;
}

} // namespace

SpriteFrameCache& SpriteFrameCache::instance()
{
    static auto* cache = new SpriteFrameCache;
    return *cache;
}

void SpriteFrameCache::addSheet(const std::string& plist, const std::string& textureFile)
{
    std::string name = Files::instance().getAssetName(plist);
    Sheet& sheet = m_sheets[name];
    ++sheet.users;
    if (isComplete(sheet))
        return;
    sheet.texture = textureFile;
    load(name, sheet);
}

// Whether all frames of the sheet are still there. Some are gone if another sheet with frames of the same names was
// removed.
bool SpriteFrameCache::isComplete(const Sheet& sheet) const
{
    auto isLoaded = [this](const std::string& name) { return m_frames.contains(name); };
    return !sheet.frames.empty() && std::all_of(sheet.frames.begin(), sheet.frames.end(), isLoaded);
}

void SpriteFrameCache::load(const std::string& plist, Sheet& sheet)
{
    const std::vector<Ref<Dictionary>> lists = readLists(plist);
    if (lists.empty())
        return;
    const std::string picture = lists.front()->get<Dictionary>("metadata")->text("realTextureFileName");
    Ref<Texture> texture = TextureCache::instance().add(sheet.texture.empty() ? beside(plist, picture) : sheet.texture);
    if (!texture)
        return;
    forgetFrames(sheet);
    for (const Ref<Dictionary>& list : lists)
        for (const auto& [name, description] : list->get<Dictionary>("frames")->entries) {
            // Code relies on the packaged frames. So those that the downloaded list lacks are kept, unless another sheet has them now.
            if (list != lists.front() && m_frames.contains(name))
                continue;
            auto* frame = as<Dictionary>(description);
            std::optional<Rect> rect = frame ? readRect(frame->text("frame")) : std::nullopt;
            if (!rect) {
                logWarning("%s: the frame %s has no place", plist.c_str(), name.c_str());
                continue;
            }
            m_frames[name] = make<SpriteFrame>(texture, *rect, name);
            sheet.frames.insert(name);
        }
}

void SpriteFrameCache::forgetFrames(Sheet& sheet)
{
    for (const std::string& frame : std::exchange(sheet.frames, {}))
        m_frames.erase(frame);
}

void SpriteFrameCache::removeSheet(const std::string& plist)
{
    auto sheet = m_sheets.find(Files::instance().getAssetName(plist));
    if (sheet == m_sheets.end() || --sheet->second.users > 0)
        return;
    forgetFrames(sheet->second);
    m_sheets.erase(sheet);
}

void SpriteFrameCache::reloadSheets()
{
    for (auto& [name, sheet] : m_sheets)
        load(name, sheet);
}

void SpriteFrameCache::clear()
{
    m_frames.clear();
    m_sheets.clear();
}

Ref<SpriteFrame> SpriteFrameCache::find(const std::string& name) const
{
    auto found = m_frames.find(name);
    return found == m_frames.end() ? nullptr : found->second;
}

Ref<SpriteFrame> SpriteFrameCache::get(const std::string& name) const
{
    Ref<SpriteFrame> frame = find(name);
    if (!frame)
        logWarning("no sprite sheet has the frame %s", name.c_str());
    return frame;
}

} // namespace engine
