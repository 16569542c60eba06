#pragma once

#include "game/core/Openable.h"
#include "sample/AwardObj.h"
#include "scene/SlidingScreen.h"

// A wheel of fourteen prizes. A light runs from one prize to the next and stops on the prize that the server has given.
// Each kind of wheel tells the price of a spin and orders it:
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
    // If a spin is under way, the wheel first shows what the player wins, and closes then.
    void close() override;
    void keyBackSingleClicked() override;

    // Seconds that the light stays on a prize after `step` of `steps`
    static float pauseAfter(int step, int steps);

protected:
    enum State { Ready, Asking, Turning };

    using SlidingScreen::init;
    bool init(const std::string& title, const std::string& text);
    // Shows the prizes. If two of them are equal, the light stops on the later one.
    void setPrizes(const Awards& prizes);
    const Awards& getPrizes() const { return m_prizes; }
    // Shows the price on the button. A free spin has no icon.
    void setPrice(const std::string& text, const std::string& icon = {});
    void setSpins(const std::string& text, bool isLeft);
    static std::string tellSpins(int used, int allowed);
    void setText(const std::string& text);

    // Shows the wheel's present price, spins and prizes. It is only called while the light stands still.
    virtual void flush() = 0;
    // Orders a spin, and returns whether it has. The prize has to come to answer() once, or no prize if the server has refused.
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

    Awards m_prizes;
    AwardObj m_won;
    State m_state = Ready;
    bool m_closesAfterwards = false;
    int m_cell = 0; // the prize that shines, counted from 1; 0 before the first spin, and after one that ended on the fourteenth
    int m_step = 0;
    int m_steps = 0;
};
