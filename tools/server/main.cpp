#include <microhttpd.h>
#include <netinet/in.h>

#include <algorithm>
#include <cctype>
#include <csignal>
#include <iostream>
#include <pugixml.hpp>

#include "engine/core/Text.h"
#include "tools/server/PublicServer.h"

namespace {

constexpr size_t maxBodySize = 1 << 20;  // enough for 500 analytics events; for everything else, see PublicServer
constexpr unsigned idleTimeout = 30;     // seconds; idle connections must not keep others out
// Connections count as open files. Most systems allow 1024 of those, and the server also needs some for its data.
constexpr unsigned maxConnections = 900;
volatile std::sig_atomic_t isOver = 0;

struct Body {
  std::string text;
  bool isTooLong = false;

  void Add(std::string_view piece) {
    isTooLong = isTooLong || text.size() + piece.size() > maxBodySize;
    if (!isTooLong) text += piece;
  }
};

std::string Header(MHD_Connection* connection, const char* name) {
  const char* value = MHD_lookup_connection_value(connection, MHD_HEADER_KIND, name);
  return value ? value : "";
}

// For texts from the client that are written to the log. A line break in them could fake another request.
std::string Printable(std::string text) {
  std::ranges::replace_if(text, [](unsigned char letter) { return !std::isprint(letter); }, '_');
  return text;
}

std::string PathOf(std::string url) {  // without the slash
  if (url.starts_with('/')) url.erase(0, 1);
  return Printable(std::move(url));
}

services::Request Read(MHD_Connection* connection, const char* url, const Body& body) {
  constexpr std::string_view bearer = "Bearer ";
  const std::string key = Header(connection, "Authorization");
  return {.path = PathOf(url),
          .body = body.text,
          .key = key.starts_with(bearer) ? key.substr(bearer.size()) : "",
          .id = Header(connection, "Request-Id")};
}

MHD_Result Answer(MHD_Connection* connection, const services::Reply& reply) {
  MHD_Response* response =
      MHD_create_response_from_buffer(reply.body.size(), const_cast<char*>(reply.body.data()), MHD_RESPMEM_MUST_COPY);
  const MHD_Result result = MHD_queue_response(connection, static_cast<unsigned>(reply.status), response);
  MHD_destroy_response(response);
  return result;
}

// Called once for the header of a request, then for each piece of its body, and finally with `*size` 0.
MHD_Result Serve(void* server, MHD_Connection* connection, const char* url, const char*, const char*, const char* piece,
                 size_t* size, void** state) {
  if (!*state) {
    *state = new Body;
    return MHD_YES;
  }
  Body& body = *static_cast<Body*>(*state);
  if (*size > 0) {
    body.Add({piece, std::exchange(*size, 0)});
    return MHD_YES;
  }
  const services::Request request = Read(connection, url, body);
  const engine::DateTime now = engine::DateTime::UtcNow();
  services::Reply reply = body.isTooLong ? services::Reply{413, "the request is too large"}
                                         : static_cast<server::PublicServer*>(server)->Handle(request, now);
  // The reason for a failure is logged, but not sent to the client.
  const std::string reason = reply.status == 200 ? "" : ": " + Printable(std::exchange(reply.body, {}));
  const std::string line = fmt::format("{} {}: {} bytes received, {} sent, status {}{}\n", now.ToText(), request.path,
                                       body.text.size(), reply.body.size(), reply.status, reason);
  std::fputs(line.c_str(), stdout);  // unlike fmt::print, doesn't throw if the disk is full
  std::fflush(stdout);
  return Answer(connection, reply);
}

void DeleteBody(void*, MHD_Connection*, void** state, MHD_RequestTerminationCode) {
  delete static_cast<Body*>(*state);
}

// Accepts connections from this machine only.
void Run(int port, server::PublicServer server) {
  if (port < 1 || port > 65535) throw std::runtime_error(fmt::format("{} is not a valid port", port));
  sockaddr_in address{
      .sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  MHD_Daemon* daemon =
      MHD_start_daemon(MHD_NO_FLAG, 0, nullptr, nullptr, Serve, &server, MHD_OPTION_SOCK_ADDR, &address,
                       MHD_OPTION_NOTIFY_COMPLETED, DeleteBody, nullptr, MHD_OPTION_CONNECTION_TIMEOUT, idleTimeout,
                       MHD_OPTION_CONNECTION_LIMIT, maxConnections, MHD_OPTION_END);
  if (!daemon) throw std::runtime_error(fmt::format("Can't listen on port {}", port));
  std::signal(SIGTERM, [](int) { isOver = 1; });
  std::signal(SIGINT, [](int) { isOver = 1; });
  while (!isOver) MHD_run_wait(daemon, 200);
  MHD_stop_daemon(daemon);
}

// Prints a line for the services.xml of a player who may sign in with this name. It is only valid for the secret that
// signed it, so the server's secret must already exist.
void PrintSignIn(const std::filesystem::path& folder, const std::string& name) {
  const std::filesystem::path secret = folder / server::secretFile;
  if (!exists(secret) || is_empty(secret))
    throw std::runtime_error(
        fmt::format("There is no {}: no server has been started with this folder", secret.string()));
  const server::Server server{engine::Files(folder)};
  pugi::xml_document document;
  pugi::xml_node line = document.append_child("SignIn");
  line.append_attribute("name") = name.c_str();
  line.append_attribute("proof") = server.SignName(name).c_str();
  line.print(std::cout);
}

}  // namespace

// Runs the game server as a program of its own.
int main(int count, char** arguments) {
  const bool isSigning = count == 4 && std::string_view(arguments[1]) == "sign";
  if (count != 3 && !isSigning) {
    fmt::print(stderr,
               "server_tool PORT FOLDER         runs a game server that keeps its data in FOLDER\n"
               "server_tool sign FOLDER NAME    prints a line for services.xml with which a player can sign in\n");
    return 2;
  }
  try {
    if (isSigning)
      PrintSignIn(arguments[2], arguments[3]);
    else
      Run(engine::ReadText<int>(arguments[1]), server::PublicServer(arguments[2]));
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
