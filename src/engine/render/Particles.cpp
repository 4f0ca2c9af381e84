/*
 * Simulates and draws small camera-facing quads that are born, move, fade and die. Begin empties
 * the list and calls Play, which resets the clocks and sends out the first burst. OnLateFrame
 * feeds a time step into Advance, which moves the living, removes the dead and then lets Emit add
 * new ones. Draw turns what is left into four corners per particle. Places and velocities are kept
 * in world or in object space depending on worldSpace, so Emit, Advance and Draw have to agree on
 * it.
 */
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/render/DrawList.h"
#include "engine/render/Renderers.h"

using namespace engine;

// Draw uses this order as an index into its table of forms, so a new form needs an entry at the
// same position there.
ENUM(ParticleForm, Soft, Disc, Ring, Star, Spark);
FIELDS(ParticleSystem, Renderer) {
    FIELD(rate);
    FIELD(burst);
    FIELD(duration);
    FIELD(loop);
    FIELD(lifetime);
    FIELD(speed);
    FIELD(size);
    FIELD(endSize);
    FIELD(rotation);
    FIELD(gravity);
    FIELD(spread);
    FIELD(radius);
    FIELD(variation);
    FIELD(spin);
    FIELD(drag);
    FIELD(color);
    FIELD(endColor);
    FIELD(form);
    FIELD(most);
    FIELD(realTime);
    FIELD(worldSpace);
    OPERATION(Play);
    OPERATION(Stop);
    OPERATION(Clear);
    OPERATION(Advance);
}

namespace engine {

namespace {

/// 0..1. Looks draw from a source of their own, so that the game's draws stay what its rules make them.
float Chance() {
    // Must not start at zero: these shifts and xors would then yield zero for ever.
    static uint32_t state = 0x9e3779b9u;
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    // The upper 24 bits fit a float exactly, so both 0 and 1 can come out.
    return static_cast<float>(state >> 8) / 16777215.0f;
}

}  // namespace

void ParticleSystem::Begin() {
    particles_.clear();
    Play();
}

// Particles that still live stay; only the clocks start over.
void ParticleSystem::Play() {
    playing_ = true;
    due_ = running_ = 0;
    for (int i = 0; i < burst; i++) Emit(0);
}

// `ago` is how many seconds before the end of the current step the particle was born. At the limit
// of `most` it is dropped, not put off.
void ParticleSystem::Emit(float ago) {
    if (static_cast<int>(particles_.size()) >= most) return;
    const auto vary = [&] { return 1 + variation * (Chance() * 2 - 1); };
    // The root spreads the directions evenly over the cone's opening; without it they would crowd
    // around its middle.
    const float turn = Chance() * 360, lean = spread * std::sqrt(Chance());
    const Vec3 way = Quat::Euler({0, turn, 0}) * (Quat::Euler({lean, 0, 0}) * Vec3{0, 1, 0});
    const Vec3 start =
        Quat::Euler({Chance() * 360, Chance() * 360, 0}) * Vec3{0, radius * std::sqrt(Chance()), 0};
    Particle p;
    p.life = std::max(0.01f, lifetime * vary());
    p.size = vary();
    p.age = 0;
    // Without spin they all keep the set rotation.
    p.rotation = rotation + (spin != 0 ? Chance() * 360 : 0);
    p.spin = spin * (Chance() < 0.5f ? -1.0f : 1.0f) * vary();
    p.velocity = way * (speed * vary());
    p.place = start;
    if (worldSpace) {
        // Fixed in the world at birth, so later moves of the owner leave the particle behind.
        // Otherwise Draw applies the owner's place anew each time.
        p.velocity = Owner().Rotation() * Scaled(p.velocity, Owner().Scale());
        p.place = Owner().WorldPoint(start);
    }
    p.place += p.velocity * ago;
    particles_.push_back(p);
}

void ParticleSystem::OnLateFrame() { Advance(realTime ? Time::RealDelta() : Time::Delta()); }

// The old ones move before new ones are born, as Emit has already moved those by their share of
// the step.
void ParticleSystem::Advance(float seconds) {
    if (seconds <= 0) return;
    const float fall = gravity * seconds * (worldSpace ? Owner().Scale().y : 1);
    // Held at 0, so that strong drag in a long step stops a particle and doesn't turn it back:
    // drag 3 over 0.5 s would give -0.5.
    const float slower = std::max(0.0f, 1 - drag * seconds);
    for (Particle& p : particles_) {
        p.age += seconds;
        p.velocity.y -= fall;
        p.velocity = p.velocity * slower;
        p.place += p.velocity * seconds;
        p.rotation += p.spin * seconds;
    }
    // Done before any births, to make room below `most`.
    std::erase_if(particles_, [](const Particle& p) { return p.age >= p.life; });
    if (!playing_) return;

    float left = seconds;
    // Cuts the step where a round ends. With duration 1, running_ 0.9 and a step of 0.3, the first
    // slice is 0.1 long and its births get `left` = 0.2; the second slice uses up the rest.
    while (playing_ && left > 0) {
        const float step = duration > 0 ? std::min(left, duration - running_) : left;
        running_ += step;
        left -= step;
        // The fraction is carried over: rate 10 at 0.016 s adds 0.16 a frame, so the seventh frame
        // reaches 1.12, emits one and keeps 0.12.
        due_ += step * rate;
        // More than `most` would only be thrown away.
        for (due_ = std::min(due_, static_cast<float>(most) + 1); due_ >= 1; due_ -= 1) Emit(left);
        if (duration > 0 && running_ >= duration) {
            running_ = 0;
            if (!loop)
                playing_ = false;
            else
                for (int i = 0; i < burst; i++) Emit(left);
        }
    }
}

void ParticleSystem::Draw(DrawList& list) {
    if (particles_.empty()) return;
    const Vec3 scale = Owner().Scale();
    const float grown = std::max(scale.x, std::max(scale.y, scale.z)),
                widest = std::max(size, endSize) * grown;
    const auto place = [&](const Particle& p) { return worldSpace ? p.place : Owner().WorldPoint(p.place); };
    Vec3 low = place(particles_[0]), high = low;
    for (const Particle& p : particles_) {
        const Vec3 at = place(p);
        low = {std::min(low.x, at.x), std::min(low.y, at.y), std::min(low.z, at.z)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y), std::max(high.z, at.z)};
    }
    const MaterialPtr material = ShownMaterial();
    const Texture* texture = material ? material->texture.get() : nullptr;
    // The loop below writes four corners for each particle, so the number asked for must match the
    // list.
    DrawList::Corner* c = list.Quads(Alive(), (low + high) / 2, Length(high - low) / 2 + widest * 2,
                                     material.get(), texture, sortingOrder);
    if (!c) return;

