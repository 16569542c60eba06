#pragma once

#include "scene/alliance/AlliancePages.h"

// A table about the battle over the islands that the server sends page by page. It asks for itself, as that is no matter of
// the alliance's handler.
class FightPages : public AlliancePages {
public:
    void action(client::ActionEvent& event) override;

protected:
    struct Question {
        Kind kind; // without an event
        int command;
        bool isCountFirst = false; // that of the pages; or the page's number
        bool keepsPages = false;
    };
    static constexpr int noEvent = -1;

    using AlliancePages::init;
    bool init(engine::Size size, const Question& question, const TableRow::Columns& columns);
    void ask(int page) override;

private:
    const Question* m_question = nullptr;
};
