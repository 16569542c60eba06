#pragma once

#include <string>

// Scrambles the static data on disk. Scrambling twice gives the text back, as long as it holds no zero byte.
class XOREncrypt {
public:
    explicit XOREncrypt(std::string key);

    // With the key that the build gives to every data file.
    static XOREncrypt forDataFiles();

    void encrypt(unsigned char* buffer, unsigned long length) const;
    void decrypt(unsigned char* buffer, unsigned long length) const;
    void encrypt(std::string& text) const { encrypt(reinterpret_cast<unsigned char*>(text.data()), text.size()); }
    void decrypt(std::string& text) const { encrypt(text); }

private:
    std::string m_key;
};
