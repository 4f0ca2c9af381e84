/*
 * Does the arithmetic behind the header's vectors, rotations and matrices, partly by hand and
 * partly through GLM. G() turns engine types into GLM's and E() turns them back, so GLM stays out
 * of the header. A direction too short to normalise becomes the zero vector, and Slerp() and
 * Look() test for exactly that to choose a substitute.
 */
#include "engine/core/Math.h"

#define GLM_FORCE_LEFT_HANDED
#include <glm/glm.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/gtc/type_ptr.hpp>

namespace engine {

// Degrees in one radian: multiply to get degrees, divide to get radians for the standard functions
// and GLM.
static constexpr float kDegrees = 57.29577951f;

// GLM's constructor takes w first while Quat keeps it last, so the order changes here and again in
// E().
static glm::quat G(Quat q) { return {q.w, q.x, q.y, q.z}; }
static Quat E(const glm::quat& q) { return {q.x, q.y, q.z, q.w}; }
static glm::mat4 G(const Mat4& m) { return glm::make_mat4(m.m); }
static Mat4 E(const glm::mat4& m) {
    Mat4 r;
    std::copy_n(glm::value_ptr(m), 16, r.m);
    return r;
}

Vec3 Normalized(Vec3 a) {
    float length = Length(a);
    return length > 1e-5f ? a / length : Vec3{};
}

float Angle(Vec3 a, Vec3 b) {
    float lengths = std::sqrt(Dot(a, a) * Dot(b, b));
    if (lengths < 1e-15f) return 0;
    // Rounding can push the quotient slightly past 1 for parallel vectors, and acos would then
    // give NaN.
    return std::acos(Clamp(Dot(a, b) / lengths, -1, 1)) * kDegrees;
}

Vec3 Slerp(Vec3 a, Vec3 b, float t) {
    t = Clamp01(t);
    float la = Length(a), lb = Length(b);
    if (la < 1e-6f || lb < 1e-6f) return Lerp(a, b, t);
    Vec3 from = a / la, to = b / lb;
    float angle = std::acos(Clamp(Dot(from, to), -1, 1));
    float length = Lerp(la, lb, t);
    if (angle < 1e-4f) return Lerp(a, b, t);
    // The part of `to` at right angles to `from`; the two span the plane of the arc. From (1,0,0)
    // to (0,3,0) at t = 0.5, side is (0,1,0), the angle 45 degrees and the length 2, which gives
    // about (1.41, 1.41, 0).
    Vec3 side = Normalized(to - from * Dot(from, to));
    // Opposite directions leave no such part, so an axis not parallel to `from` picks the plane:
    // (1,0,0) turns by way of (0,0,1).
    if (side == Vec3{})
        side = Normalized(Cross(from, std::fabs(from.y) < 0.9f ? Vec3{0, 1, 0} : Vec3{1, 0, 0}));
    return (from * std::cos(angle * t) + side * std::sin(angle * t)) * length;
}

Quat Quat::AxisAngle(Vec3 axis, float degrees) {
    Vec3 n = Normalized(axis);
    float half = degrees / kDegrees / 2, s = std::sin(half);
    return {n.x * s, n.y * s, n.z * s, std::cos(half)};
}

Quat Quat::Euler(Vec3 d) {
    return AxisAngle({0, 1, 0}, d.y) * AxisAngle({1, 0, 0}, d.x) * AxisAngle({0, 0, 1}, d.z);
}

Quat Quat::Look(Vec3 forward, Vec3 up) {
    Vec3 f = Normalized(forward);
    if (f == Vec3{}) return {};
    Vec3 r = Normalized(Cross(up, f));
    // `up` runs along the view direction, so another vector has to give the right side. Looking
    // straight up or down, the choice of -f.y keeps right at (1,0,0) in both cases.
    if (r == Vec3{}) r = Normalized(Cross(std::fabs(f.y) > 0.9f ? Vec3{0, 0, -f.y} : Vec3{0, 1, 0}, f));
    Vec3 u = Cross(f, r);
    return E(glm::quat_cast(glm::mat3(r.x, r.y, r.z, u.x, u.y, u.z, f.x, f.y, f.z)));
}

Vec3 Quat::Angles() const {
    float sinX = Clamp(2 * (w * x - y * z), -1, 1);
    Vec3 a;
    // Pitched straight up or down, turns about y and z have the same effect and can't be told
    // apart. The whole turn goes to y and z becomes 0: Euler({90, 40, 0}) comes back as 90, 40, 0.
    if (std::fabs(sinX) > 0.99999f) {
        a = {std::copysign(90.0f, sinX), 2 * std::atan2(y, w) * kDegrees, 0};
    } else {
        a.x = std::asin(sinX) * kDegrees;
        a.y = std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) * kDegrees;
        a.z = std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) * kDegrees;
    }
    // Brings -30 to 330, but takes rounding noise such as -0.00005 as 0 so that it doesn't show up
    // as almost 360.
    auto fold = [](float v) {
        if (v < -1e-4f) v += 360;
        return v < 0 ? 0 : v;
    };
    return {fold(a.x), fold(a.y), fold(a.z)};
}

