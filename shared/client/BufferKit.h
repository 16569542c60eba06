#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace client {

// Numbers and characters in arrays of bytes, as the server's platform writes them.
class BufferKit {
public:
    static void writeInt(char* array, int position, int value); // big-endian
    // Copies at most count bytes, and stops after the first zero byte.
    static void arrayCopy(const char* source, int sourcePosition, char* target, int targetPosition, int count);

    // The server's platform writes texts as modified UTF-8: a zero takes two bytes, and only the low 16 bits of a
    // character are sent.
    static std::string writeUTF(std::wstring_view characters);
    static int getUTFLength(std::wstring_view characters);
    static int getUTFLength(std::string_view characters); // for characters of one byte each, which writeUTF may write as two
    static std::optional<std::wstring> readUTF(std::string_view bytes); // nullopt if the bytes are malformed
};

} // namespace client
