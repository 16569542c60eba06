#pragma once

#include "decor/ControlSwitch.h"
#include "scene/login/FormScreen.h"

#include <map>
#include <string>
#include <vector>

// A panel of switches, in this class for the news that the player wants to get. The server keeps his choice.
class OptNoticeScene : public FormScreen {
public:
    static engine::Ref<OptNoticeScene> create() { return engine::createNode<OptNoticeScene>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    struct Row {
        int option;
        std::string caption; // key of a text, as are `on` and `off`
        const char* on = "yes";
        const char* off = "no";
    };
    bool init(const char* title, const char* subtitle, const std::vector<Row>& rows);

    virtual bool isOn(int option) const;
    virtual void switchSetting(int option, bool isOn);

private:
    std::map<int, engine::Ref<ControlSwitch>> m_switches; // by the option that they switch
};

// Switches for how the game behaves on this device, and for two more options that the server keeps
class OptSettingScene : public OptNoticeScene {
public:
    static engine::Ref<OptSettingScene> create() { return engine::createNode<OptSettingScene>(); }
    bool init() override;

protected:
    bool isOn(int option) const override;
    void switchSetting(int option, bool isOn) override;
};

// Switches for the purchases before which the player wants to be asked
class OptPurchaseScene : public OptNoticeScene {
public:
    static engine::Ref<OptPurchaseScene> create() { return engine::createNode<OptPurchaseScene>(); }
    bool init() override;

protected:
    bool isOn(int kind) const override;
    void switchSetting(int kind, bool isOn) override;
};
