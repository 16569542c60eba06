#include "engine/draw/TextureCache.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/Worker.h"
#include "engine/file/Files.h"

namespace engine {

namespace {

Ref<Texture> load(const std::string& file, PixelFormat format)
{
    auto content = Files::instance().read(file);
    if (!content)
        return nullptr;
    auto image = Image::decode(*content, file);
    return image ? make<Texture>(std::move(*image), Size {}, format) : nullptr;
}

} // namespace

TextureCache& TextureCache::instance()
{
    static auto* cache = new TextureCache;
    return *cache;
}

Ref<Texture> TextureCache::get(const std::string& file) const
{
    auto found = m_textures.find(Files::instance().getAssetName(file));
    return found == m_textures.end() ? nullptr : found->second;
}

Ref<Texture> TextureCache::add(const std::string& file)
{
    Ref<Texture> texture = get(file);
    if (texture)
        return texture;
    texture = load(file, Texture::getDefaultFormat());
    if (texture)
        set(file, texture);
    return texture;
}

void TextureCache::set(const std::string& file, const Ref<Texture>& texture) { m_textures[Files::instance().getAssetName(file)] = texture; }

void TextureCache::remove(const std::string& file) { m_textures.erase(Files::instance().getAssetName(file)); }

void TextureCache::addInBackground(const std::string& file, Callback<Texture*> done)
{
    static auto* worker = new Worker; // the process may end while a picture is being decoded
    if (Ref<Texture> texture = get(file)) {
        runOnMainThread([texture, done] { done(texture.get()); });
        return;
    }
    // The worker keeps nothing that it hands over: what the callback owns may only end on the main thread.
    worker->add([this, file, done, format = Texture::getDefaultFormat()]() mutable {
        runOnMainThread([this, file, done = std::move(done), loaded = load(file, format)] {
            Ref<Texture> known = get(file); // someone may have been faster
            if (!known && loaded)
                set(file, loaded);
            done(known ? known.get() : loaded.get());
        });
    });
}

void TextureCache::remove(const Texture* texture)
{
    std::erase_if(m_textures, [texture](const auto& entry) { return entry.second == texture; });
}

void TextureCache::removeUnused()
{
    std::erase_if(m_textures, [](const auto& entry) { return entry.second->referenceCount() == 1; });
}

void TextureCache::report() const
{
    for (const auto& [path, texture] : m_textures)
        logInfo("%s: %d x %d, used by %d", path.c_str(), texture->getWidth(), texture->getHeight(), texture->referenceCount() - 1);
    logInfo("%zu textures are kept", m_textures.size());
}

} // namespace engine
