#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <string>
#include <thread>

// For tests: a web server on this machine that gives one answer to one request.
class OneAnswer {
 public:
  explicit OneAnswer(std::string answer) {
    setenv("no_proxy", "*", 1);
    listener = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(listener, reinterpret_cast<sockaddr*>(&address), size);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    listen(listener, SOMAXCONN);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/page";
    thread = std::thread([this, answer] {
      int connection = accept(listener, nullptr, nullptr);
      char buffer[4096];
      request.assign(buffer, std::max<ssize_t>(0, read(connection, buffer, sizeof buffer)));
      wasAsked = true;
      if (!answer.empty()) {
        [[maybe_unused]] auto written = write(connection, answer.data(), answer.size());
      } else {
        read(connection, buffer, sizeof buffer);  // silence until the client gives up
      }
      close(connection);
    });
  }
  ~OneAnswer() {
    shutdown(listener, SHUT_RDWR);
    thread.join();
    close(listener);
  }

  std::string url, request;
  // Once this is true, `request` may be read.
  std::atomic<bool> wasAsked = false;

 private:
  int listener;
  std::thread thread;
};
