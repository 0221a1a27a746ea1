#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

namespace platform {

struct Uniform;

// What the driver had against each text; what it had against both together stands with the fragment.
struct Refusal {
    std::string vertex, fragment;
    explicit operator bool() const { return !vertex.empty() || !fragment.empty(); }
};

// Fixed places of the attributes, whatever order a text declares them in. OpenGL's compatibility mode draws
// nothing unless something arrives at place 0.
enum Attribute : unsigned {
    position,
    textureCoordinate,
    alpha,
    colorMultiplier,
    colorOffset,
    shift,
    openflAlpha,
    openflColorMultiplier,
    openflColorOffset,
};

class Program {
  public:
    // GLSL 1.20 texts that are refused are tried as 1.30 too, which knows texture(), round() and %. When that
    // fails as well, `valid` is false, and `refusal` tells why, or else the log does.
    Program(std::string_view vertex, std::string_view fragment, Refusal* refusal = nullptr);
    ~Program();
    Program(const Program&) = delete;

    bool valid() const { return name_; }
    void use() const;

    // For the program in use. Numbers fit the declared type afterwards: missing ones count as zeros.
    void set(const std::string& name, const double* numbers, std::size_t count) const;
    void set(const std::string& name, std::initializer_list<double> numbers) const {
        set(name, numbers.begin(), numbers.size());
    }
    bool isSampler(const std::string& name) const;

  private:
    struct Place {
        int location;
        unsigned type;
    };
    unsigned name_ = 0;
    std::unordered_map<std::string, Place> uniforms_;
};

} // namespace platform
