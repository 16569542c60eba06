#pragma once

#include "engine/draw/Sprite.h"

namespace engine {

// Shows a text with letters from a picture. The picture consists of equally large cells in rows, in the order of the
// characters' codes. A character without a cell leaves a gap.
class CharMapLabel : public Sprite {
public:
    using Sprite::init;
    bool init(const std::string& text, const std::string& mapFile, unsigned cellWidth, unsigned cellHeight, unsigned firstCharacter);
    // Reads "picture", "cellWidth", "cellHeight" and "firstCharacter" from a property list.
    bool init(const std::string& text, const std::string& configurationFile);

    const std::string& getString() const { return m_text; }
    void setString(const std::string& text);

    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    std::string m_text;
    Size m_cell;
    unsigned m_firstCharacter = 0;
};

} // namespace engine
