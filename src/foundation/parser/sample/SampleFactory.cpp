/*
 * Reads the children of a factory's element through the context and files the resulting samples in
 * pages by sid. From there, getSample() hands out the shared template and createSample() a copy.
 */
#include "parser/sample/SampleFactory.h"

#include "engine/base/Log.h"
#include "parser/XmlContext.h"

#include <algorithm>

using namespace engine;

namespace {
constexpr int withoutSid = -1;
constexpr int largestSid = 65535;
} // namespace

SampleFactory::Place SampleFactory::placeOf(int sid)
{
    // Sid -1 gets place 0, so sid 300 becomes 301: page 1, entry 45. A sid below -1 wraps to a
    // huge page number, which getSample() finds out of range.
    auto place = static_cast<std::size_t>(std::int64_t(sid) - withoutSid);
    return { place / pageSize, place % pageSize };
}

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
    int sid = sample->getSid();
    if (sid == 0 || !check(sid >= withoutSid && sid <= largestSid, "a sid has 16 bits"))
        return;
    auto [page, place] = placeOf(sid);
    // The list only grows, to 257 pages at most: sid 65535 has place 65536, the first entry of
    // page 256.
    m_pages.resize(std::max(m_pages.size(), page + 1));
    if (!m_pages[page])
        m_pages[page] = std::make_unique<Page>();
    (*m_pages[page])[place] = Ref<Sample>(sample);
}

Sample* SampleFactory::getSample(int sid) const
{
    auto [page, place] = placeOf(sid);
    return page < m_pages.size() && m_pages[page] ? (*m_pages[page])[place].get() : nullptr;
}

Ref<Sample> SampleFactory::createSample(int sid) const { return create<Sample>(sid); }

Ref<Object> SampleFactory::normalParse(const XmlElement& element, XmlContext* context, Object*)
{
    NormalParser::normalParse(element, context, nullptr);
    // The factory itself is the element's object, so a context can bind it under the element's id.
    return Ref<Object>(this);
}

void SampleFactory::parseChildContent(const XmlElement& element, XmlContext* context, Object*)
{
    if (!check(context != nullptr, "a factory needs a context"))
        return;
    for (XmlElement child : element)
        if (Ref<Object> object = context->parse(child))
            setSample(object.get());
}
