#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"

class TittleInfo;

// Announces a title that the player has won, or that one of his titles has ended. During a battle, the announcement
// waits.
class TittleSystemPrompt : public PopupScreen, public Openable {
public:
    // `news` is the TittleInfo of a title that the player has won, or an Integer with a TittleSystemManager::Notice.
    void open(engine::Object* news) override;
    bool isModal() const override { return true; }
    bool endWithScreen() override { return false; } // a title has nothing to do with the screen below
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    bool init(const TittleInfo* won, int notice);
    void openTittleSystemScene();
    void showInPeace();
    void appear();
};
