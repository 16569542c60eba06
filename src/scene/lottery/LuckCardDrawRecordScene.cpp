/*
 * Turns the recorded draws into list lines and makes a row for each line that has something to
 * show. init() wraps the draws in Line objects and hands them to the list with this scene as the
 * producer of rows; createInfoNode() unwraps a line and picks the kind of row by its sid. A draw
 * with sid 0 is the head of a deal, and the prizes of that deal follow it.
 */
#include "scene/lottery/LuckCardDrawRecordScene.h"

#include "dialogs/AwardPane.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/lottery/LuckCardActivity.h"
#include "game/lottery/LuckCardRecord.h"
#include "game/reward/RewardLook.h"
#include "scene/EndScreen.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

using Line = Shared<LuckCardRecord::Draw>;

// stands for the line that says that nothing was drawn in a deal
constexpr int nothing = -1;

Ref<Node> inTheMiddle(const Ref<Node>& content, float margin = 0)
{
    auto row = Node::create();
    row->setContentSize(listWidth, content->getContentSize().height + 2 * margin);
    content->setAnchorPoint(0.5f, 0.5f);
    content->setPosition(listWidth / 2, row->getContentSize().height / 2);
    row->addChild(content);
    return row;
}

Ref<Node> createText(const std::string& text, Color3 color)
{
    auto label = Label::create(text, Global::globalDefaultFontBold, 24);
    label->setColor(color);
    return inTheMiddle(label, 7);
}

} // namespace

// Lists all deals, and scrolls to the end, where the latest deal is.
bool LuckCardDrawRecordScene::init()
{
    if (!PagedScreen::init("luck_card_draw_record_title"))
        return false;
    const std::vector<LuckCardRecord::Draw>& draws = LuckCardRecord::instance().getDrawPropArray();
    ListItems lines;
    for (std::size_t i = 0; i < draws.size(); ++i) {
        lines.push_back(make<Line>(draws[i]));
        // A head with no prize behind it gets a line that says so. For the sids 0, 7, 0 the first
        // head is followed by 7 and gets nothing extra, while the last one ends the list, so the
        // lines become 0, 7, 0, -1.
        if (draws[i].sid == 0 && (i + 1 == draws.size() || draws[i + 1].sid == 0))
            lines.push_back(make<Line>(LuckCardRecord::Draw { nothing, 0 }));
    }
    ScrollView* view = addList(lines, this)->getScrollView();
    view->setContentOffset(view->getMaxContainerOffset());
    return true;
}

Ref<Node> LuckCardDrawRecordScene::createInfoNode(Object* item)
{
    const LuckCardRecord::Draw& draw = static_cast<Line*>(item)->value;
    if (draw.sid == 0)
        return createText(Global::translate("luck_card_draw_award_count", draw.count), { 255, 127, 0 });
    if (draw.sid == nothing)
        return createText(Global::translate("not_use_luck_cark_get_award_record"), { 188, 214, 230 });
    // Only sids of real prizes come this far, as 0 and -1 have been dealt with above. A prize
    // without a name gets no row.
    if (RewardLook::ofSid(draw.sid).name.empty())
        return nullptr;
    return inTheMiddle(AwardPane::createRow({ AwardObj::Item, draw.count, draw.sid }));
}

void LuckCardDrawRecordScene::change(Object*, int code)
{
    if (code == LuckCardActivity::eventOver)
        endScreen(*this);
}
