/*
 * Moves objects along paths from the WalkMesh, frame by frame. SetDestination decides whether the
 * present path still serves or NewPath must ask for another. OnFrame spends the frame's step
 * corner by corner, bends it round obstacles, then sets the object on the ground and turns it.
 * next_ is the corner being walked to; once it passes the last one the way is over, though path_
 * stays for Result and for noticing a later push.
 */
#include "engine/physics/Walker.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/WalkMesh.h"

namespace engine {

ENUM(PathResult, None, Partial, Full);

// Plain pointers to the obstacles that are shown; OnHidden has to take each out again.
static std::vector<Obstacle*>& Obstacles() {
    static auto* all = new std::vector<Obstacle*>;
    return *all;
}
void Obstacle::OnShown() { Obstacles().push_back(this); }
void Obstacle::OnHidden() { std::erase(Obstacles(), this); }

static Vec3 Flat(Vec3 v) { return {v.x, 0, v.z}; }

void Walker::OnShown() {
    if (waits_) NewPath();
}

void Walker::OnHidden() { Stop(); }

void Walker::Stop() {
    path_ = {};
    next_ = 0;
    pace_ = 0;
    velocity_ = {};
    waits_ = false;
}

Path Walker::FindPath(Vec3 to) const { return WalkMesh::Current().Find(Owner().Position(), to); }

void Walker::NewPath() {
    waits_ = false;
    path_ = FindPath(destination_);
    next_ = 0;
    at_ = Owner().Position();
    shoved_ = 0;
    pathTo_ = destination_;
    pathAt_ = Time::Now();
}

void Walker::SetDestination(Vec3 point) {
    destination_ = point;
    if (!IsOn()) {
        waits_ = true;
        return;
    }
    float moved = Distance(point, pathTo_);
    // After its arrival it may have been pushed away from the end of its way.
    bool pushed = !HasPath() && !path_.points.empty() &&
                  Length(Flat(path_.points.back() - Owner().Position())) > stopDistance + 0.1f;
    if (path_.result != PathResult::None && moved < 0.01f && !pushed) return;
    // A target that moves a little is followed with the last corner; a new way is looked for now and then.
    float left = Length(Flat(point - Owner().Position()));
    // `moved` is measured from the point the path was made for, not from the last call, so small
    // moves add up. With 20 units left, a target may drift 2 units before a new way is due; with
    // less than 5 left, half a unit.
    if (path_.result != PathResult::Full || !HasPath() || moved > std::max(0.5f, left * 0.1f) ||
        Time::Now() - pathAt_ > 0.25f)
        NewPath();
    else
        path_.points.back() = point;
}

float Walker::RemainingDistance() const {
    float sum = 0;
    Vec3 at = Owner().Position();
    for (size_t i = next_; i < path_.points.size(); i++) {
        sum += Length(Flat(path_.points[i] - at));
        at = path_.points[i];
    }
    return sum;
}

/// The way past the nearest obstacle that stands in it. `arrived` grows when one stands on the corner itself.
Vec3 Walker::AroundObstacles(Vec3 from, Vec3 direction, Vec3 corner, bool last, float& arrived) const {
    const Object* own = &Owner();
    float nearest = 1e9f;
    Vec3 around = direction;
    float ahead = Length(Flat(corner - from));
    for (Obstacle* o : Obstacles()) {
        if (&o->Owner() == own) continue;
        Vec3 middle = o->Owner().Position(), way = Flat(middle - from);
        Vec3 scale = o->Owner().Scale();
        float room = o->radius * scale.x + radius + 0.05f, distance = Length(way);
        if (distance > ahead + room || distance > room + 8 + speed * 0.25f ||
            std::fabs(middle.y - from.y) > o->height * scale.y)
            continue;
        // `along` is how far ahead the obstacle lies, `side` how far beside the line, with a sign
        // for which side. It is in the way only if `side` is within the room.
        float along = Dot(way, direction), side = direction.x * way.z - direction.z * way.x;
        if (along <= 0 || std::fabs(side) >= room || along >= nearest) continue;
        if (Length(Flat(destination_ - middle)) < room) continue;
        // Such a corner can't be reached, so coming this close to it has to count as arrival.
        if (Length(Flat(corner - middle)) < room && !last) arrived = std::max(arrived, room + 0.2f);
        nearest = along;
        // Along the tangent, on the side where the way already passes; inside the room, straight out and on.
        Vec3 to = distance > 1e-3f ? way / distance : direction;
        // With a room of 1.05 and the obstacle 2.1 away, the sine is 0.5: the way bends 30 degrees
        // off its middle. Inside the room the sine is capped at 1, which means straight sideways
        // before the push outwards.
        float sine = std::min(room / std::max(distance, 1e-3f), 1.0f), cosine = std::sqrt(1 - sine * sine);
        float turn = side > 0 ? -sine : sine;
        around = {to.x * cosine - to.z * turn, 0, to.x * turn + to.z * cosine};
        if (distance < room) around = Normalized(around - to * (1 - distance / room));
    }
    return around;
}

// Angles are about y and count from +z. At 720 degrees per second, a frame of 1/60 s turns by 12
// at most. The new rotation holds this angle alone, so any tilt is lost.
void Walker::Turn(Vec3 direction, float seconds) {
    Object& o = Owner();
    Vec3 ahead = Flat(o.Forward());
    float cosine = Dot(ahead, direction), sine = ahead.z * direction.x - ahead.x * direction.z;
    if (cosine > 0.99999f * Length(ahead) && cosine > 0) return;
    float wanted = std::atan2(sine, cosine), most = turnSpeed * seconds / 57.29578f;
    float now = std::atan2(ahead.x, ahead.z) + Clamp(wanted, -most, most);
    o.SetRotation({0, std::sin(now / 2), 0, std::cos(now / 2)});
}

void Walker::OnFrame() {
    float seconds = Time::Delta();
    if (seconds <= 0) return;
    if (HasPath()) {
        // Straight on from where others have shoved it, there may be a wall.
        constexpr float kMostShoved = 0.3f;
        // at_ is where the last step ended, so any difference now was made by others. Small shoves
        // add up until NewPath sets the sum to 0.
        shoved_ += Length(Flat(Owner().Position() - at_));
        if (shoved_ > kMostShoved) NewPath();
    }
    if (!HasPath()) {
        velocity_ = {};
        pace_ = 0;
        return;
    }
    Object& o = Owner();
    Vec3 start = o.Position(), at = start, facing;
    float left = RemainingDistance() - stopDistance;
    // The root is the highest speed that can still brake in time: with 0.1 units left and an
    // acceleration of 60, about 3.5. The extra 0.05 keeps the last bit from taking forever.
    pace_ = std::min(
        {pace_ + acceleration * seconds, speed, std::sqrt(2 * acceleration * std::max(left, 0.0f)) + 0.05f});
    float step = std::min(pace_ * seconds, std::max(left, 0.0f));
    bool ended = left <= step + 1e-3f;
    while (step > 1e-5f && HasPath()) {
        Vec3 corner = path_.points[next_], way = Flat(corner - at);
        bool last = next_ + 1 == path_.points.size();
        float distance = Length(way), arrived = 0;
        if (distance < 1e-4f) {
            next_++;
            continue;
        }
        Vec3 direction = way / distance, around = direction;
        if (!Obstacles().empty()) around = AroundObstacles(at, direction, corner, last, arrived);
        if (distance <= arrived) {
            next_++;
            continue;
        }
        float part = std::min(step, distance);
        Vec3 to = at + around * part;
        // A detour leaves the line that the path has checked, so the mesh must hold it back from
        // walls.
        if (around != direction) to = WalkMesh::Current().Slide(at, to);
        facing = around;
        at = to;
        step -= part;
        if (around == direction && part >= distance) next_++;
    }
    if (ended) next_ = path_.points.size();

    // On the ground, with the gap that a mover keeps to it.
    float height;
    if (PhysicsWorld::Get().GroundHeight(at, 1.5f, 3, height)) {
        Ref<Mover> mover = o.Get<Mover>();
        at.y = height + (mover ? mover->skin : 0);
    } else if (HasPath()) {
        float distance = Length(Flat(path_.points[next_] - at)), gone = Length(Flat(at - start));
        // With no ground found, the height follows the way: 1 unit gone, 3 left and a corner 2
        // higher make a rise of 0.5.
        if (distance + gone > 1e-3f) at.y += (path_.points[next_].y - at.y) * gone / (distance + gone);
    }
    if (at != start) o.SetPosition(at);
    at_ = at;
    velocity_ = (at - start) / seconds;
    if (facing != Vec3{}) Turn(facing, seconds);
}

void WalkMap::Build() { WalkMesh::Current().Build(); }
void WalkMap::Clear() { WalkMesh::Current().Clear(); }
bool WalkMap::NearestPoint(Vec3 from, float range, Vec3& point) {
    return WalkMesh::Current().Nearest(from, range, point);
}

}  // namespace engine

using namespace engine;
FIELDS(Walker) {
    FIELD(speed);
    FIELD(acceleration);
    FIELD(turnSpeed);
    FIELD(radius);
    FIELD(stopDistance);
    OPERATION(Stop);
}
FIELDS(Obstacle) {
    FIELD(radius);
    FIELD(height);
}
