#pragma once

#include "common/ServerPort.h"
#include "scene/alliance/AlliancePages.h"

// A table about wars that the server sends page by page. It asks for itself: if all heard the answer, the screen of the
// alliance below would turn its pages, too.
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
