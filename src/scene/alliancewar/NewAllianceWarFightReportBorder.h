#pragma once

#include "scene/battle/ReadFightReportBorder.h"

// The report of a fight in the alliances' war. A player who got it from somebody else can't share it again.
class NewAllianceWarFightReportBorder : public ReadCrossServerFightReportBorder {
protected:
    std::string getTitle() const override;
    void addFightInfo(ReportBody& body) const override;
    std::string attacker() const override;
    std::string defender() const override;
};
