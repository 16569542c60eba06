/*
 * Keeps texts such as the login sid encrypted in Settings, with AES-256-GCM and a key from the
 * device's keychain. setText seals a text, encodes it and puts the mark in front; getText goes the
 * opposite way, and seals a text that it finds without the mark. If sealing isn't possible, the
 * text stays in memory and lasts only as long as the process.
 */
#include "game/login/ProtectedSettings.h"

#include "client/Credential.h"
#include "engine/file/Settings.h"
#include "game/core/OSUidKit.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <map>
#include <memory>
#include <optional>

using engine::Settings;

namespace {

constexpr const char* keychainEntry = "settingsKey";
constexpr std::string_view mark = "sealed:"; // a text without this mark was written by an earlier version
constexpr int keyLength = 32;
constexpr int nonceLength = 12;
constexpr int tagLength = 16;

std::map<std::string, std::string>& unsaved()
{
    static std::map<std::string, std::string> texts;
    return texts;
}

std::string randomBytes(int count)
{
    std::string bytes(static_cast<std::size_t>(count), '\0');
    return RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), count) == 1 ? bytes : std::string();
}

// The key that seals the settings, from the device's keychain. Empty if the device can't keep it.
std::string deviceKey()
{
    std::string key = client::b64decode(client::getKeyChainInfo(keychainEntry));
    if (key.size() == keyLength)
        return key;
    // A key of another length is replaced, after which texts sealed with a former key can't be
    // opened.
    key = randomBytes(keyLength);
    client::saveKeyChainInfo(keychainEntry, client::b64encode(key));
    // The key counts only if the keychain gives it back unchanged. Otherwise a text sealed now
    // would be unreadable later.
    return client::b64decode(client::getKeyChainInfo(keychainEntry)) == key ? key : std::string();
}

unsigned char* bytesOf(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* bytesOf(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

Cipher startCipher(const std::string& key, std::string_view nonce, bool encrypts)
{
    Cipher cipher(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    // GCM takes a nonce of 12 bytes by default, so its length needn't be set.
    EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytesOf(std::string_view(key)), bytesOf(nonce), encrypts);
    return cipher;
}

// Returns the nonce, the encrypted text, and the tag that proves both.
std::string seal(const std::string& key, std::string_view text)
{
    // Each text needs a new nonce, because GCM loses its protection if one is used twice with the
    // same key.
    std::string nonce = randomBytes(nonceLength);
    Cipher cipher = startCipher(key, nonce, true);
    std::string sealed(text.size(), '\0');
    std::string tag(tagLength, '\0');
    int length = 0;
    // The tag exists only after the final step, which adds no bytes in GCM. A text of 20 bytes
    // thus gives 12 + 20 + 16 = 48.
    bool isDone = !nonce.empty() && EVP_EncryptUpdate(cipher.get(), bytesOf(sealed), &length, bytesOf(text), static_cast<int>(text.size()))
        && EVP_EncryptFinal_ex(cipher.get(), bytesOf(tag), &length)
        && EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, tagLength, tag.data());
    return isDone ? nonce + sealed + tag : std::string();
}

// Returns nothing if another key has sealed the text.
std::optional<std::string> unseal(const std::string& key, std::string sealed)
{
    // Below 28 bytes the subtractions that follow would wrap around.
    if (key.empty() || sealed.size() < nonceLength + tagLength)
        return {};
    std::string tag = sealed.substr(sealed.size() - tagLength);
    std::string_view text = std::string_view(sealed).substr(nonceLength, sealed.size() - nonceLength - tagLength);
    Cipher cipher = startCipher(key, std::string_view(sealed).substr(0, nonceLength), false);
    std::string plain(text.size(), '\0');
    std::array<unsigned char, tagLength> rest;
    int length = 0;
    // The tag must be set before the final step, which compares it. Until that succeeds, the
    // decrypted bytes are unproved and aren't returned.
    bool isDone = EVP_DecryptUpdate(cipher.get(), bytesOf(plain), &length, bytesOf(text), static_cast<int>(text.size()))
        && EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, tagLength, tag.data())
        && EVP_DecryptFinal_ex(cipher.get(), rest.data(), &length) > 0;
    return isDone ? std::optional(plain) : std::nullopt;
}

} // namespace

std::string ProtectedSettings::getText(const std::string& key)
{
    std::string stored = Settings::instance().getText(key);
    if (stored.empty()) {
        auto found = unsaved().find(key);
        return found == unsaved().end() ? std::string() : found->second;
    }
    // A text that can't be opened reads as empty, like one never stored, so LoginHandle certifies
    // the account again.
    if (stored.starts_with(mark))
        return unseal(deviceKey(), client::b64decode(std::string_view(stored).substr(mark.size()))).value_or("");
    setText(key, stored);
    Settings::instance().flush();
    return stored;
}

void ProtectedSettings::setText(const std::string& key, const std::string& text)
{
    // Both places are emptied first. An old text left in Settings would hide a newer one in
    // memory, because getText looks there first. Callers flush the settings themselves.
    unsaved().erase(key);
    Settings::instance().remove(key);
    if (text.empty())
        return;
    std::string device = deviceKey();
    std::string sealed = device.empty() ? std::string() : seal(device, text);
    if (sealed.empty())
        unsaved()[key] = text;
    else
        Settings::instance().setText(key, std::string(mark) + client::b64encode(sealed));
}
