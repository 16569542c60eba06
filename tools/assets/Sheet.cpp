/*
 * Renders SVG pictures with librsvg into Cairo surfaces and encodes them in memory, either one
 * alone or many in one texture with a property list. For a sheet, the names are checked first,
 * then the pictures are packed, drawn at their places and listed. Packing, drawing and listing
 * share one index: a picture and its place have the same position in their vectors.
 */
#include "tools/assets/Sheet.h"

#include "engine/base/Values.h"
#include "engine/file/PropertyList.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <memory>
#include <numeric>
#include <set>

#include <cairo.h>
#include <librsvg/rsvg.h>

namespace assets {

namespace {

constexpr int comfortableTexture = 2048; // pixels; a texture that every phone can load
constexpr int largestTexture = 4096;

// Makes a C function that frees an object into a deleter type. A unique_ptr doesn't call its
// deleter for null, so a handle that couldn't be created needs no special case.
template <auto Free> struct Freed {
    template <class T> void operator()(T* object) const { Free(object); }
};
using Surface = std::unique_ptr<cairo_surface_t, Freed<cairo_surface_destroy>>;
using Context = std::unique_ptr<cairo_t, Freed<cairo_destroy>>;
using Svg = std::unique_ptr<RsvgHandle, Freed<g_object_unref>>;

// The top left corner of the picture itself, inside its margin, in pixels of the texture.
struct Place {
    int x = 0;
    int y = 0;
};

// Cairo clears a new image surface, so whatever no picture covers stays transparent.
Surface makeSurface(int width, int height) { return Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)); }

Surface render(const Picture& picture)
{
    // Both librsvg calls can share this error, because the second one runs only if the first one
    // succeeded and left it null.
    GError* error = nullptr;
    Svg svg(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(picture.svg.data()), picture.svg.size(), &error));
    Surface surface = makeSurface(picture.width, picture.height);
    Context context(cairo_create(surface.get()));
    // The drawing is fitted into this rectangle, which covers the whole surface, whatever size the
    // SVG itself states.
    RsvgRectangle view { 0, 0, static_cast<double>(picture.width), static_cast<double>(picture.height) };
    if (svg && rsvg_handle_render_document(svg.get(), context.get(), &view, &error))
        return surface;
    // The message has to be copied before g_clear_error frees it.
    std::string reason = error ? error->message : "no reason given";
    g_clear_error(&error);
    throw Fault(picture.name + " can't be drawn: " + reason);
}

std::string pngOf(cairo_surface_t* surface)
{
    std::string png;
    // Cairo hands over the PNG data piece by piece. The lambda captures nothing, so that it
    // converts to a C function pointer; the string travels through the target argument.
    auto append = [](void* target, const unsigned char* data, unsigned length) {
        static_cast<std::string*>(target)->append(reinterpret_cast<const char*>(data), length);
        return CAIRO_STATUS_SUCCESS;
    };
    if (cairo_surface_write_to_png_stream(surface, append, &png) != CAIRO_STATUS_SUCCESS)
        throw Fault("its picture can't be written");
    return png;
}

// For large pictures without transparent parts: the game reads them five times as fast from a JPEG file as from a PNG
// file.
std::string jpegOf(cairo_surface_t* surface)
{
    int width = cairo_image_surface_get_width(surface);
    int height = cairo_image_surface_get_height(surface);
    std::vector<guint8> pixels;
    pixels.reserve(static_cast<size_t>(width) * height * 3);
    for (int y = 0; y < height; ++y) {
        // Rows are found by the stride, as Cairo may pad them. A pixel is one 32-bit number with
        // alpha on top, so the shifts take red, green and blue in turn: 0xFF336699 gives 0x33,
        // 0x66, 0x99. Alpha is dropped.
        auto* row
            = reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface));
        for (int x = 0; x < width; ++x)
            for (int shift : { 16, 8, 0 })
                pixels.push_back(row[x] >> shift);
    }
    // The pixbuf uses the pixels without copying them, so the vector must outlive it; being
    // declared earlier, it is destroyed later.
    std::unique_ptr<GdkPixbuf, Freed<g_object_unref>> picture(
        gdk_pixbuf_new_from_data(pixels.data(), GDK_COLORSPACE_RGB, FALSE, 8, width, height, width * 3, nullptr, nullptr));
    gchar* content = nullptr;
    gsize size = 0;
    if (!gdk_pixbuf_save_to_buffer(picture.get(), &content, &size, "jpeg", nullptr, "quality", "93", nullptr))
        throw Fault("its picture can't be written");
    std::string jpeg(content, size);
    g_free(content);
    return jpeg;
}

// Places pictures in rows, the highest pictures first. A margin around each picture repeats the colours of its edge, so
// that no other colours mix in when the picture is drawn between the screen's pixels.
struct Packing {
    static constexpr int margin = 1;
    int width = 0;
    int height = 0;
    std::vector<Place> places;

    // Prefers a small area, and a square shape to a long one.
    double cost() const { return double(width) * height + std::pow(std::max(width, height), 2) / 4; }
};

