/*
 * Explains to the player why a fleet came home without a battle. The body is one card of two
 * lines: a sentence chosen by the mail's fight type, and the time of sending. Deleting the report
 * is the one action offered.
 */
#include "classLoad/ClassLoader.h"
#include "common/FightKind.h"
#include "common/MapGrid.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/island/PreviewIsland.h"
#include "scene/battle/ReportBody.h"
#include "scene/battle/ReportReader.h"

using namespace engine;

namespace {

// A report that tells why a fleet has come home without a battle
class ReadReturnReport : public ReportReader {
protected:
    std::string getTitle() const override { return Global::translate("fight_content_return_title"); }
    std::vector<Button> getButtons() override { return { deleteButton() }; }
    Ref<Node> makeBody() override
    {
        ReportBody body;
        body.addLines({ { getText() }, { ReportBody::timeText(mail().getSendTime()) } });
        return body.stack();
    }

private:
    std::string getText() const
    {
        // One is added to the grid's column and row for display, so column 4 is shown as 5.
        int column = MapGrid::getColByindex(mail().getIslandIndex()) + 1;
        int row = MapGrid::getRowByindex(mail().getIslandIndex()) + 1;
        // Without a sample, the name is empty and the level 0. The sentences for open water and
        // for a protected target use neither, so they read the same either way.
        auto* island = IslandFactory::instance()->getSample<PreviewIsland>(mail().getIslandSid());
        std::string name = island ? Global::translate(island->getName()) : "";
        int level = island ? island->getLevel() : 0;
        switch (mail().getFightType()) {
        case ReportKind::ReturnFromOwnIsland:
            return Global::translate("return_content_tip", name, level, column, row);
        case ReportKind::ReturnFromProtected:
            return Global::translate("return_content_protected_tip", mail().getTargetName(), column, row);
        case ReportKind::ReturnFromAllysIsland:
            return Global::translate("return_content_tip_1", name, level, column, row);
        case ReportKind::ReturnFromOpenWater:
            return Global::translate("return_content_NULL_tip", column, row);
        // An unexpected type gives an empty text. addLines() leaves such a line out, and the card
        // shows the time alone.
        default:
            return {};
        }
    }
};

Delegating<ReadReturnReport> readReturnReport("ReadReturnReport");

} // namespace
