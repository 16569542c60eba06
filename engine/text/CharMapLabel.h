#pragma once

#include "engine/draw/Sprite.h"

namespace engine {

// A text whose letters are cells of a picture. The cells are equally large and stand in rows, in the
// order of their character codes; a character without a cell leaves a gap.
class CharMapLabel : public Sprite {
public:
    static Ref<CharMapLabel> create(
        const std::string& text, const std::string& mapFile, unsigned cellWidth, unsigned cellHeight, unsigned firstCharacter);
    // Reads all but the text from a property list: "picture", "cellWidth", "cellHeight" and "firstCharacter".
    static Ref<CharMapLabel> create(const std::string& text, const std::string& configurationFile);

    using Sprite::init;
    bool init(const std::string& text, const std::string& mapFile, unsigned cellWidth, unsigned cellHeight, unsigned firstCharacter);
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
