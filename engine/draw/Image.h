#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A decoded picture: rows from the top, four bytes a pixel, colour already multiplied by alpha.
struct Image {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;

    // Recognises the picture's format by the content. The log names a damaged picture by this name.
    static std::optional<Image> decode(std::string_view content, const std::string& name);
    bool save(const std::string& path) const; // writes a PNG file
    static Image filled(int width, int height, std::uint8_t red, std::uint8_t green, std::uint8_t blue, std::uint8_t alpha);
};

} // namespace engine
