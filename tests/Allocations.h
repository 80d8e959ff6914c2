// Counts what is asked of the heap. For one source file of a program.
#pragma once
#ifndef __SANITIZE_ADDRESS__  // which has its own operators
#define COUNTS_ALLOCATIONS
#include <cstdlib>
#include <new>

static size_t allocations;

void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
#endif
