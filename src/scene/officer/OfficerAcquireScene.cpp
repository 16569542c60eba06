/*
 * Opens a popup that lists the ways to get a given officer, each with a button to its screen if it
 * has one. The object officerAcquireScene ties the class to a name, so openScreen() can reach it
 * without a header. open() turns the codes in the officer's data into list items, and the list
 * hands each to createInfoNode(), which looks the code up in `ways`. A new way therefore needs an
 * entry in that table, not a new branch.
 */
#include "classLoad/ClassLoader.h"
#include "common/OpeningLevels.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItem.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/officer/Recruitment.h"
#include "sample/officer/OfficerInfo.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// The shop needs an alliance of a sufficient level. own() can be null, so it is tested before the
// level is read, and again to pick the message: one for no alliance, the other for too low a
// level.
void openAllianceShop()
{
    constexpr int shopPage = 2;
    if (!Alliance::own() || Alliance::own()->getLevel() < OpeningLevels::allianceForWars)
        return toast(Alliance::own() ? "allianceWar_Technology_Limit_Level" : "no alliance");
    openScreen("AllianceMaterialCollectionScene", make<Integer>(shopPage).get());
}

// The places where officers can be found, by the code in an officer's data. Without a function to open, the row
// has no screen behind it.
const struct Way {
    int code;
    const char* picture;
    const char* caption;
    void (*open)();
} ways[] = {
    { 1, "officer_search.png", "officer_search_title", [] { openRecruitment(RecruitPage::Search); } },
    { 2, "officer_challenge.png", "officerChallenge", [] { openScreen("OfficerChallengeScene"); } },
    { 3, "alliance_material.png", "alliance_shop", openAllianceShop },
    { 4, "officer_recycle.png", "officerShop", [] { openRecruitment(RecruitPage::Shop); } },
    { 5, "activite_menu_icon_en.png", "activity_get", nullptr },
    { 6, "officer_box_1.png", "generalsBox", [] { openRecruitment(RecruitPage::Boxes); } },
};
// Has to equal the code of the box entry in `ways`, or getItemArray() would move the wrong row to
// the top.
constexpr int boxes = 6;

// A popup that tells where an officer can be found: openScreen("OfficerAcquireScene", officer)
class OfficerAcquireScene : public PopupScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(Object* officer) override
    {
        constexpr int listPlace = 9;
        auto* wanted = as<OfficerInfo>(officer);
        // With an object that isn't an officer, or a layout that fails to load, the popup ends
        // here and isn't shown.
        if (!wanted || !PopupScreen::init("officerAcquireScene.ccbi"))
            return;
        Node* place = part({ listPlace });
        place->addChild(BuildScrollView::create(place->getContentSize(), getItemArray(wanted->getGetTypeArray()), this, 5));
        show(zOnTop());
    }

    Ref<Node> createInfoNode(Object* code) override
    {
        enum Part { Picture = 1, Caption, Buttons, ButtonCaption }; // nodes of officerAcquireNode.ccbi
        constexpr float pictureWidth = 88;
        const auto* way = std::ranges::find(ways, as<Integer>(code)->value, &Way::code);
        // A code that the table lacks, such as 7, gives null instead of a row.
        if (way == std::end(ways))
            return nullptr;
        Ref<Node> row = LayoutReader::read("officerAcquireNode.ccbi").root;
        auto* picture = row->getChildByTag<Sprite>(Picture);
        picture->setSpriteFrame(way->picture);
        // Brings each picture to a width of 88 with its proportions kept: one 176 wide is scaled
        // by 0.5. This has to follow setSpriteFrame(), since the width is that of the new picture.
        picture->setScale(pictureWidth / picture->getContentSize().width);
        setLabel(*row, Caption, Global::translate(way->caption));
        for (Part part : { Buttons, ButtonCaption })
            row->getChildByTag(part)->setVisible(way->open != nullptr);
        // Relies on the loop above, which hides the button of a way without a function to call.
        // The captured pointer stays valid because `ways` is a constant table that lives as long
        // as the program.
        row->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([way](Object*) { way->open(); });
        return row;
    }

private:
    // Sorts the ways to get an officer: boxes first, since they are the quickest.
    static ListItems getItemArray(std::vector<int> codes)
    {
        // Boxes move to the front and the rest keep their order: 1, 6, 3 becomes 6, 1, 3. `codes`
        // is a copy, so the officer's own data isn't reordered.
        std::ranges::stable_partition(codes, [](int code) { return code == boxes; });
        ListItems items;
        for (int code : codes)
            items.push_back(make<Integer>(code));
        return items;
    }
};

Delegating<OfficerAcquireScene> officerAcquireScene("OfficerAcquireScene");

} // namespace
