// What the server's own players say: to whoever talks to them, and among themselves.

#include "client/ClientHelpers.h"
#include "common/MessageKind.h"
#include "kit/str_kit.h"
#include "server/Chance.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "server/chat/ChatRoom.h"

#include <algorithm>
#include <cctype>

namespace practice {

namespace {

// The first topic that has a word of the player's line gives the answer.
const struct {
    std::vector<std::string> words;
    std::vector<const char*> answers;
} topics[] = {
    { { "hello", "ahoy", "hey", "hi", "moin", "good morning", "good evening" },
        { "Ahoy, NAME! Mind the ferry, it minds nobody.", "Hello NAME! Fair winds today.", "NAME! Good to see a lantern out there.",
            "Evening, NAME. Pull up a barrel." } },
    { { "thank", "cheers" }, { "Any time, NAME.", "Don't mention it. Mention the rum.", "You'd do the same for me, NAME." } },
    { { "bye", "good night", "see you" },
        { "Calm seas, NAME!", "Good night! I'll leave the lighthouse on.", "Until the next tide, NAME." } },
    { { "attack", "raid", "sink", "victory", "won", "battle", "fight" },
        { "I heard the guns from here. Did you keep your hat?", "Submarines first, then ask questions. That's how I do it.",
            "Send a scout before you send the fleet, NAME. Learned that the wet way." } },
    { { "alliance", "join" },
        { "A good alliance halves your building time and doubles your parrots.",
            "Look for one with a full notice board. They're awake there." } },
    { { "gem", "money", "oil", "metal", "resource" },
        { "Warehouses first! What lies in them, no raider finds.", "The islands to the north are fat with oil just now.",
            "I spent all mine on lanterns. No regrets." } },
    { { "help", "how", "where", "what", "why", "?" },
        { "Ask the Little Helper in your port, she's never once been wrong. To me.",
            "I'd look at the orders of the day first, NAME. They pay for the rest.",
            "Good question. My parrot says: upgrade the command centre.", "It depends on the wind, like everything." } },
};
// Used when no topic has a word of the line, so every written line finds some answer.
const std::vector<const char*> otherAnswers { "Aye!", "Ha! Well said, NAME.", "My first mate says the same, only louder.",
    "True. Though I once knew a walrus who disagreed.", "Noted in the log, NAME.", "That deserves a second helping of chowder." };
// Answers to a player who shows what he owns
const std::vector<const char*> admiration { "What a beauty, NAME!", "I want one, too!", "My parrot whistled. He never whistles.",
    "Now I have to sail home and polish mine." };
// Answers to a player who shows what he has achieved
const std::vector<const char*> praise { "Look at that. Well done, NAME!", "That one goes into the log in red ink.",
    "You'll need a bigger hat, NAME.", "Three blasts of the horn for NAME!" };
// Answers to a player who shows a battle that he has lost
const std::vector<const char*> comfort { "The sea takes, NAME, and the sea gives.", "Next time, NAME!",
    "Hulls can be mended, NAME. Pride, too.", "Chin up, NAME. There's soup left." };
// Said in place of an answer when a player of the server leaves the chat for a while.
const std::vector<const char*> farewells { "I must go, my watch begins. Write me a letter, NAME!",
    "The cook is ringing the bell, I'm off. A mail always finds me!" };
// Shared by the welcome to the world's chat and the one to an alliance.
const std::vector<const char*> welcomes { "A new sail on the horizon! Welcome, NAME!", "Welcome aboard, NAME. The soup is warm.",
    "NAME has dropped anchor here! Say hello, everybody.", "Make room at the quay, here comes NAME!", "Welcome, NAME! Mind the gulls.",
    "Good to have you here, NAME." };

// Each conversation is a list of lines, each said by another player than the line before.
using Conversations = std::vector<std::vector<const char*>>;
// The first line also serves as the key by which converse finds a conversation again, so no two in
// one list may begin alike.
const Conversations conversations {
    { "Has anybody seen my anchor?", "Did you look at the end of the chain?", "...Thank you." },
    { "Second convoy done without a scratch!", "Nice! Cruisers in front?", "Cruisers in front, always." },
    { "The gulls have learned to open the biscuit tin.", "Ours pay rent by now." },
    { "Which research first, hulls or guns?", "Hulls. You can't shoot from below.", "Submarines can." },
    { "Fog in the east, keep your lamps lit.", "Thanks, I nearly docked at a whale." },
    { "Dry dock number two is finished at last!", "Congratulations! Now the waiting begins anew." },
    { "Trading one parrot, speaks only insults.", "Sold!" },
    { "Somebody raided me and left a thank-you note.", "Manners still count for something." },
    { "How do you all get so much silicon?", "Islands of level 12 and up. Bring friends." },
    { "My flagship has a new figurehead. It's me.", "Brave." },
    { "Is it normal that the lighthouse blinks back?", "Only on Thursdays." },
    { "Found an old wreck today. Worth the trip!", "Take the chests, leave the crabs. They bite." },
};

// Conversations among the members of an alliance
const Conversations crewTalk {
    { "My donation is in. Who's next?", "Mine, too. The cook has given a spoon.", "It's the thought that counts." },
    { "Anybody up for the next stage?", "Tonight, after the soup.", "I'll bring the big guns." },
    { "Which guild shall we raise next?", "The one that makes hulls thicker. Please." },
    { "Who has left a parrot on the bridge?", "That's the new deputy.", "He's doing well." },
    { "The last red envelope had three gems for me.", "One here. I've framed it." },
    { "Somebody strong lives to the west of me.", "Send me the place, I'll have a look.", "Take friends along." },
    { "My fleet is back, and the hold is full!", "Told you that island was worth it." },
    { "How do you get on with your officers?", "They salute. Behind my back they laugh." },
    { "Is anybody awake?", "No.", "Good night, then." },
    { "When is the next war against another server?", "Every ten minutes. They never learn." },
};

// Puts the player's name in place of the capitals NAME. A text without them stays as it is.
std::string addressed(const char* text, const std::string& name) { return str_kit::replace(text, "NAME", name); }

// Chooses a text that nobody has said lately, or else the one that was said the longest ago.
const char* unheard(const RealmState& realm, std::vector<const char*> texts, const std::string& name = {})
{
    // The time of the latest line with exactly this text, or 0 if there is none. The name is
    // filled in first, so a welcome said to one player still counts as new for another. Planned
    // lines count too, or several plans made in a row could choose the same text.
    auto lastSaid = [&](const char* text) {
        const std::string line = addressed(text, name);
        int last = 0;
        for (const auto* lines : { &realm.part<ChatState>().lines, &realm.part<ChatState>().coming })
            for (const LineState& said : *lines)
                if (said.text == line)
                    last = std::max(last, said.at);
        return last;
    };
    // min_element takes the first of equals, so shuffling beforehand makes the choice among unsaid
    // texts random. With times 0, 500 and 0, one of the two zeros wins. The list must not be
    // empty, as the result is dereferenced.
    std::ranges::shuffle(texts, chance());
    return *std::ranges::min_element(texts, {}, lastSaid);
}

// Whether the text has the word on its own, not within a longer word. Signs such as "?" count anywhere.
bool names(const std::string& text, const std::string& word)
{
    // At place 0 the caller's "place - 1" wraps round to the largest size_t, which fails the check
    // against the size. The beginning of the text thus counts as a border, just like its end.
    auto isLetter = [&text](std::size_t place) { return place < text.size() && std::isalpha(static_cast<unsigned char>(text[place])); };
    // Tries every occurrence, since a later one may stand alone. In "this ship, hi" the first two
    // "hi" have letters around them, and only the third counts.
    for (std::size_t place = text.find(word); place != std::string::npos; place = text.find(word, place + 1))
        if (!std::isalpha(static_cast<unsigned char>(word.front())) || (!isLetter(place - 1) && !isLetter(place + word.size())))
            return true;
    return false;
}

bool tellsOfDefeat(const RealmState& realm, const LineState& line)
{
    auto shown = std::ranges::find(realm.part<ChatState>().reports, line.report, &SharedReportState::id);
    // The check against end() has to stand before the uses of shown. A report that is no longer
    // kept isn't taken for a defeat, so it earns praise.
    return MessageKind::of(line.type).content == MessageKind::Report && shown != realm.part<ChatState>().reports.end()
        && shown->mail.type != MailType::TorpedoReport && !shown->mail.isWon;
}

// Chooses the text but leaves NAME in it for the caller to fill in; the asker's name serves only
// to find out what he has been told before. The pointer leads to a string literal, so it outlives
// the copied list in unheard.
const char* answerTo(const RealmState& realm, const LineState& line, const std::string& asker)
{
    if (MessageKind kind = MessageKind::of(line.type); kind.isShared()) {
        // Things that a player owns are admired. Everything else that is shared gets praise,
        // except a lost battle, which gets comfort.
        bool isOwned = kind.content == MessageKind::Equipment || kind.content == MessageKind::Ship || kind.content == MessageKind::Officer;
        return unheard(realm, isOwned ? admiration : tellsOfDefeat(realm, line) ? comfort : praise, asker);
    }
    std::string text = client::strlwr(line.text);
    for (const auto& topic : topics)
        if (std::ranges::any_of(topic.words, [&text](const std::string& word) { return names(text, word); }))
            return unheard(realm, topic.answers, asker);
    return unheard(realm, otherAnswers, asker);
}

// Marks the players whom the server plays. The functions below let only these speak of their own
// accord.
bool isInvented(const PlayerState& player) { return player.past == Past::Stranger; }

// One of the server's own players who can read the line; null if nobody can.
const PlayerState* somebody(const RealmState& realm, const LineState& line, int butNot = 0)
{
    // The line may be a mere pattern: converse and greetMember fill in only the alliance, so that
    // mayRead picks out those who can read its chat. butNot leaves out one player by his id, such
    // as the last speaker.
    std::vector<const PlayerState*> all = realm.everybody();
    std::erase_if(all, [&](const PlayerState* player) {
        return !isInvented(*player) || player->id == butNot || player->name == line.target || !mayRead(realm, line, *player);
    });
    return all.empty() ? nullptr : pick(all);
}

// Puts a line among the coming ones, to be said once its time has come. They lie there in the
// order of planning, not of time; goOnChatting sorts them.
void plan(RealmState& realm, const PlayerState& speaker, LineState line, int at)
{
    line.speaker = speaker.id;
    line.at = at;
    realm.part<ChatState>().coming.push_back(std::move(line));
}

void answerWhisper(RealmState& realm, const PlayerState& asker, const PlayerState& asked, const LineState& line, int now)
{
    constexpr int answersAtOnce = 4, awayFor = 20 * 60, soon = 4;
    // A reference into the map, which creates the entry at the first whisper, so the changes below
    // are kept.
    TalkState& talk = realm.part<ChatState>().talks[asked.id];
    int at = now + between(2, soon);
    // Whispers 1 to 3 get answers and the fourth a farewell, after which the count starts again at
    // 0. If the farewell is due at 1003, isPresent is true up to 1002, false from 1003 to 2202,
    // and true again from 2203.
    bool leaves = ++talk.answers >= answersAtOnce;
    if (leaves)
        talk = { 0, at, at + awayFor };
    // The answer is itself a whisper, aimed at the asker by his name.
    plan(realm, asked,
        { .type = MessageKind::ToOne,
            .text = addressed(leaves ? pick(farewells) : answerTo(realm, line, asker.name), asker.name),
            .target = asker.name },
        at);
}

// Plans a conversation of the server's own players, in an alliance or in the world's chat. Returns the time at which it ends.
int converse(RealmState& realm, int at, int alliance = 0)
{
    // An alliance's id of 0 stands for the world's chat.
    const Conversations& all = alliance ? crewTalk : conversations;
    std::vector<const char*> beginnings;
    for (const auto& conversation : all)
        beginnings.push_back(conversation.front());
    // Choosing by the first line alone is enough to avoid conversations that were held lately.
    const char* beginning = unheard(realm, beginnings);
    int lastSpeaker = 0;
    // This compares pointers, not texts. It works because the beginnings were taken from this same
    // list.
    for (const char* text : *std::ranges::find(all, beginning, [](const auto& lines) { return lines.front(); })) {
        const PlayerState* speaker = somebody(realm, { .alliance = alliance }, lastSpeaker);
        // With fewer than two players to speak, the conversation breaks off after what has been
        // planned so far, or has no lines at all.
        if (!speaker)
            break;
        plan(realm, *speaker, { .type = alliance ? 2 : 1, .text = text, .alliance = alliance }, at);
        lastSpeaker = speaker->id;
        // The pause also follows the last line. With lines at 1000 and 1010 and a last pause of
        // 20, the function returns 1030. If nobody can speak, it returns the time it was given.
        at += between(8, 25);
    }
    return at;
}

bool isPlayedByAny(const RealmState& realm, const AllianceState& alliance)
{
    // A member whom the realm doesn't find counts as not played.
    return std::ranges::any_of(alliance.members, [&realm](const MemberState& member) {
        const PlayerState* player = realm.find(member.id);
        return player && realm.isPlayed(*player);
    });
}

} // namespace

bool isPresent(const RealmState& realm, const PlayerState& player, int now)
{
    if (!isInvented(player))
        return realm.isPlayed(player);
    auto talk = realm.part<ChatState>().talks.find(player.id);
    // A player without an entry has never been whispered to and is present. So is one who has
    // answered but not yet left, since his backAt is still 0.
    return talk == realm.part<ChatState>().talks.end() || now < talk->second.leavesAt || now >= talk->second.backAt;
}

void answer(RealmState& realm, const PlayerState& asker, const LineState& line)
{
    constexpr std::size_t mostThoughts = 50; // nobody answers a player while so many lines wait to be said
    int now = client::currentTimeSeconds();
    // Planned chatter counts towards the limit as well as answers. The player's own line has been
    // dealt with elsewhere; it merely stays without an answer.
    if (realm.part<ChatState>().coming.size() >= mostThoughts)
        return;
    // A whisper can be answered only by the player it was meant for, and only if the server plays
    // him. The return keeps others from joining in.
    if (!line.target.empty()) {
        if (const PlayerState* asked = realm.find(line.target); asked && isInvented(*asked))
            answerWhisper(realm, asker, *asked, line, now);
        return;
    }
    // One player who can read the line answers it in the same chat, after a few seconds.
    if (const PlayerState* speaker = somebody(realm, line))
        plan(realm, *speaker,
            { .type = line.alliance ? 2 : 1, .text = addressed(answerTo(realm, line, asker.name), asker.name), .alliance = line.alliance },
            now + between(3, 7));
}

void greet(RealmState& realm, const PlayerState& newcomer, int now)
{
    if (newcomer.past != Past::Newcomer || !newcomer.isCreated) // newcomers are greeted once they have chosen a name, and nobody else is
        return;
    const PlayerState* speaker = somebody(realm, {});
    // sendLatest comes here at each request, and the set lets only the first one through. The
    // speaker is checked first: were the id inserted while nobody can speak, the newcomer would
    // never be welcomed.
    if (speaker && realm.part<ChatState>().greeted.insert(newcomer.id).second)
        plan(realm, *speaker, { .type = MessageKind::ToWorld, .text = addressed(unheard(realm, welcomes, newcomer.name), newcomer.name) },
            now + between(5, 10));
}

void greetMember(RealmState& realm, int alliance, const PlayerState& newcomer, int now)
{
    // The newcomer is left out, so that a player of the server who joins doesn't welcome himself.
    // Nothing is remembered here, so each call plans another welcome.
    if (const PlayerState* speaker = somebody(realm, { .alliance = alliance }, newcomer.id))
        plan(realm, *speaker,
            { .type = MessageKind::ToAlliance,
                .text = addressed(unheard(realm, welcomes, newcomer.name), newcomer.name),
                .alliance = alliance },
            now + between(5, 10));
}

void recallTalk(RealmState& realm, const PlayerState& player, int now)
{
    constexpr int someTime = 40 * 60;
    ChatState& chat = realm.part<ChatState>();
    const AllianceState* alliance = realm.part<AlliancesState>().of(player.id);
    // One kept line in the alliance's chat is enough to stop this, so the talk made up below isn't
    // made up again while any of it is kept.
    if (!alliance || std::ranges::count(chat.lines, alliance->id, &LineState::alliance) > 0)
        return;
    // converse adds to the coming lines, so those already waiting are set aside. Otherwise the
    // loop below would file them too, before their time.
    const std::vector<LineState> others = std::exchange(chat.coming, {});
    converse(realm, now - someTime, alliance->id);
    // The exchange takes out the made-up lines and puts the waiting ones back in one step. The
    // lines are filed rather than said, as they are meant to be old and mustn't be pushed to
    // anybody. Their speakers were picked from the realm just before, so find is dereferenced
    // without a check.
    for (const LineState& line : std::exchange(chat.coming, others))
        file(realm, *realm.find(line.speaker), line);
}

// Fills the world's chat with some hours of talk, so that the first player doesn't find it empty.
void beginChatter(RealmState& realm, int now)
{
    constexpr int someHours = 3 * 3600, aWhile = 20 * 60;
    // The first new conversation is due only after this while, as the ones planned below already
    // fill the chat.
    realm.part<ChatState>().chatterAt = now + aWhile;
    // Begins eight conversations, from 180 minutes ago to 40 minutes ago in steps of 20. They are
    // only planned here; their times have passed, so the next goOnChatting says them all.
    for (int at = now - someHours; at < now - aWhile; at += aWhile)
        converse(realm, at);
}

void goOnChatting(RealmState& realm, int now)
{
    constexpr int shortestPause = 3 * 60, longestPause = 8 * 60;
    ChatState& chat = realm.part<ChatState>();
    // The pause is counted from the end of the conversation, so two of them don't overlap in the
    // world's chat. The first line is planned for now and is said further down in this same call.
    if (chat.chatterAt <= now)
        chat.chatterAt = converse(realm, now) + between(shortestPause, longestPause);
    // One time serves all alliances. It is 0 at first, so the first call already plans their talk,
    // but only for alliances with a member whom somebody plays.
    if (chat.crewsTalkAt <= now) {
        chat.crewsTalkAt = now + between(shortestPause, longestPause);
        for (const auto& [id, alliance] : realm.part<AlliancesState>().all)
            if (isPlayedByAny(realm, alliance))
                converse(realm, now, id);
    }
    // Answers and conversations were planned in any order, and the loop below looks only at the
    // front. Lines of the same second keep the order in which they were planned.
    std::ranges::stable_sort(chat.coming, {}, &LineState::at);
    while (!chat.coming.empty() && chat.coming.front().at <= now) {
        // A copy, because erase destroys the element before the line is said. If the speaker is no
        // longer found, the line is dropped.
        LineState line = chat.coming.front();
        chat.coming.erase(chat.coming.begin());
        if (const PlayerState* speaker = realm.find(line.speaker))
            say(realm, *speaker, line);
    }
}

// Tells when goOnChatting next has something to do. The result can lie in the past, which means
// that something is due already.
int nextInChat(const RealmState& realm)
{
    const ChatState& chat = realm.part<ChatState>();
    int next = std::min(chat.chatterAt, chat.crewsTalkAt);
    // Looks at all lines, since those planned after the last sorting stand at the end whatever
    // their time. With talks due at 5000 and 5200 and an answer at 4100, the result is 4100.
    for (const LineState& line : chat.coming)
        next = std::min(next, line.at);
    return next;
}

} // namespace practice
