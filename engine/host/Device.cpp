/*
 * Gets what it tells about the device from SDL on each call and keeps no answers.
 */
#include "engine/host/Device.h"

#include <SDL_clipboard.h>
#include <SDL_keyboard.h>
#include <SDL_locale.h>
#include <SDL_stdinc.h>
#include <SDL_video.h>

#include <memory>
#include <string_view>

namespace engine::host {

namespace {

struct Locale {
    std::string language = "en";
    std::string country;
};

Locale preferred()
{
    // SDL lists the preferred locales in one block that the caller frees. Only the first is used;
    // without one, the defaults of Locale hold.
    std::unique_ptr<SDL_Locale, decltype(&SDL_free)> locales(SDL_GetPreferredLocales(), SDL_free);
    if (!locales || !locales.get()->language)
        return {};
    return { locales.get()->language, locales.get()->country ? locales.get()->country : "" };
}

} // namespace

std::string Device::getLanguage()
{
    auto [language, country] = preferred();
    // "zh" with "TW" becomes "zh-Hant", while "zh" with "CN" stays "zh".
    bool traditional = language == "zh" && (country == "TW" || country == "HK" || country == "MO");
    return traditional ? "zh-Hant" : language;
}

std::string Device::getCountry() { return preferred().country; }

bool Device::hasScreen()
{
    // Null as long as SDL's video hasn't started, which counts as no screen.
    const char* screen = SDL_GetCurrentVideoDriver();
    return screen && std::string_view(screen) != "offscreen";
}

bool Device::isInFront() { return SDL_GetKeyboardFocus() != nullptr; }

void Device::copy(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

} // namespace engine::host
