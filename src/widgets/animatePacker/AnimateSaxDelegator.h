#pragma once

#include <pugixml.hpp>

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
class AnimateSaxDelegator : public pugi::xml_tree_walker {
public:
    bool for_each(pugi::xml_node& element) override;

    std::vector<std::string> plists; // names of sprite sheets, relative to the folder of the animation file
    std::vector<Animate> animates;
};
