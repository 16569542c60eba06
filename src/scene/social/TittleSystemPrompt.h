#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"

class TittleInfo;

// Announces a title that the player has won, or that one of his has ended. A battle comes first: it waits until that is over.
class TittleSystemPrompt : public PopupScreen, public Openable {
public:
    // A TittleInfo that is won, or an Integer with a TittleSystemManager::Notice
    void open(engine::Object* news) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    bool init(const TittleInfo* won, int notice);
    void openTittleSystemScene();
    void showInPeace();
    void appear();
};