    constexpr DrawList::Form forms[] = {DrawList::Soft, DrawList::Disc, DrawList::Ring, DrawList::Star,
                                        DrawList::Soft};
    const uint32_t look =
        DrawList::FormOf(texture ? DrawList::Plain : forms[static_cast<int>(form)], material.get());
    const Color tint = material ? material->color : Color{};
    const Vec2 scaleUv = material ? material->textureScale : Vec2{1, 1},
               offset = material ? material->textureOffset : Vec2{};
    for (const Particle& p : particles_) {
        // `size` is the full width: from 1 to 0 at half of its life, with no variation or scale,
        // this gives 0.25.
        const float t = Clamp01(p.age / p.life), half = (size + (endSize - size) * t) * p.size * grown / 2;
        const uint32_t packed = DrawList::Pack(tint * Lerp(color, endColor, t));
        const Vec3 at = place(p);
        Vec3 right = list.right * half, up = list.up * half;
        if (form == ParticleForm::Spark) {
            const Vec3 velocity = worldSpace ? p.velocity : Owner().Rotation() * p.velocity;
            const Vec3 across = Normalized(Cross(velocity, at - list.eye));
            // Zero when the particle rests or flies straight along the look; it then stays a plain
            // square that faces the camera.
            if (!(across == Vec3{})) {
                right = across * half;
                // Speed stretches it: 10 units a second add 0.3 to both ends at scale 1.
                up = Normalized(velocity) * (half + Length(velocity) * 0.03f * grown);
            }
        } else if (p.rotation != 0) {
            const float turn = p.rotation * 0.0174532925f, cos = std::cos(turn), sin = std::sin(turn);
            const Vec3 r = right * cos + up * sin;
            up = up * cos - right * sin;
            right = r;
        }
        const auto uv = [&](float x, float y) {
            return Vec2{x * scaleUv.x + offset.x, y * scaleUv.y + offset.y};
        };
        *c++ = {at - right - up, uv(0, 0), packed, look};
        *c++ = {at - right + up, uv(0, 1), packed, look};
        *c++ = {at + right + up, uv(1, 1), packed, look};
        *c++ = {at + right - up, uv(1, 0), packed, look};
    }
}

}  // namespace engine
