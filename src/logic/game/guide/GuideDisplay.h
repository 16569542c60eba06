#pragma once

#include "engine/widget/MenuItemSprite.h"
#include "game/guide/GuideStep.h"
#include "ui/GuideLayer.h"

class ColorSprite;

// Shows the steps of a tutorial: somebody speaks, all but the target is dark, and an arrow points to the target. Lies
// over every screen and keeps all other touches away, except during a battle, while a dialog or a pane is open, and
// while the player looks for the target himself.
class GuideDisplay : public GuideLayer {
public:
    // `corner`: the player taps the corner button, to close a tour or skip a tutorial. `lost`: the target hasn't been found
    // for a while. `found`: the target is there again.
    struct Callbacks {
        engine::Callback<> tapped;
        engine::Callback<> corner;
        engine::Callback<> lost;
        engine::Callback<> found;
    };

    static engine::Ref<GuideDisplay> create(Callbacks callbacks) { return engine::createNode<GuideDisplay>(std::move(callbacks)); }
    using GuideLayer::init;
    bool init(Callbacks callbacks);

    // Moves this display to the running scene.
    void attach();
    void show(GuideStep& step);
    // Hides the step, and keeps all touches away.
    void clear();
    // Returns the step that shows, or null.
    const GuideStep* getStep() const { return m_state == Open ? m_step.get() : nullptr; }
    // Whether a tutorial leads the player now. News have to wait then, since they would hide what the tutorial shows.
    static bool isLeading();
    void setCornerShown(bool isShown) { m_hasCorner = isShown; }

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;
    bool ccTouchBegan(engine::Touch& touch) override;

private:
    enum State { Empty, Delayed, Searching, Open };

    bool yields() const;
    void open();
    void point(const engine::Rect& target);
    void addSpotlight(const engine::Rect& target);
    void addRipples(engine::Point place);
    void addMark(engine::Point tip, float rotation);
    void addDialog(engine::Point place);
    void placeDialog(const engine::Rect* target);
    void finish();

    static engine::Weak<GuideDisplay> onStage;

    Callbacks m_callbacks;
    engine::Ref<GuideStep> m_step;
    State m_state = Empty;
    float m_time = 0; // seconds that the tutorial's step has waited for its delay or its target; stands still while the game is busy
    bool m_hasSeenCard = false; // whether a card or a question has covered the screen since the step began to wait
    float m_sinceLook = 0;
    engine::Rect m_target;
    bool m_hasCorner = true;
    bool m_isLost = false; // the step's target isn't on the screen, and the player looks for it by himself
    bool m_wasLoggedIn = false; // when the tutorial last looked for the step's target
    engine::Ref<engine::Node> m_picture; // holds all nodes of the tutorial's step that shows
};
