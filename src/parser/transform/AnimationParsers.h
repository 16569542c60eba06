/*
 * Declares the two parsers that together build an animation: each makes its object in loadObj,
 * fills it from attributes, and turns child elements into entries of that object's list.
 */
#pragma once

#include "parser/ObjParser.h"

// Element "keyframeAni": a clip with its tracks.
class KeyFrameAniParser : public ObjParser {
public:
    static constexpr const char* CLASS_NAME = "keyframeAni";
    engine::Ref<engine::Object> loadObj() override;
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
    void parseChildContent(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};

// Element "multiAni": a group with its clips.
class MultiAniParser : public ObjParser {
public:
    static constexpr const char* CLASS_NAME = "multiAni";
    engine::Ref<engine::Object> loadObj() override;
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
    // Children whose objects are of another kind than the group's list are left out.
    void parseChildContent(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
