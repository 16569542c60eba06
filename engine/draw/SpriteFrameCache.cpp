#include "engine/draw/SpriteFrameCache.h"

#include "engine/base/Log.h"

namespace engine {

SpriteFrameCache& SpriteFrameCache::instance()
{
    static auto* cache = new SpriteFrameCache;
    return *cache;
}

void SpriteFrameCache::addSheet(const std::string&) { pending("SpriteFrameCache::addSheet"); }

void SpriteFrameCache::removeSheet(const std::string& plist)
{
    auto sheet = m_sheets.find(plist);
    if (sheet == m_sheets.end())
        return;
    for (const std::string& frame : sheet->second)
        m_frames.erase(frame);
    m_sheets.erase(sheet);
}

void SpriteFrameCache::removeUnused()
{
    std::erase_if(m_frames, [](const auto& entry) { return entry.second->referenceCount() == 1; });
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
