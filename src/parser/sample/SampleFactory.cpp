/*
 * Keeps samples by sid and copies them on request. Parsing a factory element sends each child
 * through the context and files the resulting sample here.
 */
#include "parser/sample/SampleFactory.h"

#include "engine/base/Log.h"
#include "parser/XmlContext.h"

using namespace engine;

SampleFactory::SampleFactory(const SampleFactory& other)
    : NormalParser(other)
{
    check(false, "this function is forbiden");
}

void SampleFactory::setSample(Object* object)
{
    auto* sample = as<Sample>(object);
    if (!check(sample != nullptr, "obj is not class of Sample"))
        return;
    if (sample->getSid() != 0)
        m_samples[sample->getSid()] = Ref<Sample>(sample);
}

Sample* SampleFactory::getSample(int sid) const
{
    auto found = m_samples.find(sid);
    return found == m_samples.end() ? nullptr : found->second.get();
}

Ref<Sample> SampleFactory::createSample(int sid) const
{
    Sample* sample = getSample(sid);
    // The copy spares the template from changes made to the new object.
    return sample ? Ref<Sample>::cast(sample->copy()) : nullptr;
}

Ref<Object> SampleFactory::normalParse(const XmlElement& element, XmlContext* context, Object*)
{
    NormalParser::normalParse(element, context, nullptr);
    // The factory is its own result, so an id on its element binds the factory itself.
    return Ref<Object>(this);
}

void SampleFactory::parseChildContent(const XmlElement& element, XmlContext* context, Object*)
{
    // XmlContext hands its parsers null while it keeps its document; a factory then files no
    // children.
    if (!check(context != nullptr, "a factory needs a context"))
        return;
    for (XmlElement child : element)
        if (Ref<Object> object = context->parse(child))
            setSample(object.get());
}
