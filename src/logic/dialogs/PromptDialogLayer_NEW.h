#pragma once

#include "dialogs/DialogBase.h"

// A dialog in which the player chooses one of two options. The text changes with the choice. The confirm button calls the handler of the
// chosen option, but doesn't close the dialog.
class PromptDialogLayer_NEW : public DialogBase {
public:
    struct Choice {
        std::string label;
        std::string text;
        engine::Callback<engine::Object*> handler;
    };

    static engine::Ref<PromptDialogLayer_NEW> create(const std::string& title, const Choice& first, const Choice& second,
        const std::string& confirmText = {}, engine::Ref<engine::Object> parameter = nullptr, const std::string& cancelText = {});

    void setChoosed1() { choose(0); }
    void setChoosed2() { choose(1); }
    void change(engine::Object* source, int code) override;

private:
    void choose(int choice);
    void leftClick();

    Choice m_choices[2];
    int m_chosen = -1;
    engine::Ref<engine::Object> m_parameter;
};
