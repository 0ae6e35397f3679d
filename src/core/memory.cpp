#include "core/memory.h"

#include <cstdlib>  // tells which library this is
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace core {

void GC() {
#ifdef __GLIBC__
  ::malloc_trim(0);  // phones' libraries do it by themselves
#endif
}

}  // namespace core
