/*
 * Fills the dialog's texts and buttons, and runs the chosen button's callback before closing.
 * Global::currentIndex carries the kind of question from the caller to create() and click(); -1
 * means that there is no box to tick. The static isHasTimeOutPrompt is shared by all dialogs,
 * while m_isTimeOutPrompt marks the one that has set it and must clear it.
 */
#include "scene/PromptDialogLayer.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Global.h"

using namespace engine;

namespace {
constexpr int box = 6;
constexpr int eventCloseDialogs = 0;

bool isTimeOut(const std::string& text) { return text == Global::translate("time out"); }

} // namespace

Ref<PromptDialogLayer> PromptDialogLayer::create(
    const std::string& title, const std::string& text, const DialogButton& left, const DialogButton& right)
{
    auto dialog = make<PromptDialogLayer>();
    if (!dialog->init())
        return nullptr;
    dialog->m_buttons[Left] = left;
    dialog->m_buttons[Right] = right;
    dialog->setTitle(title.empty() ? Global::translate("dialog_title_prompt") : title);
    dialog->setContent(text);
    dialog->setButton(Left, left.text.empty() ? Global::translate("confirm") : left.text, { dialog.get(), &PromptDialogLayer::leftClick });
    dialog->setButton(
        Right, right.text.empty() ? Global::translate("cancel") : right.text, { dialog.get(), &PromptDialogLayer::rightClick });
    if (left.text.empty())
        dialog->keepOneButton();
    if (Global::currentIndex != -1)
        dialog->showBox(box, Global::translate("not_need_prompt"), { dialog.get(), &PromptDialogLayer::toggleBox });
    dialog->setAutoFitHight();
    if (isTimeOut(text))
        isHasTimeOutPrompt = dialog->m_isTimeOutPrompt = true;
    return dialog;
}

PromptDialogLayer::~PromptDialogLayer()
{
    if (m_isTimeOutPrompt)
        isHasTimeOutPrompt = false; // its scene may have gone with it
}

void PromptDialogLayer::tell(const std::string& text)
{
    // Several requests can time out together; one notice is enough.
    if (isHasTimeOutPrompt && isTimeOut(text))
        return;
    if (Scene* scene = Director::instance().getRunningScene())
        scene->addChild(create({}, text), zOrder);
}

void PromptDialogLayer::toggleBox() { setTicked(box, !isTicked(box)); }

void PromptDialogLayer::click(Side side)
{
    // The callback may close the dialog, so this reference keeps it alive until the end of the
    // method.
    Ref<PromptDialogLayer> held(this);
    DialogButton button = m_buttons[side];
    // The tick is stored only with the left button; after the right one it is forgotten.
    if (side == Left && button.handler && Global::currentIndex != -1 && !Global::checkNeedPrompt() && isTicked(box))
        Global::setNeedPrompt(Global::currentIndex, true);
    // Reset before the callback, which may set an index for a dialog of its own.
    Global::currentIndex = -1;
    button.handler(button.parameter.get());
    if (m_closesOnClick)
        close();
}

void PromptDialogLayer::close()
{
    // Clearing the member as well keeps the destructor from resetting the flag later, when a newer
    // dialog may have set it.
    if (std::exchange(m_isTimeOutPrompt, false))
        isHasTimeOutPrompt = false;
    DialogBase::close();
}

void PromptDialogLayer::change(Object*, int code)
{
    if (m_closesOnEvent && code == eventCloseDialogs)
        close();
}
