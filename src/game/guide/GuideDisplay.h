#pragma once

#include "engine/widget/MenuItemSprite.h"
#include "game/guide/GuideStep.h"
#include "ui/GuideLayer.h"

class ColorSprite;

// How a tutorial shows its steps: somebody speaks, all but the target is dark, and an arrow points to it. It lies over
// every screen and keeps all other touches away, except while a dialog or a pane asks for them.
class GuideDisplay : public GuideLayer {
public:
    // The corner button closes the tour or skips the tutorial. What isn't found for a while is told, too, and when it is there
    // again.
    struct Callbacks {
        engine::Callback<> tapped;
        engine::Callback<> corner;
        engine::Callback<> lost;
        engine::Callback<> found;
    };

    static engine::Ref<GuideDisplay> create(Callbacks callbacks) { return engine::createNode<GuideDisplay>(std::move(callbacks)); }
    using GuideLayer::init;
    bool init(Callbacks callbacks);

    // Onto the running scene.
    void attach();
    void show(GuideStep& step);
    // Nothing is shown, and touches are kept away.
    void clear();
    // Null while nothing is shown.
    const GuideStep* getStep() const { return m_state == Open ? m_step.get() : nullptr; }
    // A dialog or a pane, which comes before the tutorial
    static bool isModalOpen();
    // News would hide what the player is shown. The tutorial tells him enough.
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
    float m_time = 0; // in this state
    float m_sinceLook = 0;
    engine::Rect m_target;
    bool m_hasCorner = true;
    bool m_isLost = false; // the player looks for the target himself
    engine::Ref<engine::Node> m_picture; // all that belongs to the step
};
