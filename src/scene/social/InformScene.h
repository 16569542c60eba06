#pragma once

#include "scene/PopupScreen.h"

// Where the player reports to the server what another player has said.
class InformScene : public PopupScreen {
public:
    static engine::Ref<InformScene> create(const std::string& name, const std::string& line)
    {
        return engine::createNode<InformScene>(name, line);
    }
    bool init(const std::string& name, const std::string& line);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void action(client::ActionEvent& event) override;

private:
    bool isBlocking() const;
    void selectBlackList();
    void sendInform();
    void sureSendInform();

    // When the player last reported somebody; 0 until he does so for the first time
    static inline int lastShareReportTime = 0;

    std::string m_name;
    std::string m_line;
};
