/*
 * Joins a popup with the producer of its own list cells, so the screen that receives the reply
 * also draws each entry of it.
 */
#pragma once

#include "scene/PopupScreen.h"
#include "ui/ScrollViewContentProducer.h"

// All ships that one member has given to his alliance, by kind.
class AllianceDonateTotalScene : public PopupScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<AllianceDonateTotalScene> create(const std::string& member)
    {
        return engine::createNode<AllianceDonateTotalScene>(member);
    }
    using PopupScreen::init;
    // Without the using declaration above, this overload would hide the init functions of
    // PopupScreen.
    bool init(const std::string& member);
    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* ships) override;

private:
    void sendDonateTotalSigal(const std::string& member);
};
