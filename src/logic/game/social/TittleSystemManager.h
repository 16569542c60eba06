#pragma once

#include "common/SocialTerms.h"
#include "game/core/ForePort.h"
#include "sample/role/PlayerPart.h"
#include "sample/role/TittleInfo.h"

#include <vector>

// The titles that the player has won or works for, and the one that he wears.
class TittleSystemManager : public PlayerPart {
public:
    // VIPDailyAndWeeklyPackageDataManager uses the same three numbers for other events.
    static constexpr int eventWon = 2392;
    static constexpr int eventWorn = 2393; // the player wears another title, or none
    static constexpr int eventChanged = 2394;

    using Titles = std::vector<engine::Ref<TittleInfo>>;

    using Notice = TitleNotice::Notice;
    using enum TitleNotice::Notice;

    static TittleSystemManager& instance() { return ofPlayer<TittleSystemManager>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    // Reads the news of a single title. If the player has just won it, the game says so.
    void bytesReadOneTittleInfo(client::IoBuffer& buffer);

    // All titles of which the server keeps a record for the player: first the one that he wears, then the others that
    // he has won, then the rest
    Titles getTittleInfoArray() const { return sorted(m_titles); }
    // The list on the titles' screen, which also has titles that the player doesn't have
    Titles getAllTittleInfoArray() const;
    TittleInfo* getOneTittleBySid(int sid) const;

    int getUsingSid() const { return m_usingSid; }
    void setUsingSid(int sid);

    // Ends the titles whose time is over. Returns how many, since the server has to be told of each.
    int endTitles();
    // The last title whose end this notice tells; null if it was over before the player logged in
    TittleInfo* getEnded(Notice notice) const { return getOneTittleBySid(m_ended[notice]); }

private:
    static Titles sorted(Titles titles);
    void readInto(TittleInfo& title, client::IoBuffer& buffer) const;
    void markWorn();
    void noteEnd(const TittleInfo& title) { m_ended[title.getSid() == m_usingSid ? Ended : OtherEnded] = title.getSid(); }

    Titles m_titles; // in the order in which the server told them
    int m_usingSid = 0;
    int m_ended[2] {}; // by Notice: sid of the last title that has ended
};

extern const ForePort::Pushes titlePushes;
