#include "engine/text/Label.h"

#include "engine/scene/Director.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <cmath>
#include <cstring>

namespace engine {

namespace {

struct Free {
    void operator()(PangoLayout* layout) const { g_object_unref(layout); }
    void operator()(PangoContext* context) const { g_object_unref(context); }
    void operator()(PangoFontDescription* font) const { pango_font_description_free(font); }
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* canvas) const { cairo_destroy(canvas); }
};
template <class T> using Handle = std::unique_ptr<T, Free>;

constexpr int largestPicture = 4096; // what every graphics card takes

PangoFontDescription* describe(std::string font, float size)
{
    constexpr std::string_view bold = "-Bold";
    bool isBold = font.ends_with(bold);
    if (isBold)
        font.resize(font.size() - bold.size());
    PangoFontDescription* description = pango_font_description_new();
    pango_font_description_set_family(description, (font + ",sans-serif").c_str());
    pango_font_description_set_weight(description, isBold ? PANGO_WEIGHT_BOLD : PANGO_WEIGHT_NORMAL);
    pango_font_description_set_absolute_size(description, static_cast<double>(size) * PANGO_SCALE);
    return description;
}

PangoContext* sharedContext()
{
    static thread_local Handle<PangoContext> context(pango_font_map_create_context(pango_cairo_font_map_get_default()));
    return context.get();
}

std::string validUtf8(const std::string& text)
{
    if (g_utf8_validate(text.data(), static_cast<gssize>(text.size()), nullptr))
        return text;
    std::unique_ptr<char, decltype(&g_free)> valid(g_utf8_make_valid(text.data(), static_cast<gssize>(text.size())), g_free);
    return valid.get();
}

// Cairo keeps blue first.
void swapRedAndBlue(std::vector<std::uint8_t>& pixels)
{
    for (std::size_t i = 0; i < pixels.size(); i += 4)
        std::swap(pixels[i], pixels[i + 2]);
}

} // namespace

// The text with every letter in its place.
class Label::Shaped {
public:
    explicit Shaped(const Label& label)
        : m_layout(pango_layout_new(sharedContext()))
        , m_dimensions(label.m_dimensions)
        , m_vertical(label.m_vertical)
    {
        static constexpr PangoAlignment alignments[] = { PANGO_ALIGN_LEFT, PANGO_ALIGN_CENTER, PANGO_ALIGN_RIGHT };
        Handle<PangoFontDescription> font(describe(label.m_font, label.m_fontSize));
        std::string text = validUtf8(label.m_text);
        pango_layout_set_font_description(m_layout.get(), font.get());
        pango_layout_set_text(m_layout.get(), text.data(), static_cast<int>(text.size()));
        pango_layout_set_alignment(m_layout.get(), alignments[static_cast<int>(label.m_horizontal)]);
        if (m_dimensions.width > 0) {
            pango_layout_set_width(m_layout.get(), static_cast<int>(m_dimensions.width * PANGO_SCALE));
            pango_layout_set_wrap(m_layout.get(), PANGO_WRAP_WORD_CHAR);
        }
    }

    Size getSize() const
    {
        int width = 0;
        int height = 0;
        pango_layout_get_pixel_size(m_layout.get(), &width, &height);
        return { m_dimensions.width > 0 ? std::ceil(m_dimensions.width) : static_cast<float>(width),
            m_dimensions.height > 0 ? std::ceil(m_dimensions.height) : static_cast<float>(height) };
    }

    Image paint(float pixelsPerPoint) const
    {
        Size size = getSize();
        Image image { std::clamp(static_cast<int>(std::ceil(size.width * pixelsPerPoint)), 1, largestPicture),
            std::clamp(static_cast<int>(std::ceil(size.height * pixelsPerPoint)), 1, largestPicture), {} };
        image.pixels.resize(static_cast<std::size_t>(image.width) * image.height * 4);
        Handle<cairo_surface_t> surface(
            cairo_image_surface_create_for_data(image.pixels.data(), CAIRO_FORMAT_ARGB32, image.width, image.height, image.width * 4));
        Handle<cairo_t> canvas(cairo_create(surface.get()));
        cairo_scale(canvas.get(), pixelsPerPoint, pixelsPerPoint);
        cairo_set_source_rgb(canvas.get(), 1, 1, 1);
        cairo_move_to(canvas.get(), 0, getOffset());
        pango_cairo_show_layout(canvas.get(), m_layout.get());
        cairo_surface_flush(surface.get());
        swapRedAndBlue(image.pixels);
        return image;
    }

private:
    // From the upper edge down to the text
    double getOffset() const
    {
        int height = 0;
        pango_layout_get_pixel_size(m_layout.get(), nullptr, &height);
        double room = m_dimensions.height > 0 ? m_dimensions.height - static_cast<float>(height) : 0;
        return m_vertical == VerticalAlignment::Top ? 0 : m_vertical == VerticalAlignment::Center ? std::floor(room / 2) : room;
    }

    Handle<PangoLayout> m_layout;
    Size m_dimensions;
    VerticalAlignment m_vertical;
};

Label::Label() = default;
Label::~Label() = default;

Ref<Label> Label::create(
    const std::string& text, const std::string& font, float fontSize, Size dimensions, HorizontalAlignment horizontal, VerticalAlignment vertical)
{
    auto label = createNode<Label>();
    label->m_text = text;
    label->m_font = font;
    label->m_fontSize = fontSize;
    label->m_dimensions = dimensions;
    label->m_horizontal = horizontal;
    label->m_vertical = vertical;
    label->forget();
    return label;
}

void Label::forget()
{
    m_shaped = nullptr;
    m_painted = false;
    forgetContentSize();
}

const Label::Shaped& Label::shape() const
{
    if (!m_shaped)
        m_shaped = std::make_unique<Shaped>(*this);
    return *m_shaped;
}

Size Label::findContentSize() const
{
    return shape().getSize();
}

void Label::paint()
{
    if (m_painted)
        return;
    m_painted = true;
    Director& director = Director::instance();
    float pixelsPerPoint = std::max({ director.getViewScaleX(), director.getViewScaleY(), 1.f });
    auto texture = make<Texture>(shape().paint(pixelsPerPoint));
    texture->setPixelsPerPoint(pixelsPerPoint);
    m_shaped = nullptr;
    Size size = getContentSize();
    setTexture(texture);
    setTextureRect({ {}, size });
}

const Ref<Texture>& Label::getTexture() const
{
    const_cast<Label*>(this)->paint();
    return Sprite::getTexture();
}

void Label::draw(Renderer& renderer, const Transform& toWorld)
{
    if (m_text.empty())
        return;
    paint();
    Sprite::draw(renderer, toWorld);
}

} // namespace engine
