#include "game/core/Tell.h"

#include "client/ActionEvent.h"
#include "game/core/PromptManager.h"
#include "scene/PromptDialogLayer.h"

void fire(int code, engine::Object* source) { Global::globalListenerList->change(source, code); }
void fire(int code, const std::string& source) { fire(code, engine::make<engine::String>(source).get()); }

void toastText(const std::string& text) { PromptManager::instance()->addMsgInstance(text); }
void queueToastText(const std::string& text) { PromptManager::instance()->addMsg(text); }

void tellFailure(const client::ActionEvent& event) { PromptDialogLayer::tell(Global::translate(event.errorMessage())); }
