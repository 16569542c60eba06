#pragma once

#include "engine/scene/Node.h"
#include "sample/AwardObj.h"

#include <string>
#include <vector>

// Tells the player what he receives, over any screen. The next tap closes it.
//   AwardPane::showPictures(AwardObj::bytesReadAwards(reply));
class AwardPane {
public:
    using Awards = std::vector<AwardObj>;

    // One reward with its description, several in a list. Without any, nothing opens.
    static void showPictures(const Awards& awards);
    // The same for what the static data tells as texts: the key of a name, an amount and a picture, in turn.
    static void showPictures(const std::vector<std::string>& awards);

    // In words
    static void show(const std::string& text);
    // A list of rewards from the server. The title's text has a place for it.
    static void showWithData(client::IoBuffer* buffer, const char* titleKey = nullptr);

    // One line of a list: picture, name and amount
    static engine::Ref<engine::Node> createRow(const AwardObj& award, bool isNarrow = false);
    // The panel alone, for panes that are open already; null without rewards
    static engine::Ref<engine::Node> createPanel(const Awards& awards, engine::Node* pane);
};
