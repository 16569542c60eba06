#pragma once

#include "scene/DialogBase.h"

// The dialog through which the game confirms, warns and reports failures:
//   PromptDialogLayer::ask(Global::translate("sell_ship"), "sell", { this, &Dock::sell });
class PromptDialogLayer : public DialogBase {
public:
    // Without a text, the left button says "confirm" and is the only one. Without a title there is the usual one.
    static engine::Ref<PromptDialogLayer> create(
        const std::string& title, const std::string& text, const DialogButton& left = {}, const DialogButton& right = {});

    // With one button, shown at once on the running scene.
    static void tell(const std::string& text);
    // Whether the player wants something done. The other button says "cancel".
    static void ask(const std::string& text, std::string_view button, const engine::Callback<engine::Object*>& yes);
    // A question that the player can switch off, by its kind ("don't ask again"). Null where he has: it is done at once, but
    // not for the second of two quick taps.
    static engine::Ref<PromptDialogLayer> askUnlessOff(
        int kind, const std::string& text, std::string_view button, const engine::Callback<engine::Object*>& yes);
    static bool isOff(int kind);

    void showSingleButton() { keepOneButton(); }
    // Whether a button closes the dialog after its callback.
    void setIsClose(bool closes) { m_closesOnClick = closes; }
    // Whether event 0 on the global event bus closes it.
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
    bool* m_mark = nullptr; // is set while this is open
    int m_kind = -1; // of question, which the player may not want to be asked again
};
