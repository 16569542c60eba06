#pragma once

#include "sample/role/FriendInfo.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

#include <vector>

// A list of players in the middle of the screen, under a title. Both texts are keys.
class PlayerListPane : public PopupScreen, public ScrollViewContentProducer {
public:
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    bool init(const char* title, const char* emptyText);
    // The key of a text tells how many there are, and can be.
    void list(const std::vector<engine::Ref<FriendInfo>>& players, const char* countText);

private:
    engine::Ref<BuildScrollView> m_list;
};
