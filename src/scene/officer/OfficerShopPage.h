#pragma once

#include "dialogs/PromptDialogLayer.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

class OfficerShopProp;

// The officers' shop, which sells chips and items for officer spirit or gems. Each good can be bought once. New goods come by
// themselves after a while, or at once for gems.
class OfficerShopPage : public GameScreen<engine::Node>, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    static engine::Ref<OfficerShopPage> create(engine::Size size) { return engine::createNode<OfficerShopPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void onExit() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* good) override;

private:
    void flushOfficerShopNode();
    void showFoot() const;
    void requestFlushOfficerShop();
    void buyOfficerShopProp(const engine::Ref<OfficerShopProp>& good);
    void ask(int price, const char* text, const char* button, std::function<void()> pay);
    void closeQuestion();
    static void showPrice(engine::Node& row, const OfficerShopProp& good);
    static std::string contentOf(const OfficerShopProp& good);

    engine::Ref<engine::Node> m_foot;
    engine::Ref<BuildScrollView> m_list;
    // the open question about a good or about new goods; it closes when the goods change
    engine::Weak<PromptDialogLayer> m_question;
    std::vector<std::string> m_shown;
};
