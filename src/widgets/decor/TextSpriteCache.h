#pragma once

#include "client/TimerEvent.h"
#include "engine/text/TextSprite.h"

#include <map>
#include <string>
#include <tuple>

// Keeps the pictures of texts that are often shown, such as single letters and names on the map. Each text is painted
// once in white; the sprites that show it add the colour. Pictures that no sprite uses are removed.
class TextSpriteCache : public engine::Object, public client::TimerListener {
public:
    static TextSpriteCache* sharedSpriteCache();
    static void purgeSharedSpriteCache();
    ~TextSpriteCache() override;

    // Returns a new sprite at each call; only the picture is shared.
    engine::Ref<engine::Sprite> getTextSprite(const std::string& text, const std::string& font, float size, engine::Color3 color = {});
    void onTimer(client::TimerEvent& event) override;
    std::size_t size() const { return m_textures.size(); }

private:
    using Key = std::tuple<std::string, std::string, float>;

    static engine::Ref<TextSpriteCache>& shared();

    std::map<Key, engine::Ref<engine::Texture>> m_textures;
};
