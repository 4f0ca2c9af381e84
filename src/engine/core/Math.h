// Vectors, rotations, colours. Left-handed: x right, y up, z away from the viewer. Angles are in degrees.
// Everything is 32-bit float, each step rounded as written.
#pragma once
#include <cmath>

namespace engine {

struct Vec2 {
    float x = 0, y = 0;
    bool operator==(const Vec2&) const = default;
};
struct Vec3 {
    float x = 0, y = 0, z = 0;
    bool operator==(const Vec3&) const = default;
};
struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;
    bool operator==(const Vec4&) const = default;
};

inline Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
inline Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
inline Vec2 operator*(Vec2 a, float k) { return {a.x * k, a.y * k}; }
inline Vec2 operator/(Vec2 a, float k) { return {a.x / k, a.y / k}; }
inline Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
inline Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
inline Vec3 operator-(Vec3 a) { return {-a.x, -a.y, -a.z}; }
inline Vec3 operator*(Vec3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
inline Vec3 operator*(float k, Vec3 a) { return a * k; }
inline Vec3 operator/(Vec3 a, float k) { return {a.x / k, a.y / k, a.z / k}; }
inline Vec3& operator+=(Vec3& a, Vec3 b) { return a = a + b; }
inline Vec3& operator-=(Vec3& a, Vec3 b) { return a = a - b; }
inline Vec2& operator+=(Vec2& a, Vec2 b) { return a = a + b; }
/// Component by component.
inline Vec3 Scaled(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }

inline float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Length(Vec2 a) { return std::sqrt(a.x * a.x + a.y * a.y); }
inline float Length(Vec3 a) { return std::sqrt(Dot(a, a)); }
inline float Distance(Vec3 a, Vec3 b) { return Length(a - b); }
/// The zero vector stays zero.
Vec3 Normalized(Vec3 a);
/// Angle between two directions, 0..180; 0 when either is the zero vector.
float Angle(Vec3 a, Vec3 b);

inline float Clamp(float v, float low, float high) { return v < low ? low : v > high ? high : v; }
inline float Clamp01(float v) { return Clamp(v, 0, 1); }
inline float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }
inline Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * Clamp01(t); }
/// Blends direction and length along the arc; t is clamped to 0..1.
Vec3 Slerp(Vec3 a, Vec3 b, float t);

struct Quat {
    float x = 0, y = 0, z = 0, w = 1;
    bool operator==(const Quat&) const = default;
    /// Turns about z, then x, then y.
    static Quat Euler(Vec3 degrees);
    static Quat AxisAngle(Vec3 axis, float degrees);
    /// Looks along `forward`. A zero direction gives no rotation; callers that mean "stay" test for it.
    static Quat Look(Vec3 forward, Vec3 up = {0, 1, 0});
    /// The angles that Euler() takes, each in 0..360.
    Vec3 Angles() const;
    Quat Inverse() const { return {-x, -y, -z, w}; }
};
Quat operator*(Quat a, Quat b);
Vec3 operator*(Quat q, Vec3 v);
Quat Slerp(Quat a, Quat b, float t);
float Angle(Quat a, Quat b);

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    static const Color White, Black, Red, Green, Blue, Yellow, Grey, Clear;
};
inline Color Lerp(Color a, Color b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}
inline Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

/// A rectangle with its lower left corner and its size; y goes up.
struct Rect {
    float x = 0, y = 0, w = 0, h = 0;
    bool operator==(const Rect&) const = default;
    bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + w && p.y < y + h; }
    float Right() const { return x + w; }
    float Top() const { return y + h; }
};

/// Column-major, as the renderer takes it.
struct Mat4 {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    static Mat4 Place(Vec3 position, Quat rotation, Vec3 scale);
    static Mat4 Orthographic(float left, float right, float bottom, float top, float nearPlane,
                             float farPlane);
    /// Left-handed, depth -1..1.
    static Mat4 Perspective(float fieldOfView, float aspect, float nearPlane, float farPlane);
    Mat4 Inverse() const;
    Vec3 Point(Vec3 p) const;
    Vec3 Direction(Vec3 d) const;
    Vec3 Translation() const { return {m[12], m[13], m[14]}; }
};
Mat4 operator*(const Mat4& a, const Mat4& b);
Vec4 operator*(const Mat4& a, Vec4 v);

}  // namespace engine
