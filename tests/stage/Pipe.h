#pragma once

#include <cstdio>
#include <fcntl.h>
#include <poll.h>
#include <string>
#include <unistd.h>
#include <vector>

// What a test and its second game tell each other: lists of texts that aren't empty.
class Pipe {
public:
    // One end of a pair of sockets, which it closes.
    explicit Pipe(int socket)
        : m_from(fdopen(socket, "r"))
        , m_to(fdopen(fcntl(socket, F_DUPFD_CLOEXEC, 0), "w"))
    {
    }
    ~Pipe()
    {
        std::fclose(m_from);
        std::fclose(m_to);
    }
    Pipe(const Pipe&) = delete;
    Pipe& operator=(const Pipe&) = delete;

    void say(const std::vector<std::string>& words)
    {
        for (const std::string& word : words)
            std::fwrite(word.c_str(), 1, word.size() + 1, m_to);
        std::fputc('\0', m_to);
        std::fflush(m_to);
    }
    // Whether hear() would find something, or the end
    bool hasNews() const
    {
        pollfd from { fileno(m_from), POLLIN, 0 };
        return poll(&from, 1, 0) != 0;
    }
    // False when the other side has ended.
    bool hear(std::vector<std::string>& words)
    {
        words.clear();
        for (int letter = 0; (letter = std::fgetc(m_from)) != EOF;) {
            if (letter == '\0')
                return true;
            std::string& word = words.emplace_back();
            for (; letter != '\0' && letter != EOF; letter = std::fgetc(m_from))
                word += static_cast<char>(letter);
        }
        return false;
    }

private:
    std::FILE* m_from;
    std::FILE* m_to;
};
