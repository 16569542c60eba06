#pragma once

#include "engine/text/TextPage.h"

namespace engine {

// The picture of a text. Text sprites draw it from the page that it shares with others; whoever else shows
// it uses it as any texture.
class TextTexture : public Texture {
public:
    using Texture::Texture;

    // Null where the picture has no page, because it is too large or was already used as any texture.
    const TextPage::Spot* getSpot()
    {
        if (!m_spot)
            m_spot = TextPage::add(getImage());
        return m_spot.get();
    }

private:
    std::unique_ptr<TextPage::Spot> m_spot;
};

} // namespace engine
