#pragma once

#include "client/ChangeListener.h"
#include "client/TimerEvent.h"
#include "game/core/Busy.h"
#include "game/guide/GuideChain.h"

#include <optional>
#include <string>

class PreviewIsland;

// The tutorial that leads a new player through his first minutes. It exists while there are steps to show; how far the
// player is, is kept on the device and by the server.
class GuideManager : public GuideChain, public client::ChangeListener, public client::TimerListener {
public:
    static constexpr int eventOver = 1298;
    static constexpr int eventShowOpening = 1952; // of the port, by the main screen,
    static constexpr int eventOpeningShown = 1953; // which says when that is done

    // False while the tutorial isn't over. Screens then leave out what would distract.
    static bool checkGuide();

    // A player has logged in. Who has only been logged in again goes on where he is.
    static void enter();
    static void leave(); // to the login screen
    // Opens the main screen and leads on there. False where the tutorial is over, and the main screen is still to open.
    static bool guideAction();
    // The game goes to the background.
    static void sendGuideIndexToServer();
    // The island beside the player's that he attacks first
    static engine::Ref<PreviewIsland> createGuideIsland();

    GuideManager();
    ~GuideManager() override;

    void onTimer(client::TimerEvent& event) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    void changeOO(engine::Object* source, int code, engine::Object* first, engine::Object* second) override;

protected:
    int getMark() const override { return m_iTaskMark; }
    void saveMark(int mark) override;
    bool isAtStart() const override;
    bool isReached(const std::string& goal, bool isPassingOver) const override;
    void finish(bool isSilent) override;
    void sureSkipGuide() override;

private:
    static void readMark();
    static void saveGuideIndex(int index, bool finished);
    static int getLastIndex();
    void openPort();
    void leaveIntro();

    void happened(int code);

    static std::string markKey; // the setting of the player whose mark it is; empty on the login screen
    static int m_iTaskMark; // the step to resume at; 0: the tutorial hasn't begun
    static engine::Ref<GuideManager> guideManager;

    std::optional<Busy> m_busy;
    bool m_isIntro = false; // pictures and a battle, before the port
    bool m_isSkipped = false;
};
