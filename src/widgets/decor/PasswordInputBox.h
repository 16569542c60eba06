#pragma once

#include "decor/TextInputBox.h"

// Shows stars instead of the password. Only what was typed last can be read, until the next change.
class PasswordInputBox : public TextInputBox {
public:
    static engine::Ref<PasswordInputBox> create(int width, int height, int layoutMode,
        const engine::Ref<engine::NineSlice>& background = nullptr, const std::string& fontName = "Helvetica", int fontSize = 32,
        bool showCursor = true, float offsetY = 0);

    const std::string& getPassword() const { return m_password; }
    void clearInput() override;
    void insertText(const std::string& text) override;
    void deleteBackward() override;

protected:
    void tapped(bool inside) override;

private:
    void show(const std::string& display);

    std::string m_password;
};
