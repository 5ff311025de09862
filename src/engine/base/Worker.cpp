/*
 * Runs work on a thread and keeps what it throws until Finish rethrows it or the destructor logs
 * it.
 */
#include "engine/base/Worker.h"

#include <utility>

#include "engine/base/Log.h"

namespace engine {

// thread_ is the last member, so the flags and error_ are ready before the work starts to use
// them.
Worker::Worker(std::function<void(Worker&)> work)
    : thread_([this, work = std::move(work)] {
          try {
              work(*this);
          } catch (...) {
              error_ = std::current_exception();
          }
          done_ = true;
      }) {}

Worker::~Worker() {
    Stop();
    if (thread_.joinable()) thread_.join();
    if (error_) log::Exception("worker", error_);
}

void Worker::Finish() {
    if (thread_.joinable()) thread_.join();
    // Emptied here, or the destructor would log the same error again.
    if (error_) std::rethrow_exception(std::exchange(error_, {}));
}

} // namespace engine
