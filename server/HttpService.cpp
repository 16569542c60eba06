/*
 * Answers HTTP requests on the loopback address with what one callback returns for the target and
 * body. The service accepts connections in a chain of handlers and gives each socket to an
 * Exchange, which reads, answers and reads again while the connection is kept alive. The exchanges
 * refer to the service's callback, so the service has to outlive them.
 */
#include "server/HttpService.h"

#include <boost/asio.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>

namespace practice {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;
using boost::system::error_code;

namespace {

class Exchange : public std::enable_shared_from_this<Exchange> {
public:
    Exchange(tcp::socket socket, const HttpService::Answer& answer)
        : m_stream(std::move(socket))
        , m_answer(answer)
    {
    }

    void run()
    {
        // The buffer is not cleared with the request: it may already hold the first bytes of the
        // next one.
        m_request = {};
        // The pointer in the handler keeps the exchange alive. Where no further step is started,
        // the last one goes and the socket closes.
        http::async_read(m_stream, m_buffer, m_request, [self = shared_from_this()](const error_code& error, std::size_t) {
            if (!error)
                self->answer();
        });
    }

private:
    void answer()
    {
        std::optional<std::string> body = m_answer(std::string(m_request.target()), m_request.body());
        m_response = { body ? http::status::ok : http::status::not_found, m_request.version() };
        m_response.keep_alive(m_request.keep_alive());
        m_response.body() = body.value_or("");
        m_response.prepare_payload();
        http::async_write(m_stream, m_response, [self = shared_from_this()](const error_code& error, std::size_t) {
            if (!error && self->m_response.keep_alive())
                self->run();
        });
    }

    beast::tcp_stream m_stream;
    const HttpService::Answer& m_answer;
    beast::flat_buffer m_buffer;
    http::request<http::string_body> m_request;
    http::response<http::string_body> m_response;
};

} // namespace

HttpService::HttpService(asio::io_context& context, int port, Answer answer)
    : m_acceptor(context, { asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(port) })
    , m_answer(std::move(answer))
{
    accept();
}

void HttpService::accept()
{
    m_acceptor.async_accept([this](const error_code& error, tcp::socket socket) {
        if (error)
            return;
        std::make_shared<Exchange>(std::move(socket), m_answer)->run();
        accept();
    });
}

std::string fieldOf(const std::string& form, const std::string& name)
{
    // With "a=1&b=2" and "b", "&b=" is found at 4, the value begins at 7 and ends before the mark
    // at 8.
    std::string fields = "&" + form + "&";
    std::size_t begin = fields.find("&" + name + "=");
    if (begin == std::string::npos)
        return {};
    begin += name.size() + 2;
    return fields.substr(begin, fields.find('&', begin) - begin);
}

} // namespace practice
