#pragma once

#include "engine/text/Label.h"

// Writes the text into a label below the node, which is found by its tag or by a path of tags:
//   setLabel(*row, Name, look.name);
inline void setLabel(const engine::Node& node, int tag, const std::string& text)
{
    node.getChildByTag<engine::Label>(tag)->setString(text);
}
inline void setLabel(const engine::Node& node, std::initializer_list<int> path, const std::string& text)
{
    node.getChildByPath<engine::Label>(path)->setString(text);
}
