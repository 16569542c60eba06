#pragma once

#include "scene/GameScreen.h"
#include "scene/SubPages.h"

// The members of the player's alliance, players who ask to join, players whom it could invite, and what each member has
// donated. Only officers see requests and candidates.
class AllianceMembersPage : public GameScreen<engine::Node> {
public:
    static engine::Ref<AllianceMembersPage> create(engine::Size size) { return engine::createNode<AllianceMembersPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void setVisible(bool isVisible) override; // also shows or hides the chosen list
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

    // Whether somebody who asks to join the alliance waits for the player's answer.
    static bool hasRequests();

private:
    enum Page { Members, Requests, Candidates, Donations };

    void offerPages();

    engine::Ref<SubPages> m_pages;
};
