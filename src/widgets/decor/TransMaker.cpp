/*
 * Adapts positions, sizes and resource paths to the current design size and language. The language
 * folder lives in the settings: transLanguagePath() fills it from the device when it is empty, and
 * languageFile() builds on that and falls back to English.
 */
#include "decor/TransMaker.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "engine/file/Settings.h"
#include "engine/host/Device.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace {

constexpr float moreHeight = 1136 - 960;

struct Language {
    const char* tag;
    const char* folder;
};
// getDeviceLanguage() returns positions in this list, so an entry inserted in the middle changes
// the numbers of those after it.
constexpr Language languages[] = { { "zh-Hant", "hant/" }, { "zh", "hans/" }, { "de", "de/" }, { "it", "it/" }, { "ko", "kr/" },
    { "en", "en/" }, { "fr", "fr/" }, { "ru", "ru/" }, { "ja", "jp/" }, { "tr", "tur/" }, { "th", "th/" }, { "vi", "vn/" },
    { "es", "esp/" }, { "pt", "pt/" }, { "nl", "nl/" } };

const Language* languageOfDevice()
{
    std::string device = host::Device::getLanguage();
    // The tag must match exactly. Without a match this is the end of the list, not null, so
    // callers compare with std::end(languages).
    return std::ranges::find_if(languages, [&](const Language& language) { return device == language.tag; });
}

bool isTall() { return Director::instance().getDesignSize() == Size { 640, 1136 }; }

} // namespace

Point TransMaker::transPoint(float x, float y, float divisor)
{
    Size design = Director::instance().getDesignSize();
    // Dividing the longer side by the shorter makes the orientation irrelevant: 1136 / 640 = 1.775
    // is tall, 960 / 640 = 1.5 isn't. isTall() is stricter and accepts exactly 640 x 1136.
    bool tall = std::max(design.width, design.height) / std::min(design.width, design.height) > 1.6f;
    // With divisor 2, a y of 480 becomes 480 + 88 = 568, the centre of the taller design.
    return { x, tall ? y + moreHeight / divisor : y };
}

Size TransMaker::transSize(float width, float height) { return { width, isTall() ? height + moreHeight : height }; }

std::string TransMaker::transLanguagePath(const std::string& file)
{
    std::string folder = Settings::instance().getText(languageKey);
    if (folder.empty()) {
        const Language* language = languageOfDevice();
        folder = std::string("config/") + (language == std::end(languages) ? "en/" : language->folder);
        Settings::instance().setText(languageKey, folder);
        Settings::instance().flush();
    }
    return folder + file;
}

std::string TransMaker::languageFile(const std::string& file)
{
    const std::string own = transLanguagePath(file);
    // Only the check uses the ending ".dat": for "config/de/a.txt" it looks for "config/de/a.dat",
    // but returns the path with ".txt".
    const std::string stored = own.substr(0, own.rfind('.')) + ".dat";
    return Files::instance().find(stored) ? own : "config/en/" + file;
}

int TransMaker::getDeviceLanguage()
{
    const Language* language = languageOfDevice();
    return language == std::end(languages) ? -1 : static_cast<int>(language - languages);
}

std::string TransMaker::getResourcePathByDevice()
{
    Size design = Director::instance().getDesignSize();
    logInfo(isTall() ? "尺寸:iphone5,屏幕宽=%f,屏幕高=%f" : "尺寸:iphone4,屏幕宽=%f,屏幕高=%f", design.width, design.height);
    return isTall() ? "UIResource/iphone5/" : "UIResource/public/";
}
