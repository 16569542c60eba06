#pragma once

#include "parser/ObjParser.h"

// Reads the element "keyframeAni": one clip of an effect, with its tracks.
class KeyFrameAniParser : public ObjParser {
public:
    static constexpr const char* CLASS_NAME = "keyframeAni";
    engine::Ref<engine::Object> loadObj() override;
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
    void parseChildContent(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};

// Reads the element "multiAni": an effect with its clips.
class MultiAniParser : public ObjParser {
public:
    static constexpr const char* CLASS_NAME = "multiAni";
    engine::Ref<engine::Object> loadObj() override;
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
    void parseChildContent(const XmlElement& element, XmlContext* context, engine::Object* object) override;
};
