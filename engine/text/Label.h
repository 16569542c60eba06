#pragma once

#include "engine/text/TextLayout.h"
#include "engine/text/TextSprite.h"

namespace engine {

// Shows a text. It is laid out when its size is first asked for, and painted when it is first seen.
//
// The texture is white, so that a change of colour needs no new painting, and other sprites can share it.
class Label : public TextSprite {
public:
    static Ref<Label> create(const std::string& text = {}, const std::string& fontName = defaultFont, float fontSize = 12,
        Size dimensions = {}, HorizontalAlignment horizontal = HorizontalAlignment::Center,
        VerticalAlignment vertical = VerticalAlignment::Top);
    bool init() override;
    virtual bool init(const std::string& text, const TextStyle& style);

    const std::string& getString() const { return m_text; }
    virtual void setString(const std::string& text);

    const std::string& getFontName() const { return m_style.fontName; }
    void setFontName(const std::string& fontName) { change(m_style.fontName, fontName); }
    float getFontSize() const { return m_style.fontSize; }
    void setFontSize(float fontSize) { change(m_style.fontSize, fontSize); }
    // The text wraps at the width and is cut off at the height. If one of them is 0, the label is as wide or as high as
    // the text.
    Size getDimensions() const { return m_style.dimensions; }
    void setDimensions(Size dimensions) { change(m_style.dimensions, dimensions); }
    void setDimensions(float width, float height) { setDimensions(Size { width, height }); }
    void setHorizontalAlignment(HorizontalAlignment alignment) { change(m_style.horizontal, alignment); }
    void setVerticalAlignment(VerticalAlignment alignment) { change(m_style.vertical, alignment); }

    const Ref<Texture>& getTexture() const override;

protected:
    Size findContentSize() const override { return layout().getSize(); }

private:
    template <class T> void change(T& part, const T& value)
    {
        if (part == value)
            return;
        part = value;
        textChanged();
    }
    void textChanged();
    const TextLayout& layout() const;
    void paint();

    std::string m_text;
    TextStyle m_style;
    mutable std::unique_ptr<TextLayout> m_layout; // kept until the text is painted
    bool m_painted = true;
};

} // namespace engine
