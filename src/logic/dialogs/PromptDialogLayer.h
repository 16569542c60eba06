#pragma once

#include "dialogs/DialogBase.h"

// The dialog through which the game confirms, warns and reports failures:
//   PromptDialogLayer::ask(Global::translate("sell_ship"), "sell", { this, &Dock::sell });
class PromptDialogLayer : public DialogBase {
public:
    // If the left button has no text, it says "confirm" and is the only button. An empty title stands for the usual one.
    static engine::Ref<PromptDialogLayer> create(
        const std::string& title, const std::string& text, const DialogButton& left = {}, const DialogButton& right = {});

    // Shows a text at once on the running scene, in a dialog with one button.
    static void tell(const std::string& text);
    // Asks whether the player wants something done. The left button has the given caption, the right one says "cancel".
    static void ask(const std::string& text, std::string_view button, const engine::Callback<engine::Object*>& yes);
    // Asks a question that the player can switch off by its kind ("don't ask again"). If he has, this calls `yes` at once, unless
    // the tap is the second of two quick ones, and returns null. A finger that goes on tapping after another order is asked all the same.
    static engine::Ref<PromptDialogLayer> askUnlessOff(
        int kind, const std::string& text, std::string_view button, const engine::Callback<engine::Object*>& yes);
    static bool isOff(int kind);
    // Calls `yes` at once and returns null, unless the finger goes on tapping after another order: then this asks first. It is for
    // orders that take no gems, but give away what doesn't come back.
    static engine::Ref<PromptDialogLayer> askIfAstray(
        const std::string& text, std::string_view button, const engine::Callback<engine::Object*>& yes);

    void showSingleButton() { keepOneButton(); }
    // Whether a button closes the dialog after its callback.
    void setIsClose(bool closes) { m_closesOnClick = closes; }
    // Whether the dialog closes when eventCloseDialogs is fired.
    void setHasListener(bool listens) { m_closesOnEvent = listens; }

    void onEnter() override;
    void onExit() override;
    void change(engine::Object* source, int code) override;

    // While a dialog says that a request took too long, a second one that says so closes at once.
    static inline bool isHasTimeOutPrompt = false;

private:
    void click(Side side);
    void leftClick() { click(Left); }
    void rightClick() { click(Right); }
    void toggleBox();

    DialogButton m_buttons[2];
    bool m_closesOnClick = true;
    bool m_closesOnEvent = false;
    bool* m_mark = nullptr; // the flag that is set while this dialog is open, so that no second dialog says the same
    int m_kind = -1; // the kind of question that the player can switch off; -1 if he can't
};
