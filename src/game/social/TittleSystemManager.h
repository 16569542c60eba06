#pragma once

#include "game/core/ForePort.h"
#include "sample/role/PlayerPart.h"
#include "sample/role/TittleInfo.h"

#include <vector>

// The titles that the player has won or works for, and the one that he wears.
class TittleSystemManager : public PlayerPart {
public:
    // Each also means something else, of VIPDailyAndWeeklyPackageDataManager.
    static constexpr int eventWon = 2392;
    static constexpr int eventWorn = 2393; // another one, or none
    static constexpr int eventChanged = 2394;

    using Titles = std::vector<engine::Ref<TittleInfo>>;

    // What the server says of the title that the player wears
    enum Notice : int { Ended, OtherEnded };

    static TittleSystemManager& instance() { return ofPlayer<TittleSystemManager>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    // News of a single one. One that is won with it is announced.
    void bytesReadOneTittleInfo(client::IoBuffer& buffer);

    // That the player has a record of; the one he wears first, then the others that he has won
    Titles getTittleInfoArray() const { return sorted(m_titles); }
    // As the titles' screen lists them, with those that he can win
    Titles getAllTittleInfoArray() const;
    TittleInfo* getOneTittleBySid(int sid) const;

    int getUsingSid() const { return m_usingSid; }
    void setUsingSid(int sid);

    // Ends those whose time is over. How many have just ended, the server wants to be told.
    int endTitles();
    // The last one whose end such a notice tells; null where it was over before the player came
    TittleInfo* getEnded(Notice notice) const { return getOneTittleBySid(m_ended[notice]); }

private:
    static Titles sorted(Titles titles);
    void readInto(TittleInfo& title, client::IoBuffer& buffer) const;
    void markWorn();
    void noteEnd(const TittleInfo& title) { m_ended[title.getSid() == m_usingSid ? Ended : OtherEnded] = title.getSid(); }

    Titles m_titles; // in the order in which they came
    int m_usingSid = 0;
    int m_ended[2] {}; // by notice
};

extern const ForePort::Pushes titlePushes;
