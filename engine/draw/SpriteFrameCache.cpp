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

// "{{1,2},{30,40}}"
std::optional<Rect> readRect(const std::string& text)
{
    Rect rect;
    int read = std::sscanf(text.c_str(), "{{%f,%f},{%f,%f}}", &rect.origin.x, &rect.origin.y, &rect.size.width, &rect.size.height);
    return read == 4 ? std::optional(rect) : std::nullopt;
}

} // namespace

SpriteFrameCache& SpriteFrameCache::instance()
{
    static auto* cache = new SpriteFrameCache;
    return *cache;
}

void SpriteFrameCache::addSheet(const std::string& plist, const std::string& textureFile)
{
    std::string path = Files::instance().find(plist).value_or(plist);
    if (m_sheets.contains(path))
        return;
    Ref<Dictionary> sheet = PropertyList::readDictionary(path);
    if (!sheet)
        return;
    auto* frames = sheet->get<Dictionary>("frames");
    auto* metadata = sheet->get<Dictionary>("metadata");
    if (!frames || !metadata) {
        logWarning("%s lists no frames", plist.c_str());
        return;
    }
    Ref<Texture> texture
        = TextureCache::instance().add(textureFile.empty() ? beside(path, metadata->text("realTextureFileName")) : textureFile);
    if (!texture)
        return;
    std::set<std::string>& names = m_sheets[path];
    for (const auto& [name, description] : frames->entries) {
        auto* frame = as<Dictionary>(description);
        std::optional<Rect> rect = frame ? readRect(frame->text("frame")) : std::nullopt;
        if (!rect) {
            logWarning("%s: the frame %s has no place", plist.c_str(), name.c_str());
            continue;
        }
        m_frames[name] = make<SpriteFrame>(texture, *rect, name);
        names.insert(name);
    }
}

void SpriteFrameCache::removeSheet(const std::string& plist)
{
    auto sheet = m_sheets.find(Files::instance().find(plist).value_or(plist));
    if (sheet == m_sheets.end())
        return;
    for (const std::string& frame : sheet->second)
        m_frames.erase(frame);
    m_sheets.erase(sheet);
    forgetIncompleteSheets(); // others may have had a frame of the same name
}

void SpriteFrameCache::removeUnused()
{
    std::erase_if(m_frames, [](const auto& entry) { return entry.second->referenceCount() == 1; });
    forgetIncompleteSheets();
}

// A sheet that has lost a frame can be loaded again.
void SpriteFrameCache::forgetIncompleteSheets()
{
    std::erase_if(m_sheets, [this](const auto& sheet) {
        return !std::all_of(sheet.second.begin(), sheet.second.end(), [this](const std::string& name) { return m_frames.contains(name); });
    });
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
