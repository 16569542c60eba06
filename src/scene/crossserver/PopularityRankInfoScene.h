#pragma once

#include "scene/PopupScreen.h"

// Who one of the captains in the finals is
class PopularityRankInfoScene : public PopupScreen {
public:
    static engine::Ref<PopularityRankInfoScene> create(client::IoBuffer& reply)
    {
        return engine::createNode<PopularityRankInfoScene>(&reply);
    }
    using GameScreen::init;
    bool init(client::IoBuffer* reply);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void inifInfo(client::IoBuffer& reply);
    void showHead(int sid) const;
};
