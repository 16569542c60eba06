#pragma once

#include "decor/ScrollView.h"
#include "engine/layout/SelectorResolver.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/Openable.h"
#include "scene/EmptySign.h"
#include "scene/GameScreen.h"
#include "scene/chat/HornShowNode.h"
#include "scene/main/PowerTip.h"
#include "scene/main/PromptLine.h"
#include "scene/main/ScreenOpening.h"
#include "scene/main/ShortcutList.h"
#include "ui/BobbingMark.h"
#include "ui/ListNode.h"

#include <array>
#include <string>

class Message;

// Where the player lives: the port, the island or the world, and around it what he has and where he can go.
//
// Its parts have a source file each: Views, Display, Menu, Events, Offers, Effects.
class MainScene : public GameScreen<>, public engine::SelectorResolver, public Openable {
public:
    static constexpr int eventResourcesShown = 1017;
    static constexpr int eventWorldShown = 1251;

    static engine::Ref<engine::Scene> scene();
    static engine::Ref<MainScene> create() { return engine::createNode<MainScene>(); }
    // In place of the running scene
    void open(engine::Object* parameter) override;
    // A screen that covers all of it spares the work of drawing it.
    static void hideMainScene() { setDrawn(false); }
    static void showMainScene() { setDrawn(true); }

    bool init() override;
    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;
    void keyBackDoubleClicked() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeII(engine::Object* source, int code, int x, int y) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    void changeOO(engine::Object* source, int code, engine::Object* first, engine::Object* second) override;
    void changePP(engine::Object* source, int code, engine::Point& from, engine::Point& to) override;

    // Views
    void openPortPanel();
    void openIslandPanel();
    void openWorldPanel();
    engine::Node* getPortScene() const { return m_views[Port].get(); }
    engine::Node* getIslandScene() const { return m_views[Island_].get(); }
    engine::Node* getTheWorldScene() const { return m_views[World].get(); }

    // The player's state
    void flush();
    void flushRescoure();
    void flushActive();
    void flushExp();
    void flushWarn();
    static engine::Color3 getResourceColor(double amount, double warehouses, double limit);

    void addPromptMsg(const std::string& text, engine::Point place) { m_promptLine.show(*this, text, place); }

    // How energy is delivered
    static void onlineRewardsTips();

    static void unReAction(engine::Node* node) { bobMark(node); }
    static engine::Ref<engine::Node> createEmptyUINode(const std::string& textKey) { return createEmptySign(textKey); }

private:
    enum View { Port, Island_, World };

    engine::Node* part(std::initializer_list<int> path) const { return m_root->getChildByPath(path); }
    void setText(std::initializer_list<int> path, const std::string& text);
    void setShown(std::initializer_list<int> path, bool isShown);
    void openScreen(const ScreenOpening& opening, engine::Object* source = nullptr);

    // Views
    void showView(View view);
    bool isShown(View view) const { return m_views[view] && m_views[view]->isVisible(); }
    engine::Ref<engine::Node> makeView(View view);
    void makeViewTitles();

    // Display
    void makeHead();
    void makeBars();
    void showVipLevel();
    void showRechargeMark();
    void showBuildQueueOffer();
    void createProsperousNode();
    void showSystemTimes();
    void showSystemTimesTips();

    // Menu
    void createMainScroll();
    void showInfo();
    void welcome();
    void showChatLine(); // what the world or the alliance has heard last
    void showChatLine(const Message& message);
    void showChatMarks();
    void showHorns(); // where the player wants them
    void openAlliance();
    void openEquipment();
    void openOnceASecond(const ScreenOpening& opening);
    void showFleetMark();
    void checkMail();

    // Floating nodes
    void initShortcutNode();
    void addBuildingShortcut(int buildingType);
    void resetNodeList();
    void placeNodeList();
    void makeFloatingNodes();
    void placeFloatingNodes();

    // Offers and news
    void needBuyBuildQueue(const std::string& reason = {}); // why it comes up just now
    void buyBuildingQueue();
    void tellFullQueue(const std::string& reason);
    void offerVip();
    void showVip();
    void recommendBinding(const std::string& text, const char* button, bool isOnlyChoice);
    void openBindAcount();
    void createReinforcements(bool isFirst);
    void showGuideAwardTips();

    // Effects
    void playAttackAlert();
    void playAttackAlertDelay();
    void playBackMusic();
    void createLevelUpAction();
    void createGetAwardAni(engine::Point from, engine::Point to);
    enum class Banner { Advance, Level, Reinforce };
    void openCommonEffect(Banner banner);
    void showTittleSystemTimeout();
    void createGuideAni();
    engine::Ref<engine::Node> createGuideText();
    void showGuidePortAni();
    void finishGuidePortAni();
    // Every piece around the view leaves the screen by the nearest edge, or comes back where the distance is negative.
    static void setDrawn(bool isDrawn);
    static void createMoveFromScreenCenterAction(engine::Node& node, float distance, float duration);

    void lockClick();
    void unlockClick() { m_isClickLocked = false; }

    engine::Ref<engine::Node> m_root;
    std::array<engine::Ref<engine::Node>, 3> m_views;
    engine::Ref<ScrollView> m_menu;
    engine::Ref<engine::Node> m_menuPage; // the first
    engine::Ref<ShortcutList> m_shortcuts;
    engine::Ref<ListNode> m_nodeList;
    engine::Ref<engine::Node> m_floating;
    engine::Weak<engine::Node> m_systemTimeTip;
    engine::Ref<HornShowNode> m_horns;
    PromptLine m_promptLine;
    PowerTip m_powerTip;
    int m_seenVipLevel = 0;
    int m_seenLevel = 0;
    bool m_isClickLocked = false;
    bool m_isCheckingMail = false;
};
