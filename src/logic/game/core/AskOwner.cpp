/*
 * Moves yes into the ok button's handler, or calls it directly where no prompt can be seen.
 */
#include "game/core/AskOwner.h"

#include "dialogs/PromptDialogLayer.h"
#include "engine/host/Device.h"

void askOwner(const std::string& question, std::function<void()> yes)
{
    if (!engine::host::Device::hasScreen())
        return yes();
    PromptDialogLayer::ask(question, "ok", [yes = std::move(yes)](engine::Object*) { yes(); });
}
