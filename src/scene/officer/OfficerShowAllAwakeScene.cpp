/*
 * Shows the officers who can awaken on two pages of portraits and opens a comparison with the
 * awakened form on a tap. makePage() turns the sids of the chosen page into list items, and
 * createInfoNode() turns each item into a portrait cell. The tap handler carries just the sid,
 * from which OfficerShowAwakeInfoScene creates both officers anew.
 */
#include "scene/officer/OfficerShowAllAwakeScene.h"

#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "sample/Factories.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/OfficerComparison.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

constexpr float tipHeight = 40;

// Shows one officer beside his awakened form, both at level 1
class OfficerShowAwakeInfoScene : public PagedScreen {
public:
    using PagedScreen::init;
    bool init(int sid)
    {
        auto officer = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(sid, 1, 1);
        if (!PagedScreen::init(officer->getName()))
            return false;
        auto awakened = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(officer->getOfficerAfterAwakeSid(), 1, 1);
        Ref<Node> forms = LayoutReader::read("officerAwakening.ccbi").root;
        const Size size = forms->getContentSize();
        // Centres the layout in the area below the title. With a height of 960, a title of 80 and
        // a layout of 600, y is 140, which leaves 140 free above and below.
        forms->setPosition((getContentSize().width - size.width) / 2, (getContentSize().height - screenTitleHeight - size.height) / 2);
        addChild(forms);
        OfficerComparison::fillWithSkills(*forms, *officer, *awakened);
        return true;
    }
};

} // namespace

bool OfficerShowAllAwakeScene::init()
{
    if (!PagedScreen::init("officer_awake_all_info", { "rarity_3", "rarity_4" }))
        return false;
    auto tip = Label::create(Global::translate("officer_awake_all_info_tip1"), "Helvetica", 20);
    // The tip sits in the middle of a strip of tipHeight at the bottom. makePage() shortens and
    // raises the list by the same amount to keep the strip free.
    tip->setPosition(getContentSize().width / 2, tipHeight / 2);
    addChild(tip);
    choose(FirstPage);
    return true;
}

Ref<Node> OfficerShowAllAwakeScene::makePage(Page page)
{
    constexpr int columns = 3;
    ListItems items;
    for (int sid : page == FirstPage ? OfficerSystem::awakeGers3Array : OfficerSystem::awakeGers4Array)
        items.push_back(make<Integer>(sid));
    auto list = BuildScrollView::create(true, columns, { pageSize().width, pageSize().height - tipHeight }, items, this, 8);
    list->setPosition(listLeft, 10 + tipHeight);
    return list;
}

// Makes the portrait of an officer, or nothing if he has no awakened form.
Ref<Node> OfficerShowAllAwakeScene::createInfoNode(Object* item)
{
    using enum OfficerCard::CellPart;
    const int sid = as<Integer>(item)->value;
    auto officer = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(sid, 1, 1);
    // The awakened form is looked up before the layout is read, so an officer without one costs no
    // cell.
    if (!OfficerFactory::instance()->getSample(officer->getOfficerAfterAwakeSid()))
        return nullptr;
    Ref<Node> cell = LayoutReader::read("officerchoiceforchipNode.ccbi").root;
    OfficerCard::setOfficerInfo(*officer, *cell->getChildByTag(Portrait));
    for (int part : { Frame, Mark })
        cell->getChildByTag(part)->setVisible(false);
    // The handler copies the sid because `officer` lives only until this method returns.
    cell->getChildByPath<MenuItem>({ TapArea, 1 })->setHandler([sid](Object*) {
        createNode<OfficerShowAwakeInfoScene>(sid)->slideIn(zOnTop());
    });
    return cell;
}
