#include "engine/draw/TextureCache.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/Worker.h"
#include "engine/file/Files.h"

#include <algorithm>
#include <vector>

namespace engine {

namespace {

constexpr std::size_t roomForUnused = 16 << 20; // bytes, enough for the pictures of some three screens

std::size_t bytesOf(const Texture& texture) { return static_cast<std::size_t>(texture.getWidth()) * texture.getHeight() * 4; }

// Whether a PNG or JPEG file lacks its last part. Such a picture can be read, but its lower rows are empty.
bool isCutShort(std::string_view content)
{
    return (content.starts_with("\x89PNG") && content.rfind("IEND") == content.npos)
        || (content.starts_with("\xFF\xD8") && content.rfind("\xFF\xD9") == content.npos);
}

Ref<Texture> load(const std::string& file, PixelFormat format, bool isPackaged = false)
{
    std::vector<std::string> versions = Files::instance().readVersions(file);
    if (versions.size() > 1 && (isPackaged || isCutShort(versions.front())))
        versions.erase(versions.begin());
    for (const std::string& content : versions)
        if (auto image = Image::decode(content, file))
            return make<Texture>(std::move(*image), Size {}, format);
    return nullptr;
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
    return found == m_textures.end() ? nullptr : found->second.texture;
}

Ref<Texture> TextureCache::add(const std::string& file) { return add(Files::instance().getAssetName(file), file, false); }

Ref<Texture> TextureCache::addPackaged(const std::string& file)
{
    return Files::instance().isDownloaded(file) ? add("packaged " + Files::instance().getAssetName(file), file, true) : add(file);
}

Ref<Texture> TextureCache::add(const std::string& name, const std::string& file, bool isPackaged)
{
    auto found = m_textures.find(name);
    if (found != m_textures.end()) {
        found->second.lastUse = ++m_uses;
        return found->second.texture;
    }
    Ref<Texture> texture = load(file, Texture::getDefaultFormat(), isPackaged);
    if (texture) {
        m_textures[name] = { texture, ++m_uses };
        makeRoom();
    }
    return texture;
}

void TextureCache::makeRoom()
{
    std::size_t taken = 0;
    std::vector<decltype(m_textures)::iterator> unused;
    for (auto place = m_textures.begin(); place != m_textures.end(); ++place)
        if (place->second.isUnused() && place->second.lastUse) {
            taken += bytesOf(*place->second.texture);
            unused.push_back(place);
        }
    std::ranges::sort(unused, {}, [](const auto& place) { return place->second.lastUse; });
    for (auto place = unused.begin(); place != unused.end() && taken > roomForUnused; ++place) {
        taken -= bytesOf(*(*place)->second.texture);
        m_textures.erase(*place);
    }
}

void TextureCache::set(const std::string& file, const Ref<Texture>& texture)
{
    m_textures[Files::instance().getAssetName(file)] = { texture };
}

void TextureCache::remove(const std::string& file) { m_textures.erase(Files::instance().getAssetName(file)); }

void TextureCache::addInBackground(const std::string& file, Callback<Texture*> done)
{
    static auto* worker = new Worker; // never deleted, since the process may end while a picture is being decoded
    if (Ref<Texture> texture = get(file)) {
        runOnMainThread([texture, done] { done(texture.get()); });
        return;
    }
    // The worker moves the callback on to the main thread and keeps no copy, since the objects that the callback holds
    // may only be deleted on the main thread.
    worker->add([this, file, done, format = Texture::getDefaultFormat()]() mutable {
        runOnMainThread([this, file, done = std::move(done), loaded = load(file, format)] {
            Ref<Texture> known = get(file); // add() may have loaded the picture in the meantime
            if (!known && loaded)
                set(file, loaded);
            done(known ? known.get() : loaded.get());
        });
    });
}

void TextureCache::report() const
{
    for (const auto& [path, kept] : m_textures)
        logInfo("%s: %d x %d, used by %d", path.c_str(), kept.texture->getWidth(), kept.texture->getHeight(),
            kept.texture->referenceCount() - 1);
    logInfo("%zu textures are kept", m_textures.size());
}

} // namespace engine
