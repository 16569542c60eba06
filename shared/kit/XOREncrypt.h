#pragma once

#include <string>

// Scrambles data files, so that they can't be read on the disk. Scrambling a text twice restores it, unless it contains
// a zero byte.
class XOREncrypt {
public:
    explicit XOREncrypt(std::string key);

    // Uses the key with which the build scrambles all data files.
    static XOREncrypt forDataFiles();

    void encrypt(unsigned char* buffer, unsigned long length) const;
    void decrypt(unsigned char* buffer, unsigned long length) const;
    void encrypt(std::string& text) const { encrypt(reinterpret_cast<unsigned char*>(text.data()), text.size()); }
    void decrypt(std::string& text) const { encrypt(text); }

private:
    std::string m_key;
};
