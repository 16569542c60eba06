#pragma once

#include "scene/PopupScreen.h"

// Shows when the next reward for staying in the game comes and, once it is there, what it is.
class OnlineRewards : public PopupScreen {
public:
    static engine::Ref<OnlineRewards> create() { return engine::createNode<OnlineRewards>(); }
    bool init() override;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;

private:
    void showState();
    void sendInfo();
    void flush(int sid, int amount);

    bool m_isAsked = false; // the server was asked what the reward is
};
