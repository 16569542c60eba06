#include "engine/text/TextLayout.h"

#include "engine/text/FontBook.h"

#include <pango/pangocairo.h>

#include <map>

namespace engine {

namespace {

// Not every graphics card takes larger textures.
constexpr int maxPixels = 8192;
constexpr float maxPoints = 4096;

// The height of a line, and how far its baseline lies below its top, in points.
struct LineBox {
    float height = 0;
    float baseline = 0;
};

constexpr const char* tallLetters = "ẤÅ舰🚢";
// Fonts are measured at this size only, since each further size would load them again and delay a frame.
constexpr float measuredSize = 1000;

float toPoints(int units) { return static_cast<float>(units) / PANGO_SCALE; }

// How far letters of the size measuredSize reach above and below the line they stand on
struct FontReach {
    float ascent = 0;
    float descent = 0;
    float inkAscent = 0; // how far the letters of `tallLetters` reach up
    float inkDescent = 0;
};

FontReach measureFont(const std::string& fontName)
{
    PangoFontDescription* description = FontBook::describe(fontName, measuredSize);
    FontReach reach;
    if (PangoFont* font = pango_context_load_font(FontBook::context(), description)) {
        PangoFontMetrics* metrics = pango_font_get_metrics(font, nullptr);
        reach.ascent = toPoints(pango_font_metrics_get_ascent(metrics));
        reach.descent = toPoints(pango_font_metrics_get_descent(metrics));
        pango_font_metrics_unref(metrics);
        g_object_unref(font);

        // Measures tall letters, since some fonts leave no room for accents, and no font knows how high the letters are
        // that other fonts lend it.
        PangoLayout* layout = pango_layout_new(FontBook::context());
        pango_layout_set_font_description(layout, description);
        pango_layout_set_text(layout, tallLetters, -1);
        PangoRectangle ink;
        pango_layout_line_get_extents(pango_layout_get_line_readonly(layout, 0), &ink, nullptr);
        g_object_unref(layout);
        reach.inkAscent = toPoints(PANGO_ASCENT(ink));
        reach.inkDescent = toPoints(PANGO_DESCENT(ink));
    }
    pango_font_description_free(description);
    return reach;
}

LineBox lineOf(const std::string& fontName, float fontSize)
{
    thread_local std::map<std::string, FontReach> fonts;
    auto [font, isNew] = fonts.try_emplace(fontName);
    if (isNew)
        font->second = measureFont(fontName);
    const FontReach& reach = font->second;
    const float scale = fontSize / measuredSize;
    const float baseline = std::max(std::round(reach.ascent * scale), std::ceil(reach.inkAscent * scale));
    return { std::max(std::ceil(reach.ascent * scale + reach.descent * scale), baseline + std::ceil(reach.inkDescent * scale)), baseline };
}

bool hasLatinLetters(std::string_view text)
{
    return std::ranges::any_of(text, [](char c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); });
}

// Cairo's pixels begin with blue, textures with red.
void swapRedAndBlue(std::vector<std::uint8_t>& pixels)
{
    for (std::size_t i = 0; i < pixels.size(); i += 4)
        std::swap(pixels[i], pixels[i + 2]);
}

} // namespace

struct TextLayout::Lines {
    PangoLayout* layout = pango_layout_new(FontBook::context());
    LineBox box;
    float top = 0; // distance from the picture's top to the first line, in points

    ~Lines() { g_object_unref(layout); }
    void draw(cairo_t* canvas) const;
};

void TextLayout::Lines::draw(cairo_t* canvas) const
{
    PangoLayoutIter* line = pango_layout_get_iter(layout);
    float y = top + box.baseline;
    do {
        PangoRectangle place;
        pango_layout_iter_get_line_extents(line, nullptr, &place);
        cairo_move_to(canvas, static_cast<double>(place.x) / PANGO_SCALE, y);
        pango_cairo_show_layout_line(canvas, pango_layout_iter_get_line_readonly(line));
        y += box.height;
    } while (pango_layout_iter_next_line(line));
    pango_layout_iter_free(line);
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style)
    : m_lines(std::make_unique<Lines>())
{
    PangoLayout* layout = m_lines->layout;
    PangoFontDescription* description = FontBook::describe(style.fontName, style.fontSize);
    m_lines->box = lineOf(style.fontName, toPoints(pango_font_description_get_size(description)));
    pango_layout_set_font_description(layout, description);
    pango_font_description_free(description);

    // A text with Latin letters runs from left to right, even if it begins with a name in Arabic or Hebrew.
    if (hasLatinLetters(text))
        pango_layout_set_auto_dir(layout, FALSE);
    char* valid = g_utf8_make_valid(text.data(), static_cast<gssize>(text.size()));
    pango_layout_set_text(layout, valid, -1);
    g_free(valid);

    constexpr PangoAlignment alignments[] = { PANGO_ALIGN_LEFT, PANGO_ALIGN_CENTER, PANGO_ALIGN_RIGHT };
    pango_layout_set_alignment(layout, alignments[static_cast<int>(style.horizontal)]);
    pango_layout_set_wrap(layout, PANGO_WRAP_WORD_CHAR);
    if (style.dimensions.width > 0)
        pango_layout_set_width(layout, static_cast<int>(style.dimensions.width * PANGO_SCALE));

    int width = 0;
    pango_layout_get_size(layout, &width, nullptr);
    float height = m_lines->box.height * static_cast<float>(pango_layout_get_line_count(layout));
    auto side = [](float wanted, float needed) { return std::min(wanted > 0 ? wanted : needed, maxPoints); };
    m_size.width = side(style.dimensions.width, std::ceil(static_cast<float>(width) / PANGO_SCALE));
    m_size.height = side(style.dimensions.height, height);

    constexpr float shares[] = { 0, 0.5f, 1 };
    // If the text is too high, its beginning shows.
    m_lines->top = std::floor(std::max(m_size.height - height, 0.f) * shares[static_cast<int>(style.vertical)]);
}

TextLayout::~TextLayout() = default;

Image TextLayout::paint(float pixelsPerPointX, float pixelsPerPointY) const
{
    auto pixels = [](float points, float scale) { return std::clamp(static_cast<int>(std::lround(points * scale)), 1, maxPixels); };
    Image image { pixels(m_size.width, pixelsPerPointX), pixels(m_size.height, pixelsPerPointY), {} };
    image.pixels.resize(static_cast<std::size_t>(image.width) * image.height * 4);
    cairo_surface_t* surface
        = cairo_image_surface_create_for_data(image.pixels.data(), CAIRO_FORMAT_ARGB32, image.width, image.height, image.width * 4);
    cairo_t* canvas = cairo_create(surface);
    cairo_scale(canvas, pixelsPerPointX, pixelsPerPointY);
    cairo_set_source_rgb(canvas, 1, 1, 1);
    m_lines->draw(canvas);
    cairo_destroy(canvas);
    cairo_surface_destroy(surface);
    swapRedAndBlue(image.pixels);
    return image;
}

} // namespace engine
