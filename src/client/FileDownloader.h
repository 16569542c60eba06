#pragma once

#include "client/ActionListener.h"
#include "client/ChangeListener.h"
#include "client/DataSender.h"

#include <cstdint>
#include <optional>
#include <string>

namespace client {

class IoBuffer;

// What an update downloads: a file of the update folder, and the digest that it must have.
struct UpdateFile {
    std::string name;
    std::int64_t length = 0;
    std::string md5; // 32 upper-case digits
};

// Fetches one file over the game connection, chunk by chunk. What has come lies in a temporary file, from which a
// later download of the same file goes on. The listener is told 400 when the file is in its place, and 401 each
// time that what has come is damaged and the file is fetched again.
class FileDownloader : public engine::Object, public DataAccessCallBack {
public:
    static constexpr int eventComplete = 400;
    static constexpr int eventDamaged = 401;

    static inline std::string HOME; // the update folder, ending in "/"
    // Puts the update folder among the program's own files.
    static void configure();
    // Where a file of this name lies. None where the name, which a server has sent, leads out of the update folder.
    static std::optional<std::string> pathOf(const std::string& name);

    FileDownloader(UpdateFile file, int unitPort, DataSender* sender, ChangeListener* listener);
    void runDownload();

    void action(ActionEvent& event) override;
    void clear() override;

private:
    bool resume();
    bool createTmpFile();
    void goOn();
    void askForChunk();
    bool save(IoBuffer& chunk);
    void complete();
    void startAgain();
    void tell(int code);
    std::string tmpPath() const { return m_path + ".tmp"; }

    UpdateFile m_file;
    std::string m_path; // empty where the name is refused
    int m_unitPort;
    engine::Ref<DataSender> m_sender;
    engine::Weak<ChangeListener> m_listener;
    std::int64_t m_done = 0;
    int m_attemptsLeft = 3;
};

} // namespace client
