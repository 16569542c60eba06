#pragma once

#include "engine/scene/Node.h"
#include "sample/officer/OfficerInfo.h"

// One officer writes down all that he knows and begins anew. Whom his promotions have used up comes back, too.
class OfficerCompilePage : public engine::Node {
public:
    static engine::Ref<OfficerCompilePage> create() { return engine::createNode<OfficerCompilePage>(); }
    bool init() override;
    void flush(); // forgets an officer who can't do it any more

private:
    OfficerInfo* chosen() const;
    void choose(int officer); // 0: nobody
    void choiceOfficer();
    void compile();

    engine::Ref<engine::Node> m_content;
    int m_officer = 0; // the chosen one
};
