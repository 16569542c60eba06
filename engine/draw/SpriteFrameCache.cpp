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

// The picture from which a list's frames are cut: the downloaded one, or else the packaged one, if it has the size that the
// list names.
Ref<Texture> pictureOf(const std::string& plist, const Dictionary& list, const std::string& file)
{
    auto fits = [size = list.get<Dictionary>("metadata")->text("size")](const Texture& texture) {
        return size.empty() || size == "{" + std::to_string(texture.getWidth()) + "," + std::to_string(texture.getHeight()) + "}";
    };
    Ref<Texture> texture = TextureCache::instance().add(file);
    if (texture && !fits(*texture))
        texture = TextureCache::instance().addPackaged(file);
    if (!texture || fits(*texture))
        return texture;
    logWarning("%s is for another picture than %s", plist.c_str(), file.c_str());
    return nullptr;
}

std::map<std::string, Ref<SpriteFrame>> cutOut(
    const std::string& plist, const Dictionary::Entries& descriptions, const Ref<Texture>& texture)
{
    std::map<std::string, Ref<SpriteFrame>> frames;
    for (const auto& [name, description] : descriptions) {
        auto* frame = as<Dictionary>(description);
        if (std::optional<Rect> rect = frame ? readRect(frame->text("frame")) : std::nullopt)
            frames[name] = make<SpriteFrame>(texture, *rect, name);
        else
            logWarning("%s: the frame %s has no place", plist.c_str(), name.c_str());
    }
    return frames;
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
    auto isLoaded = [this](const auto& frame) { return m_frames.contains(frame.first); };
    return !sheet.frames.empty() && std::all_of(sheet.frames.begin(), sheet.frames.end(), isLoaded);
}

// An update can bring a sheet's list without its picture, or the other way round. So each list is drawn with its own.
void SpriteFrameCache::load(const std::string& plist, Sheet& sheet)
{
    const std::vector<Ref<Dictionary>> lists = readLists(plist);
    if (lists.empty())
        return;
    auto fileOf = [&](const Dictionary& list) {
        return sheet.texture.empty() ? beside(plist, list.get<Dictionary>("metadata")->text("realTextureFileName")) : sheet.texture;
    };
    Ref<Texture> texture = pictureOf(plist, *lists.front(), fileOf(*lists.front()));
    if (!texture && lists.size() == 1)
        return;
    forgetFrames(sheet);
    if (texture)
        sheet.frames = cutOut(plist, lists.front()->get<Dictionary>("frames")->entries, texture);

    // Code relies on the packaged frames. So those that the downloaded list lacks are kept, unless another sheet has them now.
    Dictionary::Entries missing = lists.back()->get<Dictionary>("frames")->entries;
    std::erase_if(missing, [&](const auto& frame) { return sheet.frames.contains(frame.first) || m_frames.contains(frame.first); });
    if (lists.size() > 1 && !missing.empty())
        if (Ref<Texture> packaged = TextureCache::instance().addPackaged(fileOf(*lists.back())))
            sheet.frames.merge(cutOut(plist, missing, packaged));
    for (const auto& [name, frame] : sheet.frames)
        m_frames[name] = frame;
}

// Leaves out frames that another sheet has replaced since.
void SpriteFrameCache::forgetFrames(Sheet& sheet)
{
    for (const auto& [name, own] : std::exchange(sheet.frames, {}))
        if (auto found = m_frames.find(name); found != m_frames.end() && found->second == own)
            m_frames.erase(found);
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