Quat operator*(Quat a, Quat b) { return E(G(a) * G(b)); }

Vec3 operator*(Quat q, Vec3 v) {
    Vec3 u{q.x, q.y, q.z};
    // Rotates without building a matrix. The shortcut holds for quaternions of length 1; other
    // lengths also distort the vector.
    Vec3 t = Cross(u, v) * 2.0f;
    return v + t * q.w + Cross(u, t);
}

// GLM flips one of the two when needed, so the turn takes the shorter way round.
Quat Slerp(Quat a, Quat b, float t) { return E(glm::slerp(G(a), G(b), Clamp01(t))); }

float Angle(Quat a, Quat b) {
    // q and -q are the same rotation, hence the absolute value. The cut-off below makes
    // differences under about 0.16 degrees count as 0.
    float dot = std::fabs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w);
    return dot > 0.999999f ? 0 : std::acos(std::min(dot, 1.0f)) * 2 * kDegrees;
}

const Color Color::White{1, 1, 1, 1}, Color::Black{0, 0, 0, 1}, Color::Red{1, 0, 0, 1},
    Color::Green{0, 1, 0, 1}, Color::Blue{0, 0, 1, 1}, Color::Yellow{1, 0.92f, 0.016f, 1},
    Color::Grey{0.5f, 0.5f, 0.5f, 1}, Color::Clear{0, 0, 0, 0};

Mat4 Mat4::Place(Vec3 p, Quat q, Vec3 s) {
    Mat4 r;
    float xx = q.x * q.x, yy = q.y * q.y, zz = q.z * q.z, xy = q.x * q.y, xz = q.x * q.z, yz = q.y * q.z,
          wx = q.w * q.x, wy = q.w * q.y, wz = q.w * q.z;
    // Scales first, then rotates, then moves: each of the first three columns is a rotated axis
    // times its scale, and the last holds the position. The rotation is expected to have length 1.
    float m[16] = {(1 - 2 * (yy + zz)) * s.x,
                   2 * (xy + wz) * s.x,
                   2 * (xz - wy) * s.x,
                   0,
                   2 * (xy - wz) * s.y,
                   (1 - 2 * (xx + zz)) * s.y,
                   2 * (yz + wx) * s.y,
                   0,
                   2 * (xz + wy) * s.z,
                   2 * (yz - wx) * s.z,
                   (1 - 2 * (xx + yy)) * s.z,
                   0,
                   p.x,
                   p.y,
                   p.z,
                   1};
    std::copy_n(m, 16, r.m);
    return r;
}

Mat4 Mat4::Orthographic(float l, float r, float b, float t, float n, float f) {
    return E(glm::orthoLH_NO(l, r, b, t, n, f));
}
Mat4 Mat4::Perspective(float fieldOfView, float aspect, float n, float f) {
    // GLM takes the vertical field of view, in radians.
    return E(glm::perspectiveLH_NO(fieldOfView / kDegrees, aspect, n, f));
}
Mat4 Mat4::Inverse() const {
    glm::mat4 matrix = G(*this);
    // An axis scaled to 0, as the depth of a pressed button, has no way back: it is taken as unscaled.
    for (int axis = 0; axis < 3; axis++)
        if (matrix[axis] == glm::vec4(0)) matrix[axis][axis] = 1;
    // Other singular matrices, such as one with two axes on the same line, give the identity in
    // place of a division by zero.
    return glm::determinant(matrix) == 0 ? Mat4{} : E(glm::inverse(matrix));
}
Vec3 Mat4::Point(Vec3 p) const {
    // Leaves out the fourth row and the division by w, so it suits placements. For a perspective
    // matrix use the product with a Vec4.
    return {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
            m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14]};
}
Vec3 Mat4::Direction(Vec3 d) const {
    // Without the translation; scale still applies, so the length may change.
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
}
// The product applies b first and a second, which is why a parent's matrix stands on the left.
Mat4 operator*(const Mat4& a, const Mat4& b) {
    Mat4 r;
    for (int c = 0; c < 4; c++)
        for (int i = 0; i < 4; i++)
            r.m[c * 4 + i] = a.m[i] * b.m[c * 4] + a.m[4 + i] * b.m[c * 4 + 1] + a.m[8 + i] * b.m[c * 4 + 2] +
                             a.m[12 + i] * b.m[c * 4 + 3];
    return r;
}
Vec4 operator*(const Mat4& a, Vec4 v) {
    const float* m = a.m;
    return {m[0] * v.x + m[4] * v.y + m[8] * v.z + m[12] * v.w,
            m[1] * v.x + m[5] * v.y + m[9] * v.z + m[13] * v.w,
            m[2] * v.x + m[6] * v.y + m[10] * v.z + m[14] * v.w,
            m[3] * v.x + m[7] * v.y + m[11] * v.z + m[15] * v.w};
}

}  // namespace engine
