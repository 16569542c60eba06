/*
 * Adds the style and the VIP level to Sample's text.
 */
#include "sample/role/Frame.h"

#include "engine/base/Format.h"

std::string Frame::toString() const
{
    return Sample::toString() + engine::formatText(",[m_style=%s],[m_openVipLevel=%d]", m_style, m_openVipLevel);
}
