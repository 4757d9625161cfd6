#pragma once

#include <memory>
#include <stdexcept>
#include <type_traits>
#include <utility>

namespace engine {

/// Thrown by using a reference that is empty or whose object is gone.
struct MissingReference : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// A liveness flag that outlives its object.
struct Life {
  int references = 0;
  bool alive = true;
};

/// What references can point to: scene objects and their components. Main thread only.
class Living : public std::enable_shared_from_this<Living> {
public:
  Living() : life_(new Life) { life_->references++; }
  Living(const Living&) = delete;
  Living& operator=(const Living&) = delete;
  virtual ~Living() {
    life_->alive = false;
    if (--life_->references == 0) delete life_;
  }
  /// True once the object has left the scene; its fields stay valid while a shared pointer holds it.
  bool isDestroyed() const { return !life_->alive; }

protected:
  void endLife() { life_->alive = false; }

private:
  template <class>
  friend class Ref;
  Life* life_;
};

[[noreturn]] void raiseMissing(const char* type, bool empty);

/// A checked reference that keeps nothing alive.
template <class T>
class Ref {
public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object), life_(object ? static_cast<const Living*>(object)->life_ : nullptr) { join(); }
  Ref(T& object) : Ref(&object) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const std::shared_ptr<U>& object) : Ref(object.get()) {}
  Ref(const Ref& o) : object_(o.object_), life_(o.life_) { join(); }
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ref<U>& o) : object_(o.object_), life_(o.life_) {
    join();
  }
  Ref(Ref&& o) noexcept : object_(std::exchange(o.object_, nullptr)), life_(std::exchange(o.life_, nullptr)) {}
  Ref& operator=(Ref o) noexcept {
    std::swap(object_, o.object_);
    std::swap(life_, o.life_);
    return *this;
  }
  ~Ref() {
    if (life_ && --life_->references == 0) delete life_;
  }

  /// Whether the object still exists.
  explicit operator bool() const { return life_ && life_->alive; }
  /// Throws MissingReference when it doesn't.
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!life_ || !life_->alive) [[unlikely]]
      raiseMissing(typeid(T).name(), !life_);
    return *object_;
  }
  /// Null when it doesn't.
  T* get() const { return life_ && life_->alive ? object_ : nullptr; }

  friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

private:
  template <class>
  friend class Ref;
  void join() {
    if (life_) life_->references++;
  }
  T* object_ = nullptr;
  Life* life_ = nullptr;
};

/// Keeps a script's own fields alive for a callback that can come after its object is gone.
template <class T>
std::shared_ptr<T> hold(T* object) {
  return std::static_pointer_cast<T>(object->shared_from_this());
}

}  // namespace engine
