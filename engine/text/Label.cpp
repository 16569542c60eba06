/*
 * Puts off the work on a text until it is needed. A change drops the layout and marks the label
 * unpainted; asking for the size then builds a new layout, and asking for the texture paints it.
 * Painting uses the layout up, so layout() builds another when one is needed again.
 */
#include "engine/text/Label.h"

#include "engine/scene/Director.h"
#include "engine/text/ChangedTexts.h"
#include "engine/text/TextTexture.h"

namespace engine {

Ref<Label> Label::create(const std::string& text, const std::string& fontName, float fontSize, Size dimensions,
    HorizontalAlignment horizontal, VerticalAlignment vertical)
{
    return createNode<Label>(text, TextStyle { fontName, fontSize, dimensions, horizontal, vertical });
}

bool Label::init() { return init("", {}); }

bool Label::init(const std::string& text, const TextStyle& style)
{
    if (!Sprite::init())
        return false;
    m_text = text;
    m_style = style;
    textChanged();
    return true;
}

void Label::setString(const std::string& text) { change(m_text, text); }

void Label::textChanged()
{
    // Once a change has cleared m_painted, further ones before the next painting don't add the
    // label again.
    if (m_painted && isRunning())
        ChangedTexts::add(*this);
    m_layout = nullptr;
    m_painted = false;
    forgetContentSize();
}

const TextLayout& Label::layout() const
{
    if (!m_layout)
        m_layout = std::make_unique<TextLayout>(m_text, m_style);
    return *m_layout;
}

void Label::paint()
{
    // Set before the steps below, so that a call of getTexture() among them can't start a second
    // painting.
    m_painted = true;
    const Director& director = Director::instance();
    Image image = layout().paint(director.getViewScaleX(), director.getViewScaleY());
    Size size = m_layout->getSize();
    m_layout = nullptr;
    // Also an empty text gets a texture, since other code may ask for one.
    setTexture(make<TextTexture>(std::move(image), Size { std::max(size.width, 1.f), size.height }));
    Size kept = getContentSize(); // setContentSize may have set another size than the text's
    setTextureRect({ {}, size });
    setContentSize(kept);
}

const Ref<Texture>& Label::getTexture() const
{
    if (!m_painted)
        const_cast<Label*>(this)->paint();
    return Sprite::getTexture();
}

} // namespace engine
