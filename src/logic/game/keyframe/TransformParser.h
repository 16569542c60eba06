#pragma once

#include "parser/sample/SampleParser.h"

// Reads the element "transform", a track of an effect's clip. Unlike samples, tracks have no sid, and no child
// elements.
//
// The other kinds of tracks ("alphaTrans" and so on) also have an attribute "transform" with their keyframes: the time
// in milliseconds and the node's state at that time, such as "0:10:20,500:15:20".
class TransformParser : public SampleParser {
public:
    static constexpr const char* CLASS_NAME = "transform";
    engine::Ref<engine::Object> loadObj() override;
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override;
    void parseChildContent(const XmlElement&, XmlContext*, engine::Object*) override { }
    void bindChild(engine::Object*, std::string_view, engine::Object*) override { }
};
