#pragma once

#include "scene/PopupScreen.h"

// Name, power, server and alliance of a captain in the finals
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
