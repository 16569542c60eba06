/*
 * Turns keyframe texts into tracks and sets nodes to the values between the keys. addTrack picks
 * the property's entry in a table, splits the text at semicolons and has readKey parse each piece
 * with that entry's read function. Later show finds each track's node, lets valuesAt blend the two
 * keys around the time, and passes the result to the same entry's set function. Both sides share
 * one form, three floats, of which a property may use fewer.
 */
#include "engine/layout/Timeline.h"

#include <algorithm>

namespace engine {

namespace {

// A curve that keeps the old value until the end and then jumps to the new one.
float jump(float t) { return t >= 1 ? 1 : 0; }

constexpr std::pair<std::string_view, curves::Curve> namedCurves[] = {
    { "in", curves::sineIn },
    { "out", curves::sineOut },
    { "smooth", curves::sineInOut },
    { "back", curves::backOut },
    { "jump", jump },
};

std::string_view trimmed(std::string_view text)
{
    std::size_t first = text.find_first_not_of(" \n\t");
    return first == std::string_view::npos ? "" : text.substr(first, text.find_last_not_of(" \n\t") - first + 1);
}

// Clamped because a curve such as "back" overshoots its end value: 270 becomes 255 instead of
// wrapping around.
std::uint8_t toByte(float value) { return static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.f, 255.f))); }

} // namespace

// The curve is the one that a key gets if its text names none. Visibility uses jump, since it has
// no values in between.
struct Timeline::Animated {
    std::string_view name;
    Values (*read)(const LayoutProperty&);
    void (*set)(Node&, const Values&);
    curves::Curve curve = curves::linear;
};

const Timeline::Animated Timeline::animated[] = {
    { "at",
        [](const LayoutProperty& p) {
            return Values { p.point().x, p.point().y };
        },
        [](Node& node, const Values& v) { node.setPosition(v[0], v[1]); } },
    { "scale",
        [](const LayoutProperty& p) {
            return Values { p.pair().x, p.pair().y };
        },
        [](Node& node, const Values& v) { node.setScale(v[0], v[1]); } },
    { "rotation",
        [](const LayoutProperty& p) {
            return Values { p.pair().x, p.pair().y };
        },
        [](Node& node, const Values& v) { node.setRotation(v[0], v[1]); } },
    { "opacity", [](const LayoutProperty& p) { return Values { p.number() }; },
        [](Node& node, const Values& v) { node.setOpacity(toByte(v[0])); } },
    { "color",
        [](const LayoutProperty& p) {
            Color3 c = p.color();
            return Values { float(c.red), float(c.green), float(c.blue) };
        },
        [](Node& node, const Values& v) {
            node.setColor({ toByte(v[0]), toByte(v[1]), toByte(v[2]) });
        } },
    { "visible", [](const LayoutProperty& p) { return Values { p.flag() ? 1.f : 0.f }; },
        [](Node& node, const Values& v) { node.setVisible(v[0] > 0); }, jump },
};

bool Timeline::addTrack(const std::vector<int>& path, const LayoutProperty& property)
{
    auto kind = std::find_if(std::begin(animated), std::end(animated), [&](const Animated& a) { return a.name == property.name; });
    if (kind == std::end(animated))
        return false;
    Track track { path, kind, {} };
    for (std::string_view rest = property.text; !rest.empty();) {
        std::size_t end = std::min(rest.find(';'), rest.size());
        LayoutProperty key = property;
        key.text = trimmed(rest.substr(0, end));
        // The last piece has no semicolon, so end is already the size, and removing one more
        // character would go past the text.
        rest.remove_prefix(std::min(end + 1, rest.size()));
        if (!key.text.empty())
            track.keys.push_back(readKey(*kind, key));
    }
    // The name is known, so this counts as success, but no track is stored: valuesAt relies on at
    // least one key.
    if (track.keys.empty())
        return true;
    // Keys may be written in any order. Those with equal times keep their written order, so "0.2:
    // 2; 0.2: 5" arrives at 2 and continues from 5.
    std::stable_sort(track.keys.begin(), track.keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
    m_duration = std::max(m_duration, track.keys.back().time);
    m_tracks.push_back(std::move(track));
    return true;
}

Timeline::Key Timeline::readKey(const Animated& animated, const LayoutProperty& property)
{
    std::size_t colon = property.text.find(':');
    if (colon == std::string_view::npos) {
        property.complain("has no time");
        return {};
    }
    LayoutProperty time = property;
    time.text = trimmed(property.text.substr(0, colon));
    LayoutProperty value = property;
    value.text = trimmed(property.text.substr(colon + 1));

    Key key;
    key.time = time.number();
    key.curve = animated.curve;
    // Without a space rfind gives npos, and adding 1 wraps to 0, so the whole text is the last
    // word. In "1.1 out" the word starts at 4; "out" is cut off and "1.1" is left to read.
    std::size_t lastWord = value.text.rfind(' ') + 1;
    for (const auto& [name, curve] : namedCurves) {
        if (value.text.substr(lastWord) != name)
            continue;
        key.curve = curve;
        value.text = trimmed(value.text.substr(0, lastWord));
        break;
    }
    key.values = animated.read(value);
    return key;
}

Timeline::Values Timeline::valuesAt(const std::vector<Key>& keys, float time)
{
    // Finds the first key after the time. Past the last key its values stay, and before the first
    // key the first one's values already hold.
    auto next = std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.time > time; });
    if (next == keys.end())
        return keys.back().values;
    if (next == keys.begin())
        return next->values;
    const Key& last = *std::prev(next);
    // The divisor is above zero, since last.time <= time < next->time. From 0.5 at 0 to 1.1 at 0.2
    // with a linear curve, time 0.1 gives a share of 0.5 and the value 0.8.
    float share = next->curve((time - last.time) / (next->time - last.time));
    Values values;
    for (std::size_t i = 0; i < values.size(); ++i)
        values[i] = last.values[i] + (next->values[i] - last.values[i]) * share;
    return values;
}

void Timeline::show(float time) const
{
    for (const Track& track : m_tracks) {
        // An empty path means the holder itself. If the holder or a node on the path is gone, only
        // this track is skipped.
        Ref<Node> node = m_holder.lock();
        for (int tag : track.path)
            node = node ? node->getChildByTag(tag) : nullptr;
        if (node)
            track.property->set(*node, valuesAt(track.keys, time));
    }
}

} // namespace engine
