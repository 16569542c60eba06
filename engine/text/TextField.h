#pragma once

#include "engine/text/Label.h"
#include "engine/touch/InputMethodDelegate.h"

namespace engine {

class TextField;

// Can handle a text field's events. If a function returns true, the text field itself does nothing more.
class TextFieldDelegate {
public:
    virtual ~TextFieldDelegate() = default;
    virtual bool onTextFieldAttachWithIME(TextField*) { return false; }
    virtual bool onTextFieldDetachWithIME(TextField*) { return false; }
    virtual bool onTextFieldInsertText(TextField*, const std::string& /*text*/) { return false; }
    virtual bool onTextFieldDeleteBackward(TextField*, const std::string& /*character*/) { return false; }
};

// A label whose text the user can edit. While it is empty it shows its place-holder.
class TextField : public Label, public InputMethodDelegate {
public:
    static Ref<TextField> create(const std::string& placeHolder, const std::string& fontName, float fontSize);

    void setDelegate(TextFieldDelegate* delegate) { m_delegate = delegate; }
    // The text that was typed, without the place-holder.
    const std::string& getString() const { return m_text; }
    void setString(const std::string& text) override;
    void setPlaceHolder(const std::string& text);
    void setColor(Color3 color) override;
    void setSecure(bool secure); // shows stars for the letters, as for a password

    // If the text is wider than this, shows only its end. Returns the x at which the text ends, for a cursor.
    float showEnd(float width);

    void onExit() override;
    bool attachWithIME() override;
    bool detachWithIME() override;
    void insertText(const std::string& text) override;
    void deleteBackward() override;
    void EnterKey() override { detachWithIME(); }
    std::string getContentText() override { return m_text; }
    bool hidesText() const override { return m_secure; }
    int getCusorIndex() override;

private:
    void display();

    Weak<TextFieldDelegate> m_delegate;
    std::string m_text;
    std::string m_placeHolder;
    Color3 m_textColor;
    bool m_secure = false;
};

} // namespace engine
