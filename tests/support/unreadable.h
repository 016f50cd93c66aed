#pragma once
#include <filesystem>
#include <string>

namespace test {

// While it lives, a file is there and cannot be opened.
class Unreadable {
 public:
  explicit Unreadable(const std::string& path) : path_(path) {
    std::filesystem::rename(path_, path_ + ".meanwhile");
    std::filesystem::create_symlink(path_, path_);
  }
  Unreadable(const Unreadable&) = delete;
  ~Unreadable() { std::filesystem::rename(path_ + ".meanwhile", path_); }

 private:
  const std::string path_;
};

}  // namespace test
