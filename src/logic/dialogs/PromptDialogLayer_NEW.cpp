#include "dialogs/PromptDialogLayer_NEW.h"

using namespace engine;

namespace {
constexpr int boxes[] = { 7, 6 }; // tags of the check boxes: the first choice stands on the left
} // namespace

Ref<PromptDialogLayer_NEW> PromptDialogLayer_NEW::create(const std::string& title, const Choice& first, const Choice& second,
    const std::string& confirmText, Ref<Object> parameter, const std::string& cancelText)
{
    auto dialog = make<PromptDialogLayer_NEW>();
    if (!dialog->init())
        return nullptr;
    dialog->m_choices[0] = first;
    dialog->m_choices[1] = second;
    dialog->m_parameter = std::move(parameter);
    dialog->setTitle(title);
    dialog->setButton(Left, confirmText, { dialog.get(), &PromptDialogLayer_NEW::leftClick });
    dialog->setButton(Right, cancelText, { dialog.get(), &PromptDialogLayer_NEW::close });
    if (confirmText.empty())
        dialog->keepOneButton();
    dialog->showBox(boxes[0], first.label, { dialog.get(), &PromptDialogLayer_NEW::setChoosed1 });
    dialog->showBox(boxes[1], second.label, { dialog.get(), &PromptDialogLayer_NEW::setChoosed2 });
    // Fits the frame to the longer of both texts, so that it keeps its size when the player changes his choice.
    dialog->choose(1);
    float secondHeight = dialog->getContentHeight();
    dialog->choose(0);
    if (dialog->getContentHeight() < secondHeight)
        dialog->choose(1);
    dialog->setAutoFitHight();
    dialog->choose(0);
    return dialog;
}

void PromptDialogLayer_NEW::choose(int choice)
{
    if (m_chosen == choice)
        return;
    m_chosen = choice;
    setContent(m_choices[choice].text);
    setTicked(boxes[choice], true);
    setTicked(boxes[1 - choice], false);
}

void PromptDialogLayer_NEW::leftClick() { m_choices[m_chosen].handler(m_parameter.get()); }

void PromptDialogLayer_NEW::change(Object*, int code)
{
    if (code == eventCloseDialogs)
        close();
}
