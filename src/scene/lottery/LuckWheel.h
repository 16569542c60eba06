#pragma once

#include "game/core/Openable.h"
#include "sample/AwardObj.h"
#include "scene/SlidingScreen.h"

// Fourteen prizes around a light, which runs from one to the next and stops on what the server gave. What a spin costs, and who
// orders it, is each wheel's own:
//
//   void DailyLuckLotto::flush()
//   {
//       setPrice(std::to_string(price), "resourse_normal_gem.png");
//       setSpins(tellSpins(drawn, limit), drawn < limit);
//   }
//   bool DailyLuckLotto::spin() { return make<LotteryHandler>(answer())->drawLuck(); }
class LuckWheel : public SlidingScreen, public Openable {
public:
    using Awards = std::vector<AwardObj>;
    using Answer = engine::Callback<const Awards&>;
    static constexpr int cells = 14;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    // A spin under way shows first what it wins.
    void close() override;
    void keyBackSingleClicked() override;

    // Seconds until the light moves on after its step-th step of so many
    static float pauseAfter(int step, int steps);

protected:
    enum State { Ready, Asking, Turning };

    using SlidingScreen::init;
    bool init(const std::string& title, const std::string& text);
    // Of two equal prizes the light stops on the later one.
    void setPrizes(const Awards& prizes);
    const Awards& getPrizes() const { return m_prizes; }
    // On the button. What is free has no picture.
    void setPrice(const std::string& text, const std::string& icon = {});
    void setSpins(const std::string& text, bool isLeft);
    static std::string tellSpins(int used, int allowed);
    void setText(const std::string& text);

    // Shows what the records say now. Called only while the light stands still.
    virtual void flush() = 0;
    // False where nothing was ordered. The answer goes to answer(), once; without a prize it was refused.
    virtual bool spin() = 0;
    virtual void revealed(const AwardObj& /*prize*/) { }
    Answer answer() { return { this, &LuckWheel::turn }; }
    State getState() const { return m_state; }

private:
    void start();
    void turn(const Awards& won);
    void step();
    void reveal();
    void rest();
    void light(int cell, bool isMoving);
    void showInCentre(const AwardObj& prize);
    void addLamps();
    engine::Node* cellOf(int cell) const;

    engine::Ref<engine::Node> m_root;
    Awards m_prizes;
    AwardObj m_won;
    State m_state = Ready;
    bool m_closesAfterwards = false;
    int m_cell = 0; // that shines, from 1; 0 before the first spin
    int m_step = 0;
    int m_steps = 0;
};