// Fills rows from left to right and starts a new one below everything placed so far. The width
// must hold the widest picture with its margins. With a width of 100, pictures of 48x30, 48x20 and
// 10x10 need 50, 50 and 12 pixels: the first two fill a row, and the third goes to (1, 33).
Packing packRows(const std::vector<Picture>& pictures, const std::vector<size_t>& order, int width)
{
    Packing packing { width, 0, std::vector<Place>(pictures.size()) };
    int x = 0;
    int row = 0;
    for (size_t index : order) {
        int needed = pictures[index].width + 2 * Packing::margin;
        if (x + needed > width) {
            x = 0;
            row = packing.height;
        }
        packing.places[index] = { x + Packing::margin, row + Packing::margin };
        x += needed;
        packing.height = std::max(packing.height, row + pictures[index].height + 2 * Packing::margin);
    }
    return packing;
}

Packing pack(const std::vector<Picture>& pictures)
{
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), 0);
    // A stable sort keeps pictures of equal height in their given order, so the same input gives
    // the same sheet.
    std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) { return pictures[a].height > pictures[b].height; });
    int widest = 0;
    for (const Picture& picture : pictures)
        widest = std::max(widest, picture.width + 2 * Packing::margin);

    Packing best = packRows(pictures, order, widest);
    // Tries wider and wider textures. As long as the best one is too high to be comfortable, any
    // lower one replaces it; after that, only one that also fits and costs less. At equal area the
    // square wins: 1024x1024 costs 1310720, 2048x512 costs 2097152. If a picture alone is wider
    // than the comfortable size, the loop doesn't run and the first packing stays.
    for (int width = widest; width <= comfortableTexture; width += 16) {
        Packing packing = packRows(pictures, order, width);
        if (best.height > comfortableTexture ? packing.height < best.height
                                             : packing.height <= comfortableTexture && packing.cost() < best.cost())
            best = std::move(packing);
    }
    // A sheet above the comfortable size is still accepted up to this limit, for example at a
    // height of 3000.
    if (best.width > largestTexture || best.height > largestTexture)
        throw Fault("its pictures need " + std::to_string(best.width) + " x " + std::to_string(best.height) + " pixels; split the sheet");
    return best;
}

std::string pair(int a, int b) { return "{" + std::to_string(a) + "," + std::to_string(b) + "}"; }

std::string listOf(const std::vector<Picture>& pictures, const Packing& packing, const std::string& textureName)
{
    using engine::Dictionary, engine::make;
    auto frames = make<Dictionary>();
    for (size_t i = 0; i < pictures.size(); ++i) {
        std::string size = pair(pictures[i].width, pictures[i].height);
        auto frame = make<Dictionary>();
        // The rectangle leaves out the margin: a picture of 64x32 at (1, 1) gives
        // "{{1,1},{64,32}}". Pictures are neither trimmed nor turned, so the offset is zero and
        // the source size equals the frame's size.
        frame->set("frame", "{" + pair(packing.places[i].x, packing.places[i].y) + "," + size + "}");
        frame->set("offset", "{0,0}");
        frame->set("rotated", make<engine::Bool>(false));
        frame->set("sourceColorRect", "{{0,0}," + size + "}");
        frame->set("sourceSize", size);
        frames->set(pictures[i].name, frame);
    }
    auto metadata = make<Dictionary>();
    metadata->set("format", make<engine::Integer>(2));
    metadata->set("realTextureFileName", textureName);
    metadata->set("size", pair(packing.width, packing.height));
    metadata->set("textureFileName", textureName);
    return engine::PropertyList::print(Dictionary({ { "frames", frames }, { "metadata", metadata } }));
}

} // namespace

std::string drawPicture(const Picture& picture, const std::string& ending)
{
    Surface surface = render(picture);
    // The ending is compared exactly, with its dot, so ".JPG" gives a PNG file.
    return ending == ".jpg" ? jpegOf(surface.get()) : pngOf(surface.get());
}

std::vector<File> drawSheet(const std::vector<Picture>& pictures, const std::string& textureName, const std::string& listName)
{
    std::set<std::string> names;
    for (const Picture& picture : pictures) {
        // The names are the keys of the frame list, where two pictures with one name couldn't be
        // told apart.
        if (!names.insert(picture.name).second)
            throw Fault(picture.name + " stands there twice");
    }

    Packing packing = pack(pictures);
    Surface texture = makeSurface(packing.width, packing.height);
    Context context(cairo_create(texture.get()));
    for (size_t i = 0; i < pictures.size(); ++i) {
        Surface surface = render(pictures[i]);
        auto [x, y] = packing.places[i];
        cairo_set_source_surface(context.get(), surface.get(), x, y);
        // Setting the source creates a new pattern, so extend and filter must be set again for
        // each picture. Padding repeats the edge pixels into the margin, and the nearest filter
        // copies pixels without blending. A picture of 64x32 at (1, 1) thus fills 66x34 pixels
        // from (0, 0).
        cairo_pattern_set_extend(cairo_get_source(context.get()), CAIRO_EXTEND_PAD);
        cairo_pattern_set_filter(cairo_get_source(context.get()), CAIRO_FILTER_NEAREST);
        cairo_rectangle(context.get(), x - Packing::margin, y - Packing::margin, pictures[i].width + 2 * Packing::margin,
            pictures[i].height + 2 * Packing::margin);
        cairo_fill(context.get());
    }
    // Puts the texture into the list's folder: ui/cards.plist and cards.png give ui/cards.png,
    // while the list itself names only cards.png.
    std::string texturePath = std::filesystem::path(listName).replace_filename(textureName).string();
    return { { texturePath, pngOf(texture.get()) }, { listName, listOf(pictures, packing, textureName) } };
}

} // namespace assets
