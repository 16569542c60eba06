#pragma once

#include "scene/battle/ReportReader.h"

class PreviewIsland;
class ReportBody;

// The report of a battle: what it cost and brought, with buttons to replay it, to share it, to attack or to answer
class ReadFightReportBorder : public ReportReader {
protected:
    std::string getTitle() const override;
    bool isComplete() const override;
    engine::Ref<engine::Node> makeBody() override;
    std::vector<Button> getButtons() override;

    virtual void addFightInfo(ReportBody& body) const;
    // Name of the player who gets the letter if the player answers; empty if nobody can.
    virtual std::string getReceiver() const;
    virtual std::string attacker() const;
    virtual std::string defender() const;
    virtual bool hasAwards() const { return !isTorpedo(); }
    void playFight();
    void shareReport(engine::Object* button);

private:
    bool isTorpedo() const;
    bool isDefence() const;
    bool hasIsland() const; // whether the enemy was a boss, the Nian or an elite monster
    // Name of the owner of the place. Somebody else may have defended it.
    std::string owner() const;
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
    engine::Ref<PreviewIsland> m_targetIsland; // the island where the attacker lives
};

// The report of a battle in the arena, or for an escort
class ReadChallengeFightReportBorder : public ReadFightReportBorder {
public:
    // The word for the player's side, between "Result: " and "won"
    static std::string sideOf(const Email& report);

protected:
    std::string getTitle() const override;
    bool isComplete() const override { return !mail().getTargetName().empty(); }
    void addFightInfo(ReportBody& body) const override;
    std::string getReceiver() const override { return mail().getTargetName(); }
    // The report itself has no names for the two sides, so they are read from the battle.
    std::string attacker() const override { return mail().getPlayerInfoArray()->text("attackName"); }
    std::string defender() const override { return mail().getPlayerInfoArray()->text("defenceName"); }
};

// The report of a battle between servers, or of the alliances' war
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
