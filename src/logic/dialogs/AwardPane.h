#pragma once

#include "engine/scene/Node.h"
#include "sample/AwardObj.h"

#include <string>
#include <vector>

// Tells the player over any screen which rewards he receives. The next tap closes the pane.
//   AwardPane::showPictures(AwardObj::bytesReadAwards(reply));
class AwardPane {
public:
    using Awards = std::vector<AwardObj>;
    enum RowPart { Picture = 1, Frame, Badge, Name, Amount }; // tags of award_row.ccbi and award_cell.ccbi

    // Shows one reward with its description, or several as a list. Without rewards, no pane opens.
    static void showPictures(const Awards& awards);
    // Shows rewards of the static data, which come as texts: for each reward the key of its name, an amount and a picture.
    static void showPictures(const std::vector<std::string>& awards);

    static void show(const std::string& text);
    // Shows a list of rewards from the server as a text. With a title key, the list is put into that text.
    static void showWithData(client::IoBuffer* buffer, const char* titleKey = nullptr);

    // Makes the line of a list: a reward's picture, name and amount.
    static engine::Ref<engine::Node> createRow(const AwardObj& award, bool isNarrow = false);
    // Adds the panel to a pane that is already open. Returns null if there are no rewards.
    static engine::Ref<engine::Node> createPanel(const Awards& awards, engine::Node* pane);
};
