#include "dialogs/PromptDialogLayer.h"

#include "engine/touch/TapSeries.h"
#include "game/core/Global.h"
#include "game/core/OrderSender.h"
#include "game/core/Tell.h"

#include <map>

using namespace engine;

namespace {
constexpr int box = 6;
// What the box says with kinds of questions that are about more than the player reads above it
const std::map<int, const char*> boxTexts {
    { 2, "not_need_prompt_purchases" }, // shops and lotteries
    { 8, "not_need_prompt_sweeps" }, // sweeps that take sweep orders, and sweeps that take gems
    { 12, "not_need_prompt_crates" }, // officers' crates of all prices
};
bool hasUnansweredPrompt = false; // whether a dialog is open that says that an order wasn't answered

// Tells the player if the screen that was to act on his "yes" has closed meanwhile.
Callback<Object*> orTell(const Callback<Object*>& yes)
{
    if (!yes.target())
        return yes;
    return [yes](Object* parameter) { yes ? yes(parameter) : toast("not_now"); };
}

} // namespace

Ref<PromptDialogLayer> PromptDialogLayer::create(
    const std::string& title, const std::string& text, const DialogButton& left, const DialogButton& right)
{
    auto dialog = make<PromptDialogLayer>();
    if (!dialog->init())
        return nullptr;
    dialog->m_buttons[Left] = { left.text, orTell(left.handler), left.parameter };
    dialog->m_buttons[Right] = right;
    dialog->setTitle(title);
    dialog->lowerText();
    dialog->setContent(text);
    dialog->setButton(Left, left.text, { dialog.get(), &PromptDialogLayer::leftClick });
    dialog->setButton(Right, right.text, { dialog.get(), &PromptDialogLayer::rightClick });
    if (left.text.empty())
        dialog->keepOneButton();
    dialog->m_kind = std::exchange(Global::currentIndex, -1);
    if (dialog->m_kind != -1) {
        const auto special = boxTexts.find(dialog->m_kind);
        dialog->showSingleBox(box, Global::translate(special == boxTexts.end() ? "not_need_prompt" : special->second),
            { dialog.get(), &PromptDialogLayer::toggleBox });
    }
    dialog->setAutoFitHight();
    if (text == Global::translate(client::ServerException::timeOut))
        dialog->m_mark = &isHasTimeOutPrompt;
    else if (text == Global::translate(OrderSender::unanswered))
        dialog->m_mark = &hasUnansweredPrompt;
    return dialog;
}

void PromptDialogLayer::onEnter()
{
    // All requests of a broken connection time out together, but only the first dialog tells the player.
    if (m_mark && std::exchange(*m_mark, true)) {
        m_mark = nullptr; // the dialog that is already open has set the flag, so this one mustn't clear it in onExit()
        return close();
    }
    DialogBase::onEnter();
}

void PromptDialogLayer::onExit()
{
    if (m_mark)
        *m_mark = false;
    DialogBase::onExit();
}

void PromptDialogLayer::tell(const std::string& text) { create({}, text)->show(); }

void PromptDialogLayer::ask(const std::string& text, std::string_view button, const Callback<Object*>& yes)
{
    create({}, text, { Global::translate(button), yes })->show();
}

Ref<PromptDialogLayer> PromptDialogLayer::askUnlessOff(
    int kind, const std::string& text, std::string_view button, const Callback<Object*>& yes)
{
    if (isOff(kind) && TapSeries::instance().isMeant(text)) {
        if (!MenuItem::isSecondTap)
            yes(nullptr);
        return nullptr;
    }
    Global::currentIndex = kind; // create() reads the kind of question from here
    auto question = create({}, text, { Global::translate(button), yes });
    question->show();
    return question;
}

Ref<PromptDialogLayer> PromptDialogLayer::askIfAstray(const std::string& text, std::string_view button, const Callback<Object*>& yes)
{
    if (TapSeries::instance().isMeant(text)) {
        yes(nullptr);
        return nullptr;
    }
    auto question = create({}, text, { Global::translate(button), yes });
    question->show();
    return question;
}

bool PromptDialogLayer::isOff(int kind)
{
    const int before = std::exchange(Global::currentIndex, kind);
    const bool isOff = Global::checkNeedPrompt();
    Global::currentIndex = before;
    return isOff;
}

void PromptDialogLayer::toggleBox() { setTicked(box, !isTicked(box)); }

void PromptDialogLayer::click(Side side)
{
    Ref<PromptDialogLayer> held(this);
    DialogButton button = m_buttons[side];
    if (side == Left && button.handler && m_kind != -1 && isTicked(box))
        Global::setNeedPrompt(m_kind, true);
    button.handler(button.parameter.get());
    if (m_closesOnClick)
        close();
}

void PromptDialogLayer::change(Object*, int code)
{
    if (m_closesOnEvent && code == eventCloseDialogs)
        close();
}
