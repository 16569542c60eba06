#pragma once

#include "parser/sample/SampleParser.h"

// Element "transform", a track of a keyframe animation. Tracks are no samples and have no child elements.
//
// The kinds of tracks ("alphaTrans" and so on) also have keyframes, in the attribute "transform": times
// in milliseconds, each with what the node is like then, as in "0:10:20,500:15:20".
class TransformParser : public SampleParser {
public:
    static constexpr const char* CLASS_NAME = "transform";
    engine::Ref<engine::Object> loadObj() override;
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
    void parseChildContent(const XmlElement&, XmlContext*, engine::Object*) override { }
    void bindChild(engine::Object*, std::string_view, engine::Object*) override { }
};
