#pragma once

#include "scene/PopupScreen.h"

// Where the player reports to the server what another one has said.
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

    // Of all reports; until the first one there was none
    static inline int lastShareReportTime = 0;

    std::string m_name;
    std::string m_line;
};
