#pragma once

#include "scene/activity/ActivityPage.h"

class AwardObj;

// The lucky lotto, which is drawn for gems, and a list of the prizes that the player has won in it
class LuckyLottoScene : public ActivityPage, public ScrollViewContentProducer {
public:
    using ActivityPage::init;
    bool init() override;
    void open(engine::Object* price) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* record) override;

private:
    void flush();
    void luckyLotto();
    void drawn(const std::vector<AwardObj>& won);
    void showLastPrize(bool animated); // scrolls to the end of the list

    int m_price = 0;
    engine::Ref<engine::Node> m_content;
    engine::Ref<BuildScrollView> m_records;
};
