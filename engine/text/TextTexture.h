#pragma once

#include "engine/text/TextPage.h"

namespace engine {

// The picture of a text. A TextSprite draws it from a page that many texts share; any other sprite uses it like a usual
// texture.
class TextTexture : public Texture {
public:
    using Texture::Texture;

    // The text's place on a shared page; null if the picture is too large for a page, or was already used like a usual
    // texture.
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
