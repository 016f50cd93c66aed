#include "main/local_server.h"

#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <stdexcept>

namespace Korvath {

namespace {

// Between a fork and the new program only the simplest calls are allowed.
[[noreturn]] void Become(const char* program, const char* bundles, const char* state, int output,
                         pid_t parent) {
  prctl(PR_SET_PDEATHSIG, SIGTERM);
  if (getppid() == parent && dup2(output, STDOUT_FILENO) >= 0) {
    execl(program, program, bundles, state, static_cast<char*>(nullptr));
  }
  _exit(127);
}

std::string ReadLine(int input) {
  std::string line;
  for (char next = 0; read(input, &next, 1) == 1 && next != '\n';) line += next;
  return line;
}

}  // namespace

bool LocalServer::IsMeant(const std::string& address) {
  return address.starts_with("http://127.0.0.1");
}

LocalServer::LocalServer(const std::string& stateFolder) {
  const std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  const std::string program = folder / "sandbox_server", bundles = folder / "bundles";
  int ends[2];
  if (pipe2(ends, O_CLOEXEC) != 0) throw std::runtime_error("no pipe to the game server");
  const pid_t parent = getpid();
  process_ = fork();
  if (process_ == 0) Become(program.c_str(), bundles.c_str(), stateFolder.c_str(), ends[1], parent);
  close(ends[1]);
  // "The game server is ready: http://127.0.0.1:8017"
  const std::string line = process_ > 0 ? ReadLine(ends[0]) : "";
  close(ends[0]);
  const std::size_t address = line.find("http://");
  if (address == line.npos) {
    if (process_ > 0) waitpid(process_, nullptr, 0);
    throw std::runtime_error("the game server of this machine does not start (" + program + ")");
  }
  address_ = line.substr(address);
}

LocalServer::~LocalServer() {
  kill(process_, SIGTERM);
  waitpid(process_, nullptr, 0);
}

}  // namespace Korvath
