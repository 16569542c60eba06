#pragma once

#include "scene/DialogBase.h"

// The dialog through which the game confirms, warns and reports failures. Callers add it to the running
// scene at dialogZOrder.
//
// A caller that offers "don't ask again" sets Global::currentIndex to its kind of question first.
class PromptDialogLayer : public DialogBase {
public:
    static constexpr int zOrder = 99999;

    // Without a text, the left button says "confirm" and is the only one. Without a title there is the usual one.
    static engine::Ref<PromptDialogLayer> create(
        const std::string& title, const std::string& text, const DialogButton& left = {}, const DialogButton& right = {});
    ~PromptDialogLayer() override;

    // With one button, shown at once on the running scene. Several requests can take too long together: that is
    // told once at a time.
    static void tell(const std::string& text);

    void showSingleButton() { keepOneButton(); }
    // Whether a button closes the dialog after its callback.
    void setIsClose(bool closes) { m_closesOnClick = closes; }
    // Whether event 0 on the global event bus closes it.
    void setHasListener(bool listens) { m_closesOnEvent = listens; }

    void close() override;
    void change(engine::Object* source, int code) override;

    // A dialog says that a request took too long.
    static inline bool isHasTimeOutPrompt = false;

private:
    void click(Side side);
    void leftClick() { click(Left); }
    void rightClick() { click(Right); }
    void toggleBox();

    DialogButton m_buttons[2];
    bool m_closesOnClick = true;
    bool m_closesOnEvent = false;
    bool m_isTimeOutPrompt = false;
};
