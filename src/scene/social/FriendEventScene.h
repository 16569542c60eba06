#pragma once

#include "game/core/Openable.h"
#include "sample/role/FriendEvent.h"
#include "scene/PagedScreen.h"

// Friends' requests for help on one page, invitations and news of friends on the other
class FriendEventScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object*) override;
    bool init() override;
    void onExit() override;

    void choiceHelp() { choose(FirstPage); }
    void choiceFriend() { choose(SecondPage); }

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    static std::vector<engine::Ref<FriendEvent>> requests();
    void flush();

    engine::Ref<BuildScrollView> m_lists[2];
    engine::Ref<engine::Node> m_emptySigns[2];
    engine::Ref<engine::Node> m_foot; // below the requests for help
    std::size_t m_shown = 0; // how many requests for help the list shows
};
