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

    // Recognises the format by the content. The name is for the log line that a damaged picture costs.
    static std::optional<Image> decode(std::string_view content, const std::string& name);
    bool save(const std::string& path) const; // as PNG
    static Image filled(int width, int height, std::uint8_t red, std::uint8_t green, std::uint8_t blue, std::uint8_t alpha);
};

} // namespace engine
