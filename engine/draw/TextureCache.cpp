#include "engine/draw/TextureCache.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/file/Files.h"

namespace engine {

namespace {

std::string placeOf(const std::string& file) { return Files::instance().find(file).value_or(file); }

Ref<Texture> load(const std::string& file)
{
    auto content = Files::instance().read(file);
    if (!content)
        return nullptr;
    auto image = Image::decode(*content, file);
    return image ? make<Texture>(std::move(*image)) : nullptr;
}

} // namespace

TextureCache& TextureCache::instance()
{
    static auto* cache = new TextureCache;
    return *cache;
}

Ref<Texture> TextureCache::get(const std::string& file) const
{
    auto found = m_textures.find(placeOf(file));
    return found == m_textures.end() ? nullptr : found->second;
}

Ref<Texture> TextureCache::add(const std::string& file)
{
    Ref<Texture> texture = get(file);
    if (texture)
        return texture;
    texture = load(file);
    if (texture)
        set(file, texture);
    return texture;
}

void TextureCache::set(const std::string& file, const Ref<Texture>& texture) { m_textures[placeOf(file)] = texture; }

void TextureCache::remove(const std::string& file) { m_textures.erase(placeOf(file)); }

void TextureCache::addInBackground(const std::string& file, Callback<Texture*> done)
{
    pending("TextureCache::addInBackground");
    runOnMainThread([this, file, done] { done(add(file).get()); });
}

void TextureCache::remove(const Texture* texture)
{
    std::erase_if(m_textures, [texture](const auto& entry) { return entry.second == texture; });
}

void TextureCache::removeUnused()
{
    std::erase_if(m_textures, [](const auto& entry) { return entry.second->referenceCount() == 1; });
}

} // namespace engine
