/*
 * Replaces the global operator new and delete so that each plain allocation adds one to the count
 * Allocations reads.
 */
#include "Allocations.h"

#include <cstdlib>
#include <new>

uint64_t Allocations::s_count = 0;

void* operator new(size_t size) {
  ++Allocations::s_count;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
  std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
  std::free(memory);
}
