#pragma once

#include "scene/battle/ReportReader.h"

class PreviewIsland;
class ReportBody;

// What a battle cost and brought, its replay, and what can be done about it.
class ReadFightReportBorder : public ReportReader {
protected:
    std::string getTitle() const override;
    bool isComplete() const override;
    engine::Ref<engine::Node> makeBody() override;
    std::vector<Button> getButtons() override;

    virtual void addFightInfo(ReportBody& body) const;
    virtual std::string getReceiver() const; // of a reply; empty: nobody
    virtual std::string attacker() const;
    virtual std::string defender() const;
    virtual bool hasAwards() const { return !isTorpedo(); }
    void playFight();
    void shareReport(engine::Object* button);

private:
    bool isTorpedo() const;
    bool isDefence() const;
    bool hasIsland() const; // the enemy has no name but his island's
    std::string owner() const; // of the place, who may not have fought himself
    std::string typeLine() const;
    void addOfficers(ReportBody& body) const;
    void addLosses(ReportBody& body) const;
    void addShips(ReportBody& body, const std::string& heading, const std::vector<Email::ShipChange>& losses) const;
    void addAwards(ReportBody& body) const;
    void addResources(ReportBody& body) const;
    void addProsperity(ReportBody& body) const;
    void attack();
    void action(client::ActionEvent& event) override;
    void openEmail();

    enum Question { FindAttacker, TellAttacker };
    engine::Ref<PreviewIsland> m_targetIsland; // where he lives
};

// A battle of the arena, or over an escort
class ReadChallengeFightReportBorder : public ReadFightReportBorder {
public:
    // Who struck, as a word between "Result: " and "won"
    static std::string sideOf(const Email& report);

protected:
    std::string getTitle() const override;
    bool isComplete() const override { return !mail().getTargetName().empty(); }
    void addFightInfo(ReportBody& body) const override;
    std::string getReceiver() const override { return mail().getTargetName(); }
    // Only the battle itself names them.
    std::string attacker() const override { return mail().getPlayerInfoArray()->text("attackName"); }
    std::string defender() const override { return mail().getPlayerInfoArray()->text("defenceName"); }
};

// A battle between servers, or of the alliances' war
class ReadCrossServerFightReportBorder : public ReadFightReportBorder {
protected:
    std::string getTitle() const override;
    bool isComplete() const override { return true; }
    void addFightInfo(ReportBody& body) const override;
    std::string attacker() const override;
    std::string defender() const override;
    bool hasAwards() const override { return false; }
    std::vector<Button> getButtons() override;
};
