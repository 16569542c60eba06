#pragma once

#include "client/ChangeListener.h"
#include "client/TimerEvent.h"
#include "game/core/Busy.h"
#include "game/guide/GuideChain.h"

#include <optional>
#include <string>

class PreviewIsland;

// The tutorial that leads a new player through his first minutes. The object exists while there are steps to show. The
// device and the server keep how far the player is.
class GuideManager : public GuideChain, public client::ChangeListener, public client::TimerListener {
public:
    static constexpr int eventOver = 1298;
    static constexpr int eventShowOpening = 1952; // asks the main screen to show how the port opens
    static constexpr int eventOpeningShown = 1953; // fired when the main screen has shown how the port opens

    // Whether the tutorial is over. Until then, screens leave out what would distract.
    static bool checkGuide();

    // Called after each login. If the same player has only been logged in again, the tutorial goes on where he is.
    static void enter();
    static void leave(); // called when the game returns to the login screen
    // Goes on with the tutorial and opens the screen for it. Returns false if the tutorial is over; then no screen
    // opens.
    static bool guideAction();
    // Tells the server which step shows, when the game goes to the background.
    static void sendGuideIndexToServer();
    // Creates the island beside the player's own that he attacks first.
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
    void showLastStep(); // after the player has skipped the others
    void goOnAfterLogin();

    void happened(int code);

    static std::string markKey; // the device's setting that holds this player's progress; empty on the login screen
    static int m_iTaskMark; // number of the step to resume at; 0: the tutorial hasn't begun
    static engine::Ref<GuideManager> guideManager;

    std::optional<Busy> m_busy;
    bool m_isIntro = false; // the player still has to see the pictures and the battle before the port
    bool m_isSkipped = false;
};
