#pragma once

#include "scene/GameScreen.h"
#include "scene/SubPages.h"

// Who belongs to the player's alliance and who wants to, whom it could invite, and what each member gives. Only officers
// take people in.
class AllianceMembersPage : public GameScreen<engine::Node> {
public:
    static engine::Ref<AllianceMembersPage> create(engine::Size size) { return engine::createNode<AllianceMembersPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void setVisible(bool isVisible) override; // of its pages, too, so that they know that they are looked at again
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

    // Whether somebody waits for the player's answer
    static bool hasRequests();

private:
    enum Page { Members, Requests, Candidates, Donations };

    void offerPages();

    engine::Ref<SubPages> m_pages;
};
