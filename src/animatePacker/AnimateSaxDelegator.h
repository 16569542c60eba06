#pragma once

#include <tinyxml2.h>

#include <string>
#include <vector>

// An animation as its file describes it.
struct Animate {
    std::string name;
    float delay = 0; // seconds a frame
    bool flipX = false;
    bool flipY = false;
    std::vector<std::string> spriteFrames;
};

// Collects what an animation file says. Elements that it doesn't know are looked through.
class AnimateSaxDelegator : public tinyxml2::XMLVisitor {
public:
    bool VisitEnter(const tinyxml2::XMLElement& element, const tinyxml2::XMLAttribute*) override;
    bool VisitExit(const tinyxml2::XMLElement&) override;
    bool Visit(const tinyxml2::XMLText& text) override;

    std::vector<std::string> plists; // sprite sheets, relative to the file's folder
    std::vector<Animate> animates;

private:
    std::string m_element; // whose text comes next; empty after any end
};
