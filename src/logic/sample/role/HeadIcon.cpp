/*
 * Adds the icon and the description to Sample's text.
 */
#include "sample/role/HeadIcon.h"

#include "engine/base/Format.h"

std::string HeadIcon::toString() const { return Sample::toString() + engine::formatText(",[icon=%s],[Describe=%s]", m_icon, m_describe); }
