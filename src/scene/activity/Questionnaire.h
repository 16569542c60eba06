#pragma once

#include "game/activity/QuestionnaireData.h"
#include "scene/activity/ActivityPage.h"

// The server's questions, one on each page, and the reward for answering them all
class Questionnaire : public ActivityPage, public ScrollViewContentProducer {
public:
    using ActivityPage::init;
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* line) override;

protected:
    void read(client::IoBuffer& reply, int action) override;

private:
    void load();
    void createQuestion();
    void showPage(int page);
    void showAnswers();
    void showReward();
    void choiceAnswer(int place);
    void submitAnswers();
    void markAnswered();
    void stamp();
    void receiveReward();
    void markRewarded();

    QuestionnaireRecord m_record;
    int m_page = 0;
    std::string m_choice; // the answer that the player has chosen on this page and not handed in yet
    engine::Ref<engine::Node> m_foot;
    engine::Ref<BuildScrollView> m_answers;
    engine::Ref<engine::Node> m_reward;
};
