/*
 * Reads a property's text as numbers, lengths, colours, pictures or handlers. The number readers
 * work on a second view of the text: take() and takeLength() consume its front, and whatever is
 * left at the end counts as an error. The text itself stays whole, so complain() can quote it. A
 * complaint only writes to the log, and the caller still gets a value. Numbers are read with
 * std::from_chars, which ignores the system's locale.
 */
#include "engine/layout/LayoutProperty.h"

#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"
#include "engine/file/Files.h"
#include "engine/layout/SelectorResolver.h"

#include <charconv>

namespace engine {

namespace {

// Reads a number at the start of the text and removes it from the text.
bool take(std::string_view& text, float& number)
{
    // std::from_chars accepts a minus sign but no plus sign.
    if (text.starts_with('+'))
        text.remove_prefix(1);
    float value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // "inf" and "nan" would be read as numbers, so they are refused here. On failure `number`
    // keeps its value, which leaves the caller's default in place.
    if (error != std::errc() || !std::isfinite(value))
        return false;
    number = value;
    text.remove_prefix(end - text.data());
    return true;
}

void skipSpaces(std::string_view& text)
{
    while (text.starts_with(' '))
        text.remove_prefix(1);
}

// Reads a length and removes it from the text: points, a percentage of the whole, or a percentage with points added.
bool takeLength(std::string_view& text, float whole, float& length)
{
    if (!take(text, length))
        return false;
    if (!text.starts_with('%'))
        return true;
    text.remove_prefix(1);
    length = length / 100 * whole;
    float more = 0;
    // Only a sign continues the length. In "50% 20" the space ends it, and 20 is left for the
    // second length.
    if ((text.starts_with('+') || text.starts_with('-')) && take(text, more))
        length += more;
    return true;
}

} // namespace

int LayoutProperty::integer() const
{
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // "12px" is complained about but still gives 12. A number too large for an int gives 0.
    if (error != std::errc() || end != text.data() + text.size())
        complain("is no whole number");
    return number;
}

float LayoutProperty::number() const
{
    std::string_view rest = text;
    float number = 0;
    if (!take(rest, number) || !rest.empty())
        complain("is no number");
    return number;
}

Point LayoutProperty::pair() const
{
    std::string_view rest = text;
    Point pair;
    bool good = take(rest, pair.x);
    // The first number stands in for the second until one is read: "2" gives 2 and 2, "2 3" gives
    // 2 and 3.
    pair.y = pair.x;
    skipSpaces(rest);
    if (!rest.empty())
        good = good && take(rest, pair.y) && rest.empty();
    if (!good)
        complain("is no pair of numbers");
    return pair;
}

std::array<float, 4> LayoutProperty::sides() const
{
    std::string_view rest = text;
    std::array<float, 4> sides {};
    std::size_t count = 0;
    while (count < sides.size() && take(rest, sides[count])) {
        ++count;
        skipSpaces(rest);
    }
    if (count == 1)
        sides.fill(sides[0]);
    // Two or three numbers bring a complaint, and the missing sides stay 0: "1 2" gives 1, 2, 0,
    // 0.
    if (!rest.empty() || (count != 1 && count != sides.size()))
        complain("is neither one number nor four");
    return sides;
}

Point LayoutProperty::point() const
{
    std::string_view rest = text;
    Point point;
    bool good = takeLength(rest, parentSize.width, point.x);
    skipSpaces(rest);
    // Percentages refer to the width in the first length and to the height in the second. In a
    // parent of 480 by 320, "50% 100%-40" gives 240 and 320 - 40 = 280.
    if (!good || !takeLength(rest, parentSize.height, point.y) || !rest.empty())
        complain("is no pair of lengths");
    return point;
}

Size LayoutProperty::size() const
{
    Point corner = point();
    return { corner.x, corner.y };
}

bool LayoutProperty::flag() const
{
    if (text != "yes" && text != "no")
        complain("is neither yes nor no");
    // After a complaint, a text that is neither word counts as yes.
    return text != "no";
}

Color3 LayoutProperty::color() const
{
    unsigned value = 0;
    bool good = text.size() == 7 && text[0] == '#';
    if (good) {
        // The end must be reached, so "#ff80zz" is refused although its first digits can be read.
        auto [end, error] = std::from_chars(text.data() + 1, text.data() + 7, value, 16);
        good = error == std::errc() && end == text.data() + 7;
    }
    if (!good) {
        complain("is no colour");
        return {};
    }
    // The casts keep the lowest eight bits: for "#ff8000", the shifts give 0xff, 0xff80 and
    // 0xff8000, which become 255, 128 and 0.
    return { static_cast<std::uint8_t>(value >> 16), static_cast<std::uint8_t>(value >> 8), static_cast<std::uint8_t>(value) };
}

Ref<SpriteFrame> LayoutProperty::picture() const
{
    std::string picture(text);
    // Frames of loaded sheets go first, so they win over a file of the same name. LayoutReader
    // therefore adds a document's sheets before it reads the nodes.
    if (Ref<SpriteFrame> frame = SpriteFrameCache::instance().find(picture))
        return frame;
    if (!Files::instance().find(picture)) {
        complain("is no picture");
        return nullptr;
    }
    Ref<Texture> texture = TextureCache::instance().add(picture);
    // A picture file becomes a frame that covers its whole texture.
    return texture ? make<SpriteFrame>(texture, Rect { {}, texture->getSize() }, picture) : nullptr;
}

MenuItem::Handler LayoutProperty::handler() const { return owner ? owner->onResolveCCBCCMenuItemSelector(text) : MenuItem::Handler(); }

void LayoutProperty::complain(const char* problem) const
{
    // The views needn't end in a null character, so each is printed with its length, which printf
    // expects as an int.
    logWarning("%.*s:%d: %.*s=\"%.*s\" %s", static_cast<int>(source.document.size()), source.document.data(), source.line,
        static_cast<int>(name.size()), name.data(), static_cast<int>(text.size()), text.data(), problem);
}

} // namespace engine
