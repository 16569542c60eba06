#pragma once

#include "sample/role/FriendInfo.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

#include <vector>

// A list of players in the middle of the screen, under a title. `init` gets the keys of two texts.
class PlayerListPane : public PopupScreen, public ScrollViewContentProducer {
public:
    void change(engine::Object* source, int code) override;

protected:
    using PopupScreen::init;
    bool init(const char* title, const char* emptyText);
    // `countText` is the key of a text with places for the number of players and for the largest number.
    void list(const std::vector<engine::Ref<FriendInfo>>& players, const char* countText);
    virtual void flush() = 0; // lists the players anew

private:
    engine::Ref<BuildScrollView> m_list;
};
