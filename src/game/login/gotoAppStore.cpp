/*
 * Opens an address outside the game; only where exthelper answers -2 is it copied instead and the
 * player told so.
 */
#include "game/login/gotoAppStore.h"

#include "engine/host/Device.h"
#include "extHelper/exthelper.h"
#include "game/core/Global.h"
#include "scene/PromptDialogLayer.h"

void gotoAppStore(const std::string& url)
{
    constexpr int noBrowser = -2;
    if (exthelper::OpenURL(url) != noBrowser)
        return;
    engine::host::Device::copy(url);
    PromptDialogLayer::tell(Global::translate("addressCopied"));
}
