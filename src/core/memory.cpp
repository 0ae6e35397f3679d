#include "core/memory.h"

#include <cstdlib>  // tells which library this is
#include <fstream>
#include <string>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace core {

void GC() {
#ifdef __GLIBC__
  // Only glibc needs this: the allocators of phones return freed memory by themselves.
  ::mallopt(M_MMAP_THRESHOLD, 1 << 20);  // freed blocks of 1 MB or more go back at once
  ::malloc_trim(0);
#endif
}

std::size_t memoryInKilobytes() {
  std::ifstream status("/proc/self/status");
  for (std::string line; std::getline(status, line);)
    if (line.starts_with("VmRSS:")) return std::stoul(line.substr(6));
  return 0;
}

}  // namespace core
