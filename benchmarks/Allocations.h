#pragma once

#include <benchmark/benchmark.h>

#include <cstdint>

// Reports how often memory was allocated in each iteration of a benchmark. Make it before the loop.
class Allocations {
 public:
  explicit Allocations(benchmark::State& state) : _state(state), _before(s_count) {}
  ~Allocations() {
    _state.counters["allocations"] = benchmark::Counter(static_cast<double>(s_count - _before),
                                                        benchmark::Counter::kAvgIterations);
  }

  static uint64_t s_count;

 private:
  benchmark::State& _state;
  uint64_t _before;
};
