#pragma once

#include "engine/file/Files.h"

#include <filesystem>
#include <string>

// An empty folder for one test, in which the program also writes its own files while the folder exists.
class TemporaryFolder {
public:
    TemporaryFolder()
        : m_formerWritablePath(engine::Files::instance().getWritablePath())
    {
        std::string name = (std::filesystem::temp_directory_path() / "marivo-XXXXXX").string();
        path = std::string(mkdtemp(name.data())) + "/";
        engine::Files::instance().setWritablePath(path);
    }
    ~TemporaryFolder()
    {
        engine::Files::instance().setWritablePath(m_formerWritablePath);
        std::filesystem::remove_all(path);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::string path; // ends in "/"

private:
    std::string m_formerWritablePath;
};
