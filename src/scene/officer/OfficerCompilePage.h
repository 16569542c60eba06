#pragma once

#include "engine/scene/Node.h"
#include "sample/officer/OfficerInfo.h"

// The page on which an officer writes a book: he begins again at level 1, and the player gets back his merits and the officers
// whom his promotions have used up.
class OfficerCompilePage : public engine::Node {
public:
    static engine::Ref<OfficerCompilePage> create() { return engine::createNode<OfficerCompilePage>(); }
    bool init() override;
    void flush(); // empties the place if the chosen officer can't write a book any more

private:
    OfficerInfo* chosen() const;
    void choose(int officer); // id of the officer; 0 empties the place
    void choiceOfficer();
    void compile();

    engine::Ref<engine::Node> m_content;
    int m_officer = 0; // id of the chosen officer; 0 if there is none
};
