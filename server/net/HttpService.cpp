/*
 * Answers HTTP requests and reads the forms they carry. For each connection an `Exchange` reads a
 * request, gets the text from the service's answer function, sends the response and reads again
 * until a read fails. Faults from the world's `httpFaults` change the status or the sending.
 * `fieldOf` and `unescaped` are helpers for code that makes the answers.
 */
#include "server/net/HttpService.h"

#include "server/LogFailure.h"
#include "server/World.h"
#include "server/net/Connection.h"

#include <boost/asio.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>

#include <cstdlib>
#include <sstream>

namespace practice {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;
using boost::system::error_code;

namespace {

class Exchange : public Connection {
public:
    Exchange(tcp::socket socket, World& world, const HttpService::Answer& answer)
        : Connection(std::move(socket))
        , m_world(world)
        , m_answer(answer)
    {
    }

    void run()
    {
        // Each read needs an empty request. `m_buffer` is kept, since it may already hold the
        // beginning of the next one.
        m_request = {};
        http::async_read(socket(), m_buffer, m_request, [this, self = shared_from_this()](const error_code& error, std::size_t) {
            if (error)
                return close();
            answer();
            run();
        });
    }

private:
    std::optional<Fault> nextFault()
    {
        // The lock ends before `m_answer` is called, because functions such as
        // `UpdateService::answer` lock the world themselves.
        std::lock_guard lock(m_world.mutex);
        return takeNext(m_world.httpFaults);
    }

    void answer()
    {
        std::optional<Fault> fault = nextFault();
        std::optional<std::string> body;
        logFailure("an answer", [&] { body = m_answer(std::string(m_request.target()), m_request.body()); });
        http::response<http::string_body> response(body ? http::status::ok : http::status::not_found, m_request.version());
        // Here the answer function has already run, so a refused request may still have had its
        // effect; just the status changes.
        if (fault == Fault::Refuse)
            response.result(http::status::service_unavailable);
        response.keep_alive(m_request.keep_alive());
        response.body() = body.value_or("");
        // Sets the length header from the body, so it has to follow the body and precede the
        // output.
        response.prepare_payload();
        std::ostringstream bytes;
        bytes << response;
        send(bytes.str(), fault);
        // After a fault this must not run: a delayed answer would be dropped, since `write`
        // ignores everything once the connection is to end. A cut answer ends the connection by
        // itself.
        if (!response.keep_alive() && !fault)
            endAfterSending();
    }

    World& m_world;
    // Refers to the service's own function, so the service has to outlive the exchange.
    const HttpService::Answer& m_answer;
    beast::flat_buffer m_buffer;
    http::request<http::string_body> m_request;
};

} // namespace

HttpService::HttpService(asio::io_context& context, int port, World& world, Answer answer)
    : m_answer(std::move(answer))
    , m_listener(context, port, [this, &world](tcp::socket socket) {
        auto exchange = std::make_shared<Exchange>(std::move(socket), world, m_answer);
        exchange->run();
        return exchange;
    })
{
}

std::string fieldOf(const std::string& form, const std::string& name)
{
    // The added "&" signs let the first and last field match like the others, and keep "type" from
    // matching inside a longer name. For "type=13&local=x" the match is at 0, the value begins at
    // 0 + 4 + 2 = 6 and ends before the "&" at 8: "13".
    std::string fields = "&" + form + "&";
    std::size_t begin = fields.find("&" + name + "=");
    if (begin == std::string::npos)
        return {};
    begin += name.size() + 2;
    return fields.substr(begin, fields.find('&', begin) - begin);
}

std::string unescaped(const std::string& text)
{
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // Two characters must follow the "%": "%41" becomes "A", while the "%" in "a%2" stays as
        // it is.
        const bool isCode = text[i] == '%' && i + 2 < text.size();
        plain += isCode ? static_cast<char>(std::strtol(text.substr(i + 1, 2).c_str(), nullptr, 16)) : text[i];
        i += isCode ? 2 : 0;
    }
    return plain;
}

} // namespace practice
