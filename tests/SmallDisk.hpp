// A disk that is soon full.
#pragma once

#include <sys/resource.h>

#include <csignal>

/// While a SmallDisk lives, no file can grow beyond `bytes`.
class SmallDisk {
 public:
  explicit SmallDisk(rlim_t bytes) : _old(std::signal(SIGXFSZ, SIG_IGN)) {
    getrlimit(RLIMIT_FSIZE, &_usual);
    const rlimit full{bytes, _usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~SmallDisk() {
    setrlimit(RLIMIT_FSIZE, &_usual);
    std::signal(SIGXFSZ, _old);
  }

 private:
  rlimit _usual;
  void (*_old)(int);
};
