/*
 * Shows one prompt at a time: while the earlier dialog still has a parent, a further call returns
 * at once.
 */
#include "scene/core/UpdateDemand.h"

#include "dialogs/PromptDialogLayer.h"
#include "game/core/Global.h"
#include "game/login/gotoAppStore.h"

using namespace engine;

void UpdateDemand::show(const std::string& address)
{
    static Weak<PromptDialogLayer> open; // each new connection learns anew that the game is too old
    if (open && open->getParent())
        return;
    // The handler copies the address, since the reference may be gone when the player taps.
    DialogButton update { Global::translate("confirm"), [address](Object*) { gotoAppStore(address); }, nullptr };
    auto dialog = PromptDialogLayer::create({}, Global::translate("updateClient"), update);
    dialog->showSingleButton();
    dialog->setSingleClickable(false);
    dialog->setIsClose(false);
    dialog->show();
    open = dialog;
}
