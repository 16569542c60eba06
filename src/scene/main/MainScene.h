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
// The class has several source files: MainSceneViews.cpp, and so on for Display, Menu, Nodes, Events, Offers and
// Effects.
class MainScene : public GameScreen<>, public engine::SelectorResolver, public Openable {
public:
    static constexpr int eventResourcesShown = 1017;
    static constexpr int eventWorldShown = 1251;

    static engine::Ref<engine::Scene> scene();
    static engine::Ref<MainScene> create() { return engine::createNode<MainScene>(); }
    // Becomes the running scene.
    void open(engine::Object* parameter) override;
    // While another screen covers the whole main screen, the main screen isn't drawn.
    static void hideMainScene() { setDrawn(false); }
    static void showMainScene() { setDrawn(true); }

    bool init() override;
    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;
    bool isMainScreen() const override { return true; }
    void keyBackDoubleClicked() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeII(engine::Object* source, int code, int x, int y) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    void changeOO(engine::Object* source, int code, engine::Object* first, engine::Object* second) override;
    void changePP(engine::Object* source, int code, engine::Point& from, engine::Point& to) override;

    void openPortPanel() { openPanel(Port); }
    void openIslandPanel() { openPanel(Island_); }
    void openWorldPanel() { openPanel(World); }
    engine::Node* getPortScene() const { return m_views[Port].get(); }
    engine::Node* getIslandScene() const { return m_views[Island_].get(); }
    engine::Node* getTheWorldScene() const { return m_views[World].get(); }

    void flush();
    void flushRescoure();
    void flushActive();
    void flushExp();
    void flushWarn();
    static engine::Color3 getResourceColor(double amount, double warehouses, double limit);

    void addPromptMsg(const std::string& text, engine::Point place = { 320, 766 }) { m_promptLine.show(*this, text, place); }

    // Tells at what times of the day the player can fetch free energy.
    static void onlineRewardsTips();

    static void unReAction(engine::Node* node) { bobMark(node); }
    static engine::Ref<engine::Node> createEmptyUINode(const std::string& textKey) { return createEmptySign(textKey); }

private:
    enum View { Port, Island_, World };
    static constexpr int viewMenu = 17; // node of mainUI.ccbi

    engine::Node* part(std::initializer_list<int> path) const { return m_root->getChildByPath(path); }
    void setShown(std::initializer_list<int> path, bool isShown);
    void openScreen(const ScreenOpening& opening, engine::Object* source = nullptr);

    void showView(View view);
    void openPanel(View view); // shows the view, and tells what it is for
    bool isShown(View view) const { return m_views[view] && m_views[view]->isVisible(); }
    engine::Ref<engine::Node> makeView(View view);
    void makeViewTitles();

    void makeHead();
    void makeBars();
    void showVipLevel();
    void showRechargeMark();
    void showBuildQueueOffer();
    void createProsperousNode();
    void showSystemTimes();
    void showSystemTimesTips();

    void createMainScroll();
    void showInfo();
    void welcome();
    void showChatLine(); // the latest line of the world's or the alliance's chat
    void showChatLine(const Message& message);
    void showChatMarks();
    void showHorns(); // shows or hides the line for messages sent with a horn, by the player's setting
    void openEquipment();
    void openOnceASecond(const ScreenOpening& opening);
    void showFleetMark();
    void checkMail();

    void initShortcutNode();
    void addBuildingShortcut(int buildingType);
    void resetNodeList();
    void placeNodeList();
    void makeFloatingNodes();
    void placeFloatingNodes();

    void needBuyBuildQueue(const std::string& reason = {}); // `reason` tells why the offer comes up now
    void buyBuildingQueue();
    void tellFullQueue(const std::string& reason);
    void offerVip();
    void showVip();
    void recommendBinding(const std::string& text, const char* button, bool isOnlyChoice);
    void openBindAcount();
    void createReinforcements(bool isFirst);
    void showGuideAwardTips();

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
    static void setDrawn(bool isDrawn);
    // Moves a node off the screen: up or down if it lies near the top or the bottom, else sideways. Of a node at (0, 0),
    // the children move instead. A negative distance brings them back.
    static void createMoveFromScreenCenterAction(engine::Node& node, float distance, float duration);

    void lockClick();
    void unlockClick() { m_isClickLocked = false; }

    engine::Ref<engine::Node> m_root;
    std::array<engine::Ref<engine::Node>, 3> m_views;
    engine::Ref<ScrollView> m_menu;
    engine::Ref<engine::Node> m_menuPage; // the first page of m_menu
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
