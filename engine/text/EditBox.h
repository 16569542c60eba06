#pragma once

#include "engine/draw/ColorLayer.h"
#include "engine/draw/NineSlice.h"
#include "engine/text/TextField.h"
#include "engine/widget/Control.h"

namespace engine {

class EditBox;

class EditBoxDelegate {
public:
    virtual ~EditBoxDelegate() = default;
    virtual void editBoxEditingDidBegin(EditBox*) { }
    virtual void editBoxEditingDidEnd(EditBox*) { }
    virtual void editBoxTextChanged(EditBox*, const std::string& /*text*/) { }
    virtual void editBoxReturn(EditBox*) { }
};

// A line of text that the user can edit, on a background. A tap on the box opens the keyboard, a tap beside it closes
// the keyboard.
class EditBox : public Control, public InputMethodDelegate {
public:
    enum class InputMode { Any = 0, Decimal = 5 }; // a phone's keyboard has more kinds, which no box asks for
    enum class ReturnType { Default = 0, Done };

    static Ref<EditBox> create(Size size, const Ref<NineSlice>& background);
    using Control::init;
    bool init(Size size, const Ref<NineSlice>& background);

    void setDelegate(EditBoxDelegate* delegate) { m_delegate = delegate; }
    const std::string& getText() const { return m_line->getString(); }
    void setFontColor(Color3 color) { m_line->setColor(color); }
    void setMaxLength(int characters) { m_maxLength = characters; } // 0: no limit
    void setInputMode(InputMode mode) { m_inputMode = mode; }
    void setReturnType(ReturnType type) { m_returnType = type; }
    ReturnType getReturnType() const { return m_returnType; }

    void onExit() override;
    bool attachWithIME() override;
    bool canAttachWithIME() override { return isEnabled(); }
    void insertText(const std::string& text) override;
    void deleteBackward() override;
    void EnterKey() override;
    std::string getContentText() override { return getText(); }
    int getCusorIndex() override { return m_line->getCusorIndex(); }
    void OpenImeCallBack() override;
    void CloseImeCallBack() override;

    bool ccTouchBegan(Touch& touch) override;

protected:
    void released(Touch& touch, bool inside) override;
    void stateChanged() override;

private:
    void show();
    void textTyped();

    Weak<EditBoxDelegate> m_delegate;
    Ref<TextField> m_line;
    Ref<ColorLayer> m_cursor;
    int m_maxLength = 0;
    InputMode m_inputMode = InputMode::Any;
    ReturnType m_returnType = ReturnType::Default;
};

} // namespace engine
