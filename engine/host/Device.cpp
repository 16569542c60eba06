#include "engine/host/Device.h"

#include <SDL_locale.h>
#include <SDL_messagebox.h>
#include <SDL_stdinc.h>
#include <SDL_video.h>

#include <memory>

namespace engine::host {

namespace {

struct Locale {
    std::string language = "en";
    std::string country;
};

Locale preferred()
{
    std::unique_ptr<SDL_Locale, decltype(&SDL_free)> locales(SDL_GetPreferredLocales(), SDL_free);
    if (!locales || !locales.get()->language)
        return {};
    return { locales.get()->language, locales.get()->country ? locales.get()->country : "" };
}

} // namespace

std::string Device::getLanguage()
{
    auto [language, country] = preferred();
    bool traditional = language == "zh" && (country == "TW" || country == "HK" || country == "MO");
    return traditional ? "zh-Hant" : language;
}

std::string Device::getCountry() { return preferred().country; }

bool Device::confirm(const std::string& question)
{
    const char* screen = SDL_GetCurrentVideoDriver();
    if (!screen || std::string_view(screen) == "offscreen")
        return true;
    constexpr int yes = 1;
    const SDL_MessageBoxButtonData buttons[] {
        { SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT, 0, "No" },
        { SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT, yes, "Yes" },
    };
    const SDL_MessageBoxData box { 0, nullptr, "", question.c_str(), 2, buttons, nullptr };
    int answer = 0;
    return SDL_ShowMessageBox(&box, &answer) == 0 && answer == yes;
}

} // namespace engine::host
