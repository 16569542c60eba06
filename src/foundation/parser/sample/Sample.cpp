/*
 * Sets, copies and prints the two numbers of a sample.
 */
#include "parser/sample/Sample.h"

#include "engine/base/Log.h"

using namespace engine;

void Sample::setSid(int sid)
{
    check(m_sid == -1, "sid is already setted!");
    m_sid = sid;
}

Ref<Object> Sample::copyWithZone(Object* target) const
{
    Ref<Sample> copy = copyTarget<Sample>(target);
    // Written directly, since setSid() would log an error for a target that has a sid already.
    copy->m_sid = m_sid;
    copy->m_uid = m_uid;
    return copy;
}

std::string Sample::toString() const
{
    return "<" + classNameOf(*this) + "> [sid=" + std::to_string(m_sid) + "],[uid=" + std::to_string(m_uid) + "]";
}
