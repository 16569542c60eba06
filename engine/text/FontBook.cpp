/*
 * Turns font names into descriptions for Pango and prepares the context in which texts are laid
 * out. A name with a font file's ending leads to that file, which is registered with Fontconfig
 * once and then known by the name found inside it; other names count as font families. Contexts
 * are kept per thread, while the names of registered files are shared between threads under a
 * lock.
 */
#include "engine/text/FontBook.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "engine/text/Fonts.h"

#include <fontconfig/fontconfig.h>
#include <pango/pangocairo.h>
#include <pango/pangofc-fontmap.h>

#include <mutex>

namespace engine {

namespace {

constexpr float largestSize = 1000; // points; a size that can't be drawn would spoil the font for all other texts

// Adds a font file and returns the font's name for Pango, or an empty text if the file holds no font.
std::string addFile(const std::string& name)
{
    auto path = Files::instance().find(name);
    auto* file = path ? reinterpret_cast<const FcChar8*>(path->c_str()) : nullptr;
    int faces = 0;
    // Asks for face 0, so the first font of a collection gives the name.
    FcPattern* face = file ? FcFreeTypeQuery(file, 0, nullptr, &faces) : nullptr;
    if (!face) {
        logError("%s is no font file", name.c_str());
        return {};
    }
    // FALSE leaves out the size, which describe sets itself.
    PangoFontDescription* description = pango_fc_font_description_from_pattern(face, FALSE);
    char* text = pango_font_description_to_string(description);
    std::string result = text;
    g_free(text);
    pango_font_description_free(description);
    FcPatternDestroy(face);
    // Null means the current configuration. file points into path, which lives until the function
    // returns.
    FcConfigAppFontAddFile(nullptr, file);
    // Makes Pango drop what it has cached from the old configuration; otherwise it might not find
    // the new font.
    pango_fc_font_map_config_changed(PANGO_FC_FONT_MAP(pango_cairo_font_map_get_default()));
    return result;
}

const std::string& fontInFile(const std::string& name)
{
    // The lock is held while the file is added, so two threads can't register the same file twice.
    // An empty result is kept too, so a bad file is tried and logged once. The returned reference
    // stays valid without the lock, because no entry is ever removed or changed and map nodes
    // don't move.
    static std::mutex mutex;
    static std::map<std::string, std::string> fonts;
    std::lock_guard lock(mutex);
    auto found = fonts.find(name);
    if (found == fonts.end())
        found = fonts.emplace(name, addFile(name)).first;
    return found->second;
}

bool isFile(std::string_view name) { return name.ends_with(".ttf") || name.ends_with(".otf") || name.ends_with(".ttc"); }

} // namespace

PangoContext* FontBook::context()
{
    struct Unref {
        void operator()(PangoContext* context) const { g_object_unref(context); }
    };
    thread_local std::unique_ptr<PangoContext, Unref> context;
    // Set up on the thread's first call and freed when the thread ends; callers must not unref it.
    if (context)
        return context.get();
    context.reset(pango_font_map_create_context(pango_cairo_font_map_get_default()));
    // Without hinting, letters keep their widths, so that a text needs the same room on every screen.
    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    pango_cairo_context_set_font_options(context.get(), options);
    cairo_font_options_destroy(options);
    // Lets letters sit at fractions of a pixel, in line with the unhinted widths above.
    pango_context_set_round_glyph_positions(context.get(), FALSE);
    // Fixes the base direction to left to right.
    pango_context_set_base_dir(context.get(), PANGO_DIRECTION_LTR);
    return context.get();
}

PangoFontDescription* FontBook::describe(const std::string& fontName, float fontSize)
{
    constexpr std::string_view bold = "-Bold";
    // For a file, the description also carries the style and weight of its face; for a family name
    // it starts out empty.
    PangoFontDescription* description = pango_font_description_from_string(isFile(fontName) ? fontInFile(fontName).c_str() : "");
    const char* inFile = pango_font_description_get_family(description);
    // Copies the family, since inFile points into the description and would dangle once the family
    // is set below.
    std::string family = isFile(fontName) ? (inFile ? inFile : defaultFont) : fontName;
    if (family.ends_with(bold)) {
        // "Foo-Bold" becomes the family "Foo" with bold weight.
        family.resize(family.size() - bold.size());
        pango_font_description_set_weight(description, PANGO_WEIGHT_BOLD);
    }
    // If the font isn't known, Pango takes the default one.
    pango_font_description_set_family(description, (family + "," + defaultFont).c_str());
    // Pango counts in units of 1/1024, so a size of 20 becomes 20480. Sizes below 1 are raised to
    // 1.
    pango_font_description_set_absolute_size(description, std::clamp(fontSize, 1.f, largestSize) * PANGO_SCALE);
    return description;
}

bool FontBook::canWrite(const std::string& text)
{
    PangoLayout* layout = pango_layout_new(context());
    // -1 means that the text ends at its null byte.
    pango_layout_set_text(layout, text.c_str(), -1);
    // Laying out the text tries the fallback fonts too; a glyph counts as unknown if none of them
    // has it.
    bool knowsAll = pango_layout_get_unknown_glyphs_count(layout) == 0;
    g_object_unref(layout);
    return knowsAll;
}

} // namespace engine
