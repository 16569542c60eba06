/*
 * Collects sheets and animations while pugixml walks through the document. An "animation" element
 * starts a new entry, and the elements after it fill in the last entry, however deep they lie.
 */
#include "animatePacker/AnimateSaxDelegator.h"

#include <cstdlib>
#include <string_view>

bool AnimateSaxDelegator::for_each(pugi::xml_node& element)
{
    const std::string_view kind = element.name();
    if (kind == "animation")
        animates.emplace_back();
    const std::string text = element.first_child().value(); // none behind a child element
    if (kind == "plist" && !text.empty())
        plists.push_back(text);
    // Values before the first animation have no entry to go to.
    if (animates.empty() || text.empty())
        return true;
    Animate& animate = animates.back();
    if (kind == "name")
        animate.name = text;
    else if (kind == "delay")
        animate.delay = std::strtof(text.c_str(), nullptr);
    else if (kind == "flipX")
        animate.flipX = text == "true";
    else if (kind == "flipY")
        animate.flipY = text == "true";
    else if (kind == "spriteFrame")
        animate.spriteFrames.push_back(text);
    // False would end the walk.
    return true;
}
