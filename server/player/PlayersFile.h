#pragma once

#include <string>

namespace practice {

struct World;

// Keeps the accounts in a file while the server is off. Logins aren't kept.
class PlayersFile {
public:
    // Keeps nothing where the folder's name is empty.
    explicit PlayersFile(const std::string& folder);

    // Reads the accounts; there are none where there is no file. Throws where the file can't be opened, since the next
    // save would replace it.
    void load(World& world);
    // Writes the file if something has changed. Returns false where that fails; the next save then tries it again.
    bool save(const World& world);

private:
    std::string m_path;
    std::string m_saved;
};

} // namespace practice
