#pragma once

#include "scene/battle/ReadFightReportBorder.h"

// A fight of the alliances' war. Only whose alliance has fought it can show it to others.
class NewAllianceWarFightReportBorder : public ReadCrossServerFightReportBorder {
protected:
    std::string getTitle() const override;
    void addFightInfo(ReportBody& body) const override;
    std::string attacker() const override;
    std::string defender() const override;
};
