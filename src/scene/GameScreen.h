#pragma once

#include "client/ChangeListener.h"
#include "dialogs/CustomLayer.h"
#include "game/core/DataAccessCallBack_.h"
#include "game/core/Global.h"

// The base of screens that ask the server questions or hear events, also of panes and popups (GameScreen<GlassPane>). While the
// screen is on stage, it listens to the global event bus. As it leaves, it drops its questions, since nobody would see the answers.
template <class Layer = CustomLayer> class GameScreen : public Layer, public DataAccessCallBack_, public client::ChangeListener {
public:
    void onEnter() override
    {
        Layer::onEnter();
        Global::globalListenerList->addListener(this);
    }
    void onExit() override
    {
        Global::globalListenerList->removeListener(this);
        clear();
        Layer::onExit();
    }
    void action(client::ActionEvent&) override { }
};
