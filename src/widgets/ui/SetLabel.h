#pragma once

#include "engine/base/Log.h"
#include "engine/text/Label.h"

// Writes the text into a label below the node, which is found by its tag or by a path of tags:
//   setLabel(*row, Name, look.name);
// If the layout lacks the label, the log names the line that wanted to write.
inline void setLabel(const engine::Node& node, std::initializer_list<int> path, const std::string& text,
    std::source_location where = std::source_location::current())
{
    if (auto* label = node.getChildByPath<engine::Label>(path); engine::check(label, "the layout lacks this label", where))
        label->setString(text);
}
inline void setLabel(
    const engine::Node& node, int tag, const std::string& text, std::source_location where = std::source_location::current())
{
    setLabel(node, { tag }, text, where);
}
