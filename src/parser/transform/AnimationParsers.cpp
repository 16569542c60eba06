/*
 * Builds keyframe animations from XML: groups with clips, and clips with tracks. Both parsers work
 * in two halves. Attributes are read through tables that pair a name with a setter, and child
 * elements go to the parser registered under their own name, which is how a group reaches the clip
 * parser and a clip the parsers of its tracks. The results are appended to the list of the clip or
 * group.
 */
#include "parser/transform/AnimationParsers.h"

#include "classLoad/ClassLoader.h"
#include "engine/base/Log.h"
#include "game/keyframe/MultiAni.h"
#include "parser/XmlContext.h"

#include <strings.h>
#include <tinyxml2.h>

#include <cstdlib>

using engine::as;
using engine::make;
using engine::Object;
using engine::Ref;

namespace {

// The name given here must match the element's, because getObjParser looks the class up by it.
Delegating<KeyFrameAniParser> _KeyFrameAniParser(KeyFrameAniParser::CLASS_NAME);
Delegating<MultiAniParser> _MultiAniParser(MultiAniParser::CLASS_NAME);

// Only these exact words mean no.
bool isSet(std::string_view text) { return !text.empty() && text != "0" && text != "false"; }

template <class T> struct Attribute {
    const char* name;
    // A plain function pointer: the lambdas below capture nothing and convert to it, which lets
    // the tables be constexpr.
    void (*set)(T& object, const char* text);
};

// An attribute missing from the table is ignored. Numbers go through atoi, so playCount="3" gives
// 3 and text without a leading number gives 0. Flags go through isSet, which compares case
// exactly, so isBlock="False" counts as set.
constexpr Attribute<KeyFrameAni> clipAttributes[] = {
    { "animationName", [](KeyFrameAni& clip, const char* text) { clip.setAnimationName(text); } },
    { "playCount", [](KeyFrameAni& clip, const char* text) { clip.setPlayCount(std::atoi(text)); } },
    { "beginTime", [](KeyFrameAni& clip, const char* text) { clip.setBeginTime(std::atoi(text)); } },
    { "endTime", [](KeyFrameAni& clip, const char* text) { clip.setEndTime(std::atoi(text)); } },
    { "isAutoRemove", [](KeyFrameAni& clip, const char* text) { clip.setIsAutoRemove(isSet(text)); } },
    { "isBlock", [](KeyFrameAni& clip, const char* text) { clip.setIsBlock(isSet(text)); } },
    { "isRepeated", [](KeyFrameAni& clip, const char* text) { clip.setIsRepeated(isSet(text)); } },
    { "doDeckAniReverse", [](KeyFrameAni& clip, const char* text) { clip.setdoDeckAniReverse(isSet(text)); } },
    { "doDeckAni", [](KeyFrameAni& clip, const char* text) { clip.setdoDeckAni(isSet(text)); } },
    { "DeckUpName", [](KeyFrameAni& clip, const char* text) { clip.setDeckUpName(text); } },
};

constexpr Attribute<MultiAni> groupAttributes[] = {
    { "isBlock", [](MultiAni& group, const char* text) { group.setIsBlock(isSet(text)); } },
    { "isRefNode", [](MultiAni& group, const char* text) { group.setIsRefNode(isSet(text)); } },
    { "blockTime", [](MultiAni& group, const char* text) { group.setBlockTime(std::atoi(text)); } },
    { "delayTime", [](MultiAni& group, const char* text) { group.setDelayTime(std::atoi(text)); } },
};

// The count is deduced from the array, so a new table row needs no other change.
template <class T, std::size_t count> void read(const tinyxml2::XMLElement& element, const Attribute<T> (&attributes)[count], T& object)
{
    // An absent attribute calls no setter, so the object keeps the value it had. Setters run in
    // table order, not in the order of the XML.
    for (const Attribute<T>& attribute : attributes)
        if (const char* text = element.Attribute(attribute.name))
            attribute.set(object, text);
}

// Adds the objects of the child elements that are of the list's kind.
template <class T> void parseInto(std::vector<Ref<T>>& list, const tinyxml2::XMLElement& element, XmlContext* context, Object* parent)
{
    for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement()) {
        // Skipped before the lookup, so a text element reaches neither a parser nor the check for
        // one.
        if (strcasecmp(child->Name(), "text") == 0)
            continue;
        Parser* parser = XmlContext::getObjParser(child->Name());
        if (!engine::check(parser != nullptr, "parser==NULL"))
            continue;
        Ref<Object> object = parser->parse(*child, context, parent);
        // An object of another kind is dropped here, though its parser has already run with this
        // parent.
        if (auto* item = as<T>(object))
            list.emplace_back(item);
    }
}

} // namespace

Ref<Object> KeyFrameAniParser::loadObj() { return make<KeyFrameAni>(); }

void KeyFrameAniParser::parserAttribute(const tinyxml2::XMLElement& element, XmlContext*, Object* object)
{
    auto* clip = as<KeyFrameAni>(object);
    if (engine::check(clip != nullptr, "KeyFrameAniParser keyFrameAni==null"))
        read(element, clipAttributes, *clip);
}

void KeyFrameAniParser::parseChildContent(const tinyxml2::XMLElement& element, XmlContext* context, Object* object)
{
    // The clip is passed twice: its list receives the tracks, and their parsers get it as parent.
    if (auto* clip = as<KeyFrameAni>(object))
        parseInto(clip->getTransformArray(), element, context, clip);
}

Ref<Object> MultiAniParser::loadObj() { return make<MultiAni>(); }

void MultiAniParser::parserAttribute(const tinyxml2::XMLElement& element, XmlContext*, Object* object)
{
    auto* group = as<MultiAni>(object);
    if (engine::check(group != nullptr, "MultiAniParser multiAni==null"))
        read(element, groupAttributes, *group);
}

void MultiAniParser::parseChildContent(const tinyxml2::XMLElement& element, XmlContext* context, Object* object)
{
    if (auto* group = as<MultiAni>(object))
        parseInto(group->getKeyframeArray(), element, context, group);
}
