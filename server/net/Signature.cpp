/*
 * Compares a signature with the MD5 digest, in small letters, of the text followed by the key.
 * Without a key nothing counts as signed.
 */
#include "server/net/Signature.h"

#include "client/ClientHelpers.h"
#include "engine/file/PropertyList.h"

namespace practice {

bool isSigned(std::string_view text, std::string_view signature)
{
    // Read once, at the first call.
    static const std::string key = [] {
        auto settings = engine::PropertyList::readDictionary(MARIVO_ASSETS "/config/settings.plist");
        return settings ? settings->text("requestKey") : std::string();
    }();
    return !key.empty() && client::strlwr(client::md5(std::string(text) + key)) == signature;
}

} // namespace practice
