#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace client {

// Numbers and characters in arrays of bytes, as the server's platform writes them.
class BufferKit {
public:
    static void writeInt(char* array, int position, int value); // big-endian
    // Ends after the first zero byte, or after so many.
    static void arrayCopy(const char* source, int sourcePosition, char* target, int targetPosition, int count);

    // Modified UTF-8: a zero takes two bytes, and of a character only the low 16 bits travel.
    static std::string writeUTF(std::wstring_view characters);
    static int getUTFLength(std::wstring_view characters);
    static int getUTFLength(std::string_view characters); // of one byte each
    static std::optional<std::wstring> readUTF(std::string_view bytes); // none where they are malformed
};

} // namespace client
