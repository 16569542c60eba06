#pragma once

#include <tinyxml2.h>

#include <string>
#include <vector>

// A frame animation, as its file describes it.
struct Animate {
    std::string name;
    float delay = 0; // seconds for each frame
    bool flipX = false;
    bool flipY = false;
    std::vector<std::string> spriteFrames;
};

// Reads an animation file. Elements with unknown names are ignored, but not those inside them.
class AnimateSaxDelegator : public tinyxml2::XMLVisitor {
public:
    bool VisitEnter(const tinyxml2::XMLElement& element, const tinyxml2::XMLAttribute*) override;
    bool VisitExit(const tinyxml2::XMLElement&) override;
    bool Visit(const tinyxml2::XMLText& text) override;

    std::vector<std::string> plists; // names of sprite sheets, relative to the folder of the animation file
    std::vector<Animate> animates;

private:
    std::string m_element; // the element whose text is read next; empty after an element has ended
};
