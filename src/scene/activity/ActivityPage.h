#pragma once

#include "engine/text/Label.h"
#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"
#include "ui/BuildScrollView.h"

// The page of one activity: what it is about, how long it still goes on, and a list. It closes as the activity ends.
//
//   bool GradeScene::init()
//   {
//       if (!ActivityPage::init("grade_scene_title", "float_support.png"))
//           return false;
//       setText(Global::translate("grade_scene_text"));
//       countDown(16);
//       ask(request);
//       return true;
//   }
//   void GradeScene::read(client::IoBuffer& reply, int) { ...; showList(m_entries, this); }
//
// Rows are ActivityRow, as a rule.
class ActivityPage : public SlidingScreen, public Openable {
public:
    using SlidingScreen::init;
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void action(client::ActionEvent& event) override;

protected:
    // With the title's key and the picture beside the text
    bool init(const char* title, const std::string& picture);
    void setText(const std::string& text);

    // A question to the activities' port. A page that is still empty closes without an answer.
    void ask(const client::IoBuffer& request, int action = 0);
    virtual bool isEmpty() const { return !m_isAnswered && !m_list; }
    virtual void read(client::IoBuffer& /*reply*/, int /*action*/) { }

    // A button beside the time, with the key of its caption
    void addButton(const char* caption, engine::MenuItem::Handler handler);

    // Below the text; the next time in place of what it showed
    void showList(const ListItems& items, ScrollViewContentProducer* producer);
    // To the row that shows it
    void scrollToItem(const engine::Object& item);
    // For what a page has in place of a list
    engine::Size roomBelowText() const;

    // Until the end of a promotion. Some have two times: the activity ends first, here by the server's clock, and until the
    // promotion does, rewards can still be claimed.
    void countDown(int promotion);
    void countDown(int promotion, int activityEnd);
    // The text has a place for the time.
    void countDown(std::function<int()> secondsLeft, const char* text = "costTime1");

    static constexpr float margin = 17;

private:
    void tick();
    void showTime(int secondsLeft);

    engine::Ref<engine::Node> m_root;
    engine::Ref<engine::Label> m_text;
    engine::Ref<engine::Node> m_textPlace;
    engine::Ref<BuildScrollView> m_list;
    std::function<int()> m_secondsLeft;
    const char* m_timeText = nullptr;
    float m_headHeight = 0;
    bool m_isAnswered = false;
};
