#pragma once

#include <string>
#include <vector>

namespace assets {

// One picture of a drawing, as an SVG document of its own with all definitions that it uses.
struct Picture {
    std::string name; // the id of the picture's element; empty if the picture is the whole drawing
    int width = 0;
    int height = 0;
    std::string svg;
};

// The pictures of an SVG drawing: one for each element whose id ends in ".png", or else the whole drawing.
// The drawing may use every shape, gradient and filter in the <defs> of the kit's documents. Inside a <symbol>
// lengths may be written as calc(100% - 8), so that one shape fits every size.
std::vector<Picture> picturesOf(const std::string& drawing, const std::vector<std::string>& kit);

} // namespace assets
