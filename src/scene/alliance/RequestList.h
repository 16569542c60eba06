#pragma once

#include "scene/GameScreen.h"
#include "scene/PagedList.h"
#include "scene/alliance/JoinRulesPane.h"

#include <set>
#include <vector>

class MemberRequestInfo;

// Players who want to join the player's alliance, and the rules for joining. Only officers see this list.
class RequestList : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<RequestList> create(engine::Size size);
    using GameScreen::init;
    bool init(engine::Size size);
    void setVisible(bool isVisible) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    using Request = engine::Ref<MemberRequestInfo>;

    void show();
    void update();
    static bool isOpen(int request);
    void answer(const std::vector<Request>& requests);

    engine::Ref<JoinRulesPane> m_rules;
    engine::Ref<PagedList> m_list;
    std::vector<Request> m_rows; // also requests that other officers have answered, so that no row moves up under the player's finger
    std::set<int> m_answered; // ids of the requests to join that this player has answered
};
