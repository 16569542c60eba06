/*
 * Reads a sample's sid with atoi, so text without a leading number gives 0, a sid that
 * SampleFactory doesn't keep.
 */
#include "parser/sample/SampleParser.h"

#include "engine/base/Log.h"
#include "sample/Sample.h"

#include <tinyxml2.h>

#include <cstdlib>

void SampleParser::parserAttribute(const tinyxml2::XMLElement& element, XmlContext*, engine::Object* object)
{
    auto* sample = engine::as<Sample>(object);
    if (!engine::check(sample != nullptr, "SampleParser sample==null"))
        return;
    if (const char* sid = element.Attribute("sid"))
        sample->setSid(std::atoi(sid));
}
