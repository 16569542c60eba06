#pragma once

#include <cstdio>
#include <fcntl.h>
#include <poll.h>
#include <string>
#include <unistd.h>
#include <vector>

// Carries messages between a test and its second game. A message is a list of texts, none of them empty.
class Pipe {
public:
    // Takes one end of a pair of sockets and closes it in the destructor.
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
    // Whether a message waits, or the other side has ended
    bool hasNews() const
    {
        pollfd from { fileno(m_from), POLLIN, 0 };
        return poll(&from, 1, 0) != 0;
    }
    // Waits for a message. Returns false if the other side has ended.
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
