/*
 * Gathers the contents of an animation file while tinyxml2 walks it in document order. Entering an
 * element notes its name, and the text that follows is filed under that name, in the newest
 * animation or among the sheets.
 */
#include "animatePacker/AnimateSaxDelegator.h"

#include <cstdlib>

bool AnimateSaxDelegator::VisitEnter(const tinyxml2::XMLElement& element, const tinyxml2::XMLAttribute*)
{
    m_element = element.Name();
    if (m_element == "animation")
        animates.emplace_back();
    return true;
}

bool AnimateSaxDelegator::VisitExit(const tinyxml2::XMLElement&)
{
    // The parent's name isn't restored, so text behind a child element belongs to nothing.
    m_element.clear();
    return true;
}

bool AnimateSaxDelegator::Visit(const tinyxml2::XMLText& node)
{
    std::string text = node.Value();
    if (m_element == "plist")
        plists.push_back(text);
    // Values ahead of the first animation have no entry to go to.
    if (animates.empty())
        return true;
    Animate& animate = animates.back();
    if (m_element == "name")
        animate.name = text;
    else if (m_element == "delay")
        animate.delay = std::strtof(text.c_str(), nullptr);
    else if (m_element == "flipX")
        animate.flipX = text == "true";
    else if (m_element == "flipY")
        animate.flipY = text == "true";
    else if (m_element == "spriteFrame")
        animate.spriteFrames.push_back(text);
    return true;
}
