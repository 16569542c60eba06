/*
 * Moves the attribute "sid" from an element into its sample.
 */
#include "parser/sample/SampleParser.h"

#include "engine/base/Log.h"
#include "parser/XmlElement.h"
#include "parser/sample/Sample.h"

#include <cstdlib>

void SampleParser::parserAttribute(const XmlElement& element, XmlContext*, engine::Object* object)
{
    auto* sample = engine::as<Sample>(object);
    if (!engine::check(sample != nullptr, "SampleParser sample==null"))
        return;
    // atoi turns text that isn't a number into 0, a sid that SampleFactory doesn't store.
    if (const char* sid = element.attribute("sid"))
        sample->setSid(std::atoi(sid));
}
