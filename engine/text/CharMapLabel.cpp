/*
 * Draws a text as one quad per byte, each cut from a grid of equal cells in the sprite's texture.
 * Both init methods end in the same checks, which the divisions in draw rely on. setString only
 * stores the text and sets the content size; the quads are computed anew at each draw.
 */
#include "engine/text/CharMapLabel.h"

#include "engine/base/Log.h"
#include "engine/file/PropertyList.h"

namespace engine {

bool CharMapLabel::init(
    const std::string& text, const std::string& mapFile, unsigned cellWidth, unsigned cellHeight, unsigned firstCharacter)
{
    if (!initWithFile(mapFile) || !getTexture())
        return false;
    m_cell = { static_cast<float>(cellWidth), static_cast<float>(cellHeight) };
    Size map = getTexture()->getSize();
    // Guarantees at least one column and one row, so that draw never divides by zero.
    bool hasCells = cellWidth > 0 && cellHeight > 0 && m_cell.width <= map.width && m_cell.height <= map.height;
    if (!check(hasCells, "a character map has no cells of this size"))
        return false;
    m_firstCharacter = firstCharacter;
    setString(text);
    return true;
}

bool CharMapLabel::init(const std::string& text, const std::string& configurationFile)
{
    Ref<Dictionary> map = PropertyList::readDictionary(configurationFile);
    auto number = [&map](const char* key) { return static_cast<unsigned>(std::max(map->number(key), 0.)); };
    // The test of map comes first because number and text use it without a test of their own.
    return map && init(text, map->text("picture"), number("cellWidth"), number("cellHeight"), number("firstCharacter"));
}

void CharMapLabel::setString(const std::string& text)
{
    m_text = text;
    // Counts bytes, and characters without a cell take up a full cell's width as well.
    setContentSize(m_cell.width * static_cast<float>(text.size()), m_cell.height);
}

void CharMapLabel::draw(Renderer& renderer, const Transform& toWorld)
{
    if (m_text.empty() || getDisplayedOpacity() == 0)
        return;
    Texture& map = *getTexture();
    // Partial cells at the right and lower edges are cut off: a map 100 wide with cells of 30 has
    // 3 columns.
    const unsigned columns = static_cast<unsigned>(map.getSize().width / m_cell.width);
    const unsigned cells = columns * static_cast<unsigned>(map.getSize().height / m_cell.height);
    const Color4 color = getQuad()[0].color;
    Vertex* out = renderer.addQuads(m_text.size(), map, getBlendFunction(), *getShaderProgram());
    float x = 0;
    for (unsigned char character : m_text) {
        // unsigned, so that a character before the first one gets a number beyond all cells
        const unsigned cell = character - m_firstCharacter;
        // Room for every quad has been requested, so a character without a cell still fills its
        // four vertices, with no width.
        const float width = cell < cells ? m_cell.width : 0;
        // With 16 columns and 32 as first character, 'A' (65) is cell 33, in column 1 of row 2,
        // both counted from 0.
        const float left = static_cast<float>(cell % columns) * m_cell.width;
        const float top = static_cast<float>(cell / columns) * m_cell.height;
        // The corners run lower left, lower right, upper left, upper right. Texture rows count
        // from the top, so the lower corners take the cell's bottom edge, top + height.
        for (int corner = 0; corner < 4; ++corner) {
            const float right = corner % 2 ? width : 0;
            const float up = corner / 2 ? m_cell.height : 0;
            Point place = toWorld.apply(Point { x + right, up });
            *out++
                = { place.x, place.y, 0, color, (left + right) / map.getSize().width, (top + m_cell.height - up) / map.getSize().height };
        }
        x += m_cell.width;
    }
}

} // namespace engine
