#pragma once

#include "engine/text/Label.h"
#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"
#include "ui/BuildScrollView.h"

// The page of one activity: a text, the time that is left, and a list. The page closes when the activity ends.
//
//   bool NoviceGradeScene::init()
//   {
//       if (!ActivityPage::init("novice_grade_scene_title", "promotion_grows.png"))
//           return false;
//       setText(Global::translate("novice_grade_scene_describe"));
//       countDown(promotion);
//       ask(command(ActivityRequest::GetPortSteps));
//       return true;
//   }
//   void NoviceGradeScene::read(client::IoBuffer& reply, int) { ...; showList(m_steps, this); }
//
// Most pages make their rows of ActivityRow.
class ActivityPage : public SlidingScreen, public Openable {
public:
    using SlidingScreen::init;
    void open(engine::Object*) override { initAndSlideIn(); }
    void action(client::ActionEvent& event) override;

protected:
    // title is a key of the translations; picture stands beside the page's text.
    bool init(const char* title, const std::string& picture);
    void setText(const std::string& text);

    // Sends a question to the activities' port. If that fails, a page that is still empty closes.
    void ask(const client::IoBuffer& request, int action = 0);
    virtual bool isEmpty() const { return !m_isAnswered && !m_list; }
    virtual void read(client::IoBuffer& /*reply*/, int /*action*/) { }

    // Shows a button beside the time. The caption is a key of the translations.
    void addButton(const char* caption, engine::MenuItem::Handler handler);

    // Shows the items below the text, in place of those of an earlier call.
    void showList(const ListItems& items, ScrollViewContentProducer* producer);
    void scrollToItem(const engine::Object& item);
    // The room below the text, for a page that shows something other than a list there
    engine::Size roomBelowText() const;

    // Counts down to the end of a promotion. For a promotion with two times, `activityEnd` comes first, by the server's clock;
    // after it, rewards can be claimed until the promotion ends.
    void countDown(int promotion);
    void countDown(int promotion, int activityEnd);
    // Shows the seconds that are left. `text` is the key of a text with a place for the time.
    void countDown(std::function<int()> secondsLeft, const char* text = "costTime1");

    static constexpr float margin = 17;
    struct ShippingItem {
        enum Part { Buttons = 1, Numbers, Caption = 4 }; // nodes of ShippingItemNode.ccbi
        enum Number { Price = 1, Count = 3 };
    };

private:
    void tick();
    void showTime(int secondsLeft);

    engine::Ref<engine::Label> m_text;
    engine::Ref<engine::Node> m_textPlace;
    engine::Ref<BuildScrollView> m_list;
    std::function<int()> m_secondsLeft;
    const char* m_timeText = nullptr;
    float m_headHeight = 0;
    bool m_isAnswered = false;
};
