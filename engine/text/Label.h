#pragma once

#include "engine/draw/Sprite.h"

#include <memory>
#include <string>

namespace engine {

enum class HorizontalAlignment { Left, Center, Right };
enum class VerticalAlignment { Top, Center, Bottom };

// A text. It is drawn in white into a texture of its own, so that a colour costs nothing and other sprites
// can share the picture. Shaping waits until someone asks for the size or the picture.
//
// The text may be any bytes; what is no UTF-8 shows as replacement signs.
class Label : public Sprite {
public:
    // Sizes are in points. With a width the text wraps, with a height it is aligned within it and cut off below.
    static Ref<Label> create(const std::string& text = {}, const std::string& font = "Helvetica", float fontSize = 12, Size dimensions = {},
        HorizontalAlignment horizontal = HorizontalAlignment::Center, VerticalAlignment vertical = VerticalAlignment::Top);
    Label();
    ~Label() override;

    const std::string& getString() const { return m_text; }
    void setString(const std::string& text) { change(m_text, text); }
    const std::string& getFontName() const { return m_font; }
    void setFontName(const std::string& font) { change(m_font, font); }
    float getFontSize() const { return m_fontSize; }
    void setFontSize(float size) { change(m_fontSize, size); }
    Size getDimensions() const { return m_dimensions; }
    void setDimensions(Size size) { change(m_dimensions, size); }
    void setHorizontalAlignment(HorizontalAlignment alignment) { change(m_horizontal, alignment); }
    void setVerticalAlignment(VerticalAlignment alignment) { change(m_vertical, alignment); }

    const Ref<Texture>& getTexture() const override;
    void draw(Renderer& renderer, const Transform& toWorld) override;

protected:
    Size findContentSize() const override;

private:
    class Shaped;

    template <class T> void change(T& member, const T& value)
    {
        if (member == value)
            return;
        member = value;
        forget();
    }
    void forget();
    const Shaped& shape() const;
    void paint();

    std::string m_text;
    std::string m_font;
    float m_fontSize = 0;
    Size m_dimensions;
    HorizontalAlignment m_horizontal = HorizontalAlignment::Center;
    VerticalAlignment m_vertical = VerticalAlignment::Top;
    mutable std::unique_ptr<Shaped> m_shaped; // from the first question until the picture is there
    bool m_painted = false;
};

} // namespace engine
