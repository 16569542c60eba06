#pragma once

#include "scene/alliance/AlliancePages.h"

// A table about the battle over the islands, which the server sends page by page. The table sends its requests itself, since the
// AllianceHandler has none for this battle.
class FightPages : public AlliancePages {
public:
    void action(client::ActionEvent& event) override;

protected:
    struct Question {
        Kind kind; // its event is `noEvent`, since the table reads the answer itself
        int command;
        bool isCountFirst = false; // the answer begins with the number of pages, and the page's own number follows
        bool keepsPages = false;
    };
    static constexpr int noEvent = -1;

    using AlliancePages::init;
    bool init(engine::Size size, const Question& question, const TableRow::Columns& columns);
    void ask(int page) override;

private:
    const Question* m_question = nullptr;
};
