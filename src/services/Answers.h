#pragma once

namespace services {

// How a stand-in for an outside service behaves. The game leaves it; tests set it.
enum class Answers { Normally, WithFailure, Never };

}  // namespace services
