#pragma once

#include "decor/TextInputBox.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/FourTabs.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

class FriendInfo;

// The player's friends, those whom he has blocked, the greetings that friends have sent him, and other players whom he may
// like, a tab for each
class SocialPage : public GameScreen<engine::Node>, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    enum Tab { Friends, Blocked, Power, Commended };

    static engine::Ref<SocialPage> create(engine::Size size, Tab tab = Friends) { return engine::createNode<SocialPage>(size, tab); }
    using GameScreen::init;
    bool init(engine::Size size, Tab tab);
    void onEnter() override;
    void choose(Tab tab);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    // Whether friends have sent the player greetings that he can still take today
    static bool isPowerWaiting();

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    struct Look;
    static const Look looks[];

    const Look& look() const;
    std::vector<engine::Ref<FriendInfo>> players() const;
    void flush();
    void showCounts();
    void showFoot();
    void showNameEntry();
    void showRefresh();
    void showDraws();

    void addPlayer();
    void befriend(const std::string& name);
    void block(const std::string& name);
    void sendToAll();
    void takeAll();
    void changeCommend();
    void drawPrizes(int count);

    Tab m_tab = Friends;
    engine::Ref<FourTabs> m_tabs;
    engine::Ref<engine::Node> m_head; // the counts and the button below the tabs
    engine::Ref<engine::Node> m_foot;
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_emptySign;
    engine::Ref<TextInputBox> m_name;
    int m_commendedAt = 0; // when the player last asked for other recommended players
    bool m_isFirstVisit = true;
};
