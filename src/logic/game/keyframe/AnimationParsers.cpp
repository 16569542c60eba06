/*
 * Builds animation objects from XML: a clip with its tracks, and a group with its clips. In both
 * parsers loadObj() makes an empty object, parserAttribute() fills it through a table of setters,
 * and parseChildContent() puts the nested elements into the object's own array. A wrong object is
 * reported while attributes are read and passed over silently for children.
 */
#include "game/keyframe/AnimationParsers.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Log.h"
#include "game/keyframe/MultiAni.h"
#include "parser/Attributes.h"
#include "parser/ChildObjects.h"

using engine::as;
using engine::make;
using engine::Object;
using engine::Ref;

namespace {

// Registered during static initialisation. The attribute tables below are constexpr, so they are
// ready even though they stand after these objects.
Delegating<KeyFrameAniParser> _KeyFrameAniParser(KeyFrameAniParser::CLASS_NAME);
Delegating<MultiAniParser> _MultiAniParser(MultiAniParser::CLASS_NAME);

// Times count from the start of the effect: KeyFrameAni::init() turns beginTime 200 into 1200 for
// a start at 1000, while endTime 0 stays 0 and means no fixed end. An animationName makes the clip
// show a sprite of its own, and isAutoRemove then becomes true whatever the XML says.
constexpr Attribute<KeyFrameAni> clipAttributes[] = {
    { "animationName", into<&KeyFrameAni::setAnimationName> },
    { "beginTime", into<&KeyFrameAni::setBeginTime> },
    { "endTime", into<&KeyFrameAni::setEndTime> },
    { "isAutoRemove", into<&KeyFrameAni::setIsAutoRemove> },
    { "isBlock", into<&KeyFrameAni::setIsBlock> },
    { "isRepeated", into<&KeyFrameAni::setIsRepeated> },
    { "doDeckAniReverse", into<&KeyFrameAni::setdoDeckAniReverse> },
    { "doDeckAni", into<&KeyFrameAni::setdoDeckAni> },
    { "DeckUpName", into<&KeyFrameAni::setDeckUpName> },
};

constexpr Attribute<MultiAni> groupAttributes[] = {
    { "isBlock", into<&MultiAni::setIsBlock> },
    { "isRefNode", into<&MultiAni::setIsRefNode> },
    { "blockTime", into<&MultiAni::setBlockTime> },
    { "delayTime", into<&MultiAni::setDelayTime> },
};

} // namespace

Ref<Object> KeyFrameAniParser::loadObj() { return make<KeyFrameAni>(); }

void KeyFrameAniParser::parserAttribute(const XmlElement& element, XmlContext*, Object* object)
{
    auto* clip = as<KeyFrameAni>(object);
    if (engine::check(clip != nullptr, "KeyFrameAniParser keyFrameAni==null"))
        readAttributes(element, clipAttributes, *clip);
}

void KeyFrameAniParser::parseChildContent(const XmlElement& element, XmlContext* context, Object* object)
{
    // The tracks go straight into the clip's array, from which the copy constructor later
    // duplicates them.
    if (auto* clip = as<KeyFrameAni>(object))
        parseInto(clip->getTransformArray(), element, context, clip);
}

Ref<Object> MultiAniParser::loadObj() { return make<MultiAni>(); }

void MultiAniParser::parserAttribute(const XmlElement& element, XmlContext*, Object* object)
{
    auto* group = as<MultiAni>(object);
    if (engine::check(group != nullptr, "MultiAniParser multiAni==null"))
        readAttributes(element, groupAttributes, *group);
}

void MultiAniParser::parseChildContent(const XmlElement& element, XmlContext* context, Object* object)
{
    if (auto* group = as<MultiAni>(object))
        parseInto(group->getKeyframeArray(), element, context, group);
}
