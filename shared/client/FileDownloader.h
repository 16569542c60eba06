#pragma once

#include "client/ActionListener.h"
#include "client/ChangeListener.h"
#include "client/DataSender.h"

#include <cstdint>
#include <optional>
#include <string>

namespace client {

class IoBuffer;

// A file of the update folder that an update downloads or deletes.
struct UpdateFile {
    std::string name;
    std::int64_t length = 0;
    std::string md5; // the file's digest as 32 hexadecimal digits in upper case
};

// Downloads a file over the connection of a DataSender, chunk by chunk, into a temporary file. If that is interrupted,
// a later download of the same file continues there. The listener gets event 400 when the file is complete, and 401
// each time that the digest or a chunk is wrong. The download then starts again, but at most twice.
class FileDownloader : public engine::Object, public DataAccessCallBack {
public:
    static constexpr int eventComplete = 400;
    static constexpr int eventDamaged = 401;

    static inline std::string HOME; // the update folder, ending in "/"
    // Sets the member HOME to a folder in which the program can write.
    static void configure();
    // The path of a file in the update folder. The names come from a server: one that would lead out of the folder
    // gives nullopt.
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
    std::string m_path; // empty if the server's file name was refused
    int m_unitPort;
    engine::Ref<DataSender> m_sender;
    engine::Weak<ChangeListener> m_listener;
    std::int64_t m_done = 0;
    int m_attemptsLeft = 3;
};

} // namespace client
