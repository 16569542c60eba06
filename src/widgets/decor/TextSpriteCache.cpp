/*
 * Paints each combination of text, font and size once and lends the picture to any number of
 * sprites, while a timer drops pictures that are no longer in use. The shared cache and its timer
 * are created together at the first request, and again at the first one after a purge.
 */
#include "decor/TextSpriteCache.h"

#include "client/Timer.h"
#include "engine/text/Label.h"

using namespace engine;

namespace {
constexpr int cleanUpTimer = 1;
constexpr int cleanUpInterval = 5000; // in milliseconds
} // namespace

Ref<TextSpriteCache>& TextSpriteCache::shared()
{
    static auto* cache = new Ref<TextSpriteCache>; // never deleted, since textures can't be freed after the window has closed
    return *cache;
}

TextSpriteCache* TextSpriteCache::sharedSpriteCache()
{
    Ref<TextSpriteCache>& cache = shared();
    if (!cache) {
        cache = make<TextSpriteCache>();
        client::getTimer()->add({ cache.get(), cleanUpTimer, nullptr, cleanUpInterval });
    }
    return cache.get();
}

void TextSpriteCache::purgeSharedSpriteCache() { shared() = nullptr; }

TextSpriteCache::~TextSpriteCache() { client::getTimer()->remove(this); }

Ref<Sprite> TextSpriteCache::getTextSprite(const std::string& text, const std::string& font, float size, Color3 color)
{
    const std::string& shown = text.starts_with('\t') ? "    " : text;
    // Adds an empty entry if the key is new; as this is a reference, the assignment below fills
    // the map itself.
    Ref<Texture>& texture = m_textures[{ shown, font, size }];
    if (!texture)
        texture = Label::create(shown, font, size)->getTexture();
    Ref<Sprite> sprite = TextSprite::createWithTexture(texture);
    sprite->setColor(color);
    return sprite;
}

void TextSpriteCache::onTimer(client::TimerEvent& event)
{
    // A count of 1 means that the map's own reference is the last one.
    if (event.id == cleanUpTimer)
        std::erase_if(m_textures, [](const auto& entry) { return entry.second->referenceCount() == 1; });
}
