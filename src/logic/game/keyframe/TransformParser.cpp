/*
 * Builds tracks from XML elements. For each kind, loadObj() makes the empty track, and
 * parserAttribute() then fills it: first the delay, then the keyframes, which are split at commas
 * and their fields at colons. The overload of readValues for the keyframe's class decides what the
 * fields after the time mean. The times stay relative to the track's start until Transform::init.
 */
#include "game/keyframe/TransformParser.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Log.h"
#include "game/keyframe/TransformKinds.h"
#include "kit/str_kit.h"
#include "parser/XmlElement.h"

#include <cstdlib>

using engine::as;
using engine::make;
using engine::Object;
using engine::Ref;

namespace {

using Fields = std::vector<std::string>; // the parts of a keyframe; the first one is its time

// The usual value replaces only a missing field. A field that is there but isn't a number gives 0.
int integer(const Fields& fields, std::size_t index, int usual) { return index < fields.size() ? std::atoi(fields[index].c_str()) : usual; }

float decimal(const Fields& fields, std::size_t index, float usual)
{
    return index < fields.size() ? std::strtof(fields[index].c_str(), nullptr) : usual;
}

// For tracks whose keyframes have nothing but a time; further fields are ignored.
void readValues(TransInfoItem&, const Fields&) { }
void readValues(AlphaInfoItem& keyframe, const Fields& fields) { keyframe.setAlpha(integer(fields, 1, keyframe.getAlpha())); }
void readValues(RotateInfoItem& keyframe, const Fields& fields) { keyframe.setRotate(decimal(fields, 1, keyframe.getRotate())); }
void readValues(ZInfoItem& keyframe, const Fields& fields) { keyframe.setZ(integer(fields, 1, keyframe.getZ())); }
void readValues(PositionInfoItem& keyframe, const Fields& fields)
{
    // Positions are read as whole numbers: "10.7" gives 10.
    keyframe.setX(static_cast<float>(integer(fields, 1, 0)));
    keyframe.setY(static_cast<float>(integer(fields, 2, 0)));
}
void readValues(ScaleInfoItem& keyframe, const Fields& fields)
{
    // A single value scales only the x axis: "0:2" gives 2 for x and 1 for y.
    keyframe.setScaleX(decimal(fields, 1, 1));
    keyframe.setScaleY(decimal(fields, 2, 1));
}

// The text that is logged if a parser gets the wrong object, such as "AlphaTransParser alphaTrans==null".
std::string wrongObject(std::string name)
{
    std::string parser = name;
    parser[0] = static_cast<char>(std::toupper(parser[0]));
    return parser + "Parser " + name + "==null";
}

// Item must be the keyframe class that Track expects, because NodeTrans casts its keyframes to
// that class without a check.
template <class Track, class Item> class KeyframesParser : public TransformParser {
public:
    Ref<Object> loadObj() override { return make<Track>(); }
    void parserAttribute(const XmlElement& element, XmlContext* context, Object* object) override
    {
        auto* track = as<Track>(object);
        if (!engine::check(track != nullptr, wrongObject(element.name()).c_str()))
            return;
        // Reads the delay, which this override would otherwise skip.
        TransformParser::parserAttribute(element, context, object);
        const char* keyframes = element.attribute("transform");
        for (const std::string& entry : str_kit::split(keyframes ? keyframes : "", ",")) {
            // Skips what a trailing or doubled comma leaves; otherwise it would become a keyframe
            // at time 0.
            if (entry.empty())
                continue;
            Fields fields = str_kit::split(entry, ":");
            auto keyframe = make<Item>();
            keyframe->setTime(integer(fields, 0, 0));
            readValues(*keyframe, fields);
            // Keeps the order of the text and doesn't sort. resetCurrentFrame stops at the first
            // keyframe still to come, so the data must list them by time.
            track->getKeyframes().push_back(keyframe);
        }
    }
};

struct AlphaTransParser : KeyframesParser<AlphaTrans, AlphaInfoItem> {
    // Hides the inherited "transform". Without a name of its own, a kind would be registered below
    // under the name of the base parser.
    static constexpr const char* CLASS_NAME = "alphaTrans";
};
struct PositionTransParser : KeyframesParser<PositionTrans, PositionInfoItem> {
    static constexpr const char* CLASS_NAME = "positionTrans";
};
struct RotateTransParser : KeyframesParser<RotateTrans, RotateInfoItem> {
    static constexpr const char* CLASS_NAME = "rotateTrans";
};
struct ScaleTransParser : KeyframesParser<ScaleTrans, ScaleInfoItem> {
    static constexpr const char* CLASS_NAME = "scaleTrans";
};
struct ZTransParser : KeyframesParser<ZTrans, ZInfoItem> {
    static constexpr const char* CLASS_NAME = "zTrans";
};
struct DelayTransParser : KeyframesParser<DelayTrans, TransInfoItem> {
    static constexpr const char* CLASS_NAME = "delayTrans";
};
struct AudioTransParser : KeyframesParser<AudioTrans, TransInfoItem> {
    static constexpr const char* CLASS_NAME = "audioTrans";
    void parserAttribute(const XmlElement& element, XmlContext* context, Object* object) override
    {
        KeyframesParser::parserAttribute(element, context, object);
        // The object is tested again, since the call above returns nothing that would tell of a
        // wrong one. Without the attribute, the name stays empty.
        if (const char* sound = element.attribute("soundEffect"); sound && as<AudioTrans>(object))
            as<AudioTrans>(object)->setSoundEffect(sound);
    }
};

// Nothing here uses these objects by name; they exist for what their constructors do with the
// element's name.
Delegating<TransformParser> _TransformParser(TransformParser::CLASS_NAME);
Delegating<AlphaTransParser> _AlphaTransParser(AlphaTransParser::CLASS_NAME);
Delegating<PositionTransParser> _PositionTransParser(PositionTransParser::CLASS_NAME);
Delegating<RotateTransParser> _RotateTransParser(RotateTransParser::CLASS_NAME);
Delegating<ScaleTransParser> _ScaleTransParser(ScaleTransParser::CLASS_NAME);
Delegating<ZTransParser> _ZTransParser(ZTransParser::CLASS_NAME);
Delegating<DelayTransParser> _DelayTransParser(DelayTransParser::CLASS_NAME);
Delegating<AudioTransParser> _AudioTransParser(AudioTransParser::CLASS_NAME);

} // namespace

// A plain track gets no keyframes from this parser, so its run() keeps returning Waiting.
Ref<Object> TransformParser::loadObj() { return make<Transform>(); }

void TransformParser::parserAttribute(const XmlElement& element, XmlContext*, Object* object)
{
    auto* track = as<Transform>(object);
    if (!engine::check(track != nullptr, "TransformParser transform==null"))
        return;
    // Without the attribute, the track keeps its delay of 0.
    if (const char* delay = element.attribute("delayTime"))
        track->setDelayTime(std::atoi(delay));
}
