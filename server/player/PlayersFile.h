#pragma once

#include <string>

namespace practice {

struct World;

// Keeps the accounts between two starts of the server. Logins end with it.
class PlayersFile {
public:
    // Without a folder nothing is kept.
    explicit PlayersFile(const std::string& folder);

    // Begins anew where there is no file. Throws where there is one that can't be opened: the next save would replace it.
    void load(World& world);
    // Writes only what has changed. False where that can't be written: the next save tries it again.
    bool save(const World& world);

private:
    std::string m_path;
    std::string m_saved;
};

} // namespace practice
