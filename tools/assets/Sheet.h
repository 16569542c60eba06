#pragma once

#include "tools/assets/Drawing.h"
#include "tools/assets/File.h"

#include <vector>

namespace assets {

// Draws a picture into the content of a file with that ending: a JPEG file for ".jpg", a PNG file for all others.
std::string drawPicture(const Picture& picture, const std::string& ending);

// Draws the pictures into one texture. The second file is the property list with each picture's place in the texture.
std::vector<File> drawSheet(const std::vector<Picture>& pictures, const std::string& textureName, const std::string& listName);

} // namespace assets
