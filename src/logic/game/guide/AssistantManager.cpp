/*
 * Leads through a tour with one shared driver that follows the steps' next ids, and lets go of
 * that driver once no step follows or the target is lost.
 */
#include "game/guide/AssistantManager.h"

#include "game/core/Tell.h"

using namespace engine;

Ref<AssistantManager> AssistantManager::assistantManager;

void AssistantManager::assistantAction(const std::string& name)
{
    Ref<GuideEvent> first(stepNamed(name));
    if (!first)
        return;
    if (!assistantManager)
        assistantManager = make<AssistantManager>();
    assistantManager->setStep(first.get());
    assistantManager->show();
}

void AssistantManager::destroy()
{
    assistantManager = nullptr;
    fire(eventSwitched);
}

void AssistantManager::nextGuide()
{
    Ref<GuideEvent> next(stepNamed(getStep()->getNextId()));
    if (!next) {
        queueToast("current_assistant_over");
        // May free this driver, so nothing here may touch it afterwards.
        return destroy();
    }
    setStep(next.get());
    show();
}
