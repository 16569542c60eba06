#pragma once

#include "common/ServerPort.h"
#include "scene/alliance/AlliancePages.h"

// A table about wars, which the server sends page by page. The table reads the answers itself: if they came as an event, the
// alliance's screen below would turn its pages, too.
class WarPages : public AlliancePages {
public:
    void action(client::ActionEvent& event) override;

protected:
    static constexpr int noEvent = -1;

    void setCommand(int command) { m_command = command; }
    void ask(int page) override;

private:
    int m_command = 0;
};
