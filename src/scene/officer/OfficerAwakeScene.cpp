/*
 * Shows the officers who can awaken as a grid of cards below a header. init() builds the header
 * and an empty list once, then flushScene() fills the list, and change() calls flushScene() again
 * when officers or the bag change. The list items hold just the officers' ids; createInfoNode()
 * looks each officer up in OfficerSystem when it builds his cell, so a cell shows his state at
 * that time. A tap on a cell opens OfficerAwake for that id.
 */
#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/main/PlayerPushes.h"
#include "game/officer/OfficerSystem.h"
#include "scene/PagedScreen.h"
#include "scene/officer/OfficerAwake.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/OfficerShowAllAwakeScene.h"
#include "ui/BobbingMark.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of officer_awakeborder.ccbi
enum Part { Description = 1, Buttons, Caption, Empty };

// The screen with the player's officers who can awaken
class OfficerAwakeScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(Object*) override { initAndSlideIn(zOnTop()); }
    bool init() override
    {
        if (!PagedScreen::init("officerAwake"))
            return false;
        constexpr float gap = 10;
        constexpr int columns = 3;
        m_head = LayoutReader::read("officer_awakeborder.ccbi").root;
        const Size head = m_head->getContentSize();
        const float top = getContentSize().height - screenTitleHeight - gap;
        m_head->setPosition((getContentSize().width - head.width) / 2, top - head.height);
        addChild(m_head);
        setLabel(*m_head, Description, Global::translate("officerawake_des"));
        setLabel(*m_head, Caption, Global::translate("officer_awake_all_info"));
        setLabel(*m_head, Empty, Global::translate("officerawake_need"));
        m_head->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([](Object*) {
            OfficerShowAllAwakeScene::create()->slideIn(zOnTop());
        });
        // Created empty, since flushScene() fills it. One gap stays free below the list and one
        // above it: with top at 700 and a header 200 high, the list is 480 high and reaches from
        // 10 to 490, while the header begins at 500.
        m_list = BuildScrollView::create(true, columns, { head.width, top - head.height - 2 * gap }, {}, this, 8);
        m_list->setPosition(m_head->getPositionX(), gap);
        addChild(m_list);
        // Uses both m_head and m_list, so it has to come after they are set.
        flushScene();
        return true;
    }
    void change(Object*, int code) override
    {
        // The bag counts too, because the marks on the cells tell whether an awakening can be paid
        // for.
        if (OfficerSystem::changesOfficers(code) || code == PlayerPushes::eventBag)
            flushScene();
    }

    Ref<Node> createInfoNode(Object* item) override
    {
        using enum OfficerCard::CellPart;
        const int id = as<Integer>(item)->value;
        // Null if the officer is gone since the list was filled; he then gets no cell.
        const OfficerInfo* officer = OfficerSystem::instance().getTheOfficerInfoWithId(id);
        if (!officer)
            return nullptr;
        Ref<Node> cell = LayoutReader::read("officerchoiceforchipNode.ccbi").root;
        OfficerCard::setOfficerInfo(*officer, *cell->getChildByTag(Portrait));
        cell->getChildByTag(Frame)->setVisible(false);
        Node* mark = cell->getChildByTag(Mark);
        mark->setVisible(OfficerAwake::hasWhatItTakes(*officer));
        bobMark(mark);
        // Keeps the id and not the pointer, so a later tap doesn't depend on this officer object.
        cell->getChildByPath<MenuItem>({ TapArea, 1 })->setHandler([id](Object*) { OfficerAwake::open(id); });
        return cell;
    }

private:
    void flushScene()
    {
        ListItems items;
        for (const auto& officer : OfficerSystem::instance().getTheOfficerArrayCanAwake())
            items.push_back(make<Integer>(officer->getTheId()));
        m_list->reset(items, this);
        m_head->getChildByTag(Empty)->setVisible(items.empty());
    }

    Ref<Node> m_head;
    Ref<BuildScrollView> m_list;
};

Delegating<OfficerAwakeScene> officerAwakeScene("OfficerAwakeScene");

} // namespace
