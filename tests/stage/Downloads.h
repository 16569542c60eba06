#pragma once

#include "engine/file/FileLookupHook.h"
#include "engine/file/Files.h"

#include <string>

// While this exists, the program prefers files in the given folder's "assets/" to the packaged ones.
class Downloads : engine::FileLookupHook {
public:
    explicit Downloads(std::string path)
        : m_path(std::move(path))
    {
        hook = this;
    }
    ~Downloads() override { hook = m_former; }
    std::string downloadStoragePath() override { return m_path; }

    void write(const std::string& asset, const std::string& content) const { engine::Files::write(m_path + "assets/" + asset, content); }

private:
    std::string m_path;
    engine::FileLookupHook* m_former = hook;
};
