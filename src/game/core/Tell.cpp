/*
 * Hands events to the global listener list and texts to the toasts, and shows failures in dialogs
 * that don't pile up with the same text.
 */
#include "game/core/Tell.h"

#include "client/ActionEvent.h"
#include "game/core/PromptManager.h"
#include "game/core/Questions.h"
#include "scene/PromptDialogLayer.h"

#include <map>

void fire(int code, engine::Object* source) { Global::globalListenerList->change(source, code); }
void fire(int code, const std::string& source) { fire(code, engine::make<engine::String>(source).get()); }

void toastText(const std::string& text) { PromptManager::instance()->addMsgInstance(text); }
void queueToastText(const std::string& text) { PromptManager::instance()->addMsg(text); }

void tellFailure(const client::ActionEvent& event)
{
    static std::map<std::string, engine::Weak<PromptDialogLayer>> dialogs; // by what they say
    // The action's type decides, as quietly() may have returned long before the answer comes.
    if (engine::as<QuietAction>(event.action()))
        return;
    const std::string text = refusalText(event.errorMessage());
    engine::Weak<PromptDialogLayer>& open = dialogs[text];
    // A dialog that is still alive but has no parent counts as closed, so its text may show again.
    if (open && open->getParent())
        return;
    auto dialog = PromptDialogLayer::create({}, text);
    dialog->show();
    open = dialog;
}
