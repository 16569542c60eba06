/*
 * Opens an address outside the game, or copies it and tells the player if there is no browser.
 */
#include "game/login/gotoAppStore.h"

#include "engine/host/Device.h"
#include "extHelper/exthelper.h"
#include "game/core/Tell.h"

void gotoAppStore(const std::string& url)
{
    constexpr int noBrowser = -2;
    if (exthelper::OpenURL(url) != noBrowser)
        return;
    engine::host::Device::copy(url);
    showDialog("addressCopied");
}
