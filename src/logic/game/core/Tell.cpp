/*
 * Passes events to the global listeners and shows messages as toasts or dialogs. The functions
 * that take a finished text stay silent on a second tap, while tellFailure shows its dialog
 * regardless of taps and takes its text from refusalText.
 */
#include "game/core/Tell.h"

#include "client/ActionEvent.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/base/Log.h"
#include "engine/widget/MenuItem.h"
#include "game/core/PromptManager.h"
#include "game/core/Questions.h"

#include <map>

void fire(int code, engine::Object* source) { Global::globalListenerList->change(source, code); }
// The temporary text object lives until the inner call has returned.
void fire(int code, const std::string& source) { fire(code, engine::make<engine::String>(source).get()); }

// If a player taps a button twice by habit, he reads what the first tap has done, not why the second one did nothing.
void toastText(const std::string& text)
{
    if (!engine::MenuItem::isSecondTap)
        PromptManager::instance()->addMsgInstance(text);
}

void queueToastText(const std::string& text)
{
    if (!engine::MenuItem::isSecondTap)
        PromptManager::instance()->addMsg(text);
}

void showDialogText(const std::string& text)
{
    if (!engine::MenuItem::isSecondTap)
        PromptDialogLayer::tell(text);
}

std::string refusalText(const std::string& reason)
{
    if (Global::checkTranslate(reason))
        return Global::translate(reason);
    engine::logWarning("no text tells the reason \"%s\"", reason.c_str());
    return Global::translate("not_now");
}

void tellFailure(const client::ActionEvent& event)
{
    // The weak references don't keep closed dialogs alive.
    static std::map<std::string, engine::Weak<PromptDialogLayer>> dialogs; // open dialogs, by their text
    const auto* question = engine::as<QuestionNumber>(event.action());
    if ((question && question->isQuiet) || isOutdated(event))
        return;
    const std::string text = refusalText(event.errorMessage());
    engine::Weak<PromptDialogLayer>& open = dialogs[text];
    // If several requests fail for the same reason, one dialog is enough. A dialog that is closed
    // but not yet freed has no parent and doesn't count as open.
    if (open && open->getParent())
        return;
    auto dialog = PromptDialogLayer::create({}, text);
    dialog->show();
    open = dialog;
}
