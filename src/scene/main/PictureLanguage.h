#pragma once

#include "decor/TransMaker.h"
#include "engine/file/Settings.h"
#include "game/core/Global.h"

// How the name of a picture with words on it ends, by the player's language.
inline const char* pictureLanguage()
{
    std::string language = engine::Settings::instance().getText(TransMaker::languageKey);
    return language == Global::CN_S ? "hans" : language == Global::CN_T ? "hant" : "en";
}
