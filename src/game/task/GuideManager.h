#pragma once

// The tutorial that leads a new player step by step.
class GuideManager {
public:
    static GuideManager* instance();

    // False while a step waits for the player: the back key then does nothing.
    static bool checkGuide();
    // Shows the next step after a login. False where there is none, so that the main screen opens.
    bool guideAction();
    void sendGuideIndexToServer();
};
