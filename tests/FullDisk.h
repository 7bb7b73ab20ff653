#pragma once

#include <csignal>
#include <sys/resource.h>

// While it lives, no file of the program grows beyond some bytes, as on a full disk.
class TFullDisk {
public:
    explicit TFullDisk(rlim_t ABytes)
    {
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &FOld);
        const rlimit Limit = {ABytes, FOld.rlim_max};
        setrlimit(RLIMIT_FSIZE, &Limit);
    }
    ~TFullDisk() { setrlimit(RLIMIT_FSIZE, &FOld); }
    TFullDisk(const TFullDisk &) = delete;
    TFullDisk &operator=(const TFullDisk &) = delete;

private:
    rlimit FOld;
};
