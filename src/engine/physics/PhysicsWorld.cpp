/*
 * Keeps a body for each registered collider and answers three things from them: who is inside a
 * trigger volume, what a ray hits, and where a mover ends up. Solids and volumes sit in a
 * bounding-box tree, while movers stay in a plain list that is walked in full. Refresh copies an
 * object's placement and shape into its body, so queries are only as fresh as the last Sync,
 * SyncOnce or Refresh. The fixed step syncs, tests the volumes and then runs the hooks; Move goes
 * in short parts, using the same ray test to find the ground and ceiling.
 */
#include "engine/physics/PhysicsWorld.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <BulletCollision/NarrowPhaseCollision/btSubSimplexConvexCast.h>
#include <LinearMath/btAabbUtil2.h>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace engine {

static btVector3 B(Vec3 v) { return {v.x, v.y, v.z}; }
static Vec3 E(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
static bool IsGround(const Body& b) { return !b.trigger && !b.mover && (b.layer == 11 || b.layer == 12); }

// Starts as all zeros, so layers stop each other until a bit is set here.
static uint32_t passes[32];  // by layer: the layers that do not stop it
static const bool passesSet = [] {
    for (int other : {8, 9, 10}) SetLayersCollide(8, other, false);
    return true;
}();

void SetLayersCollide(int a, int b, bool collide) {
    if (a < 0 || a > 31 || b < 0 || b > 31) return;
    // Both directions are written, so DoLayersCollide gives the same answer whichever layer comes
    // first.
    auto set = [&](int x, int y) { passes[x] = collide ? passes[x] & ~(1u << y) : passes[x] | 1u << y; };
    set(a, b);
    set(b, a);
}
bool DoLayersCollide(int a, int b) { return !(passes[a & 31] >> (b & 31) & 1); }

PhysicsWorld& PhysicsWorld::Get() {
    // The world is never deleted. The hook calls Get() itself, so it must not run before this
    // initialiser has returned.
    static PhysicsWorld* world = [] {
        World::OnPhase(World::Phase::Fixed, 0, [] { Get().FixedStep(); });
        return new PhysicsWorld;
    }();
    return *world;
}

void PhysicsWorld::Add(Collider& c, Mover* mover) {
    if (c.body_) return;
    auto* body = new Body;
    body->collider = &c;
    body->mover = mover;
    // Orders only go up and are not reused. Contacts are matched by them, because the address of a
    // deleted body may come back for another one.
    body->order = ++orders_;
    body->layer = -1;  // differs, so that the first look takes everything over
    c.body_ = body;
    (mover ? movers_ : others_).push_back(body);
    // Makes the next SyncOnce do its work even if this frame was synced already; otherwise the new
    // body would have no shape yet.
    fresh_ = true;
}

// The leaf has to go before the body is deleted, since it points at the body. Contacts in other
// volumes hold a Ref and an order, not the body, so they may stay until the next fixed step sorts
// them out.
void PhysicsWorld::Remove(Collider& c) {
    Body* body = c.body_;
    if (!body) return;
    c.body_ = nullptr;
    if (body->leaf) tree_.remove(body->leaf);
    if (IsGround(*body)) groundVersion_++;
    std::erase(body->mover ? movers_ : others_, body);
    delete body;
}

void PhysicsWorld::SyncOnce() {
    if (fresh_ || syncedFrame_ != Time::Frame()) Sync();
}

void PhysicsWorld::Sync() {
    syncedFrame_ = Time::Frame();
    fresh_ = false;
    for (Body* b : others_) Refresh(*b);
    for (Body* b : movers_) Refresh(*b);
}

// Cheap when nothing changed: the values last read are compared first, and the shape is rebuilt
// only if its own measures differ. The version it raises tells TestContact that an earlier result
// no longer holds.
void PhysicsWorld::Refresh(Body& b) {
    const Collider& c = *b.collider;
    const Object& o = c.Owner();
    uint32_t placement = o.PlacementVersion();
    int layer = o.Layer();
    if (b.mover) {
        const Mover& m = *b.mover;
        Vec3 size{m.radius, m.height, 0};
        // Taken over before the early return, because a change of layer alone needs neither a new
        // shape nor a new version.
        b.layer = layer;
        if (placement == b.placement && size == b.size && c.center == b.center) return;
        b.placement = placement;
        b.size = size;
        b.center = c.center;
        Vec3 scale = o.Scale();
        float radius = std::max(0.01f, m.radius * std::max(std::fabs(scale.x), std::fabs(scale.z)));
        // A capsule cannot be lower than its two round ends. Bullet wants the length between their
        // centres: radius 0.5 and height 2 give 2 - 2 * 0.5 = 1.
        float height = std::max(2 * radius, m.height * std::fabs(scale.y));
        if (!b.shape || radius != b.radius || height != b.height)
            b.shape = std::make_unique<btCapsuleShape>(radius, height - 2 * radius);
        b.radius = radius;
        b.height = height;
        b.feet = c.center == Vec3{} ? o.Position() : o.WorldPoint(c.center);
        b.place.setIdentity();
        // Bullet places a capsule by its middle, so feet at y = 0 and a height of 2 put the origin
        // at y = 1.
        b.place.setOrigin(B(b.feet + Vec3{0, height / 2, 0}));
        Vec3 half{radius, height / 2, radius};
        b.bounds = btDbvtVolume::FromCE(b.place.getOrigin(), B(half));
        b.version++;
        return;
    }
    if (placement == b.placement && layer == b.layer && c.isTrigger == b.trigger && c.shape == b.kind &&
        c.size == b.size && c.center == b.center)
        return;
    // The body still holds its old layer and trigger flag here. Counting before and after the
    // update catches a solid that stops being ground as well as one that becomes it.
    if (IsGround(b)) groundVersion_++;
    Vec3 scale = o.Scale();
    scale = {std::fabs(scale.x), std::fabs(scale.y), std::fabs(scale.z)};
    if (!b.shape || c.shape != b.kind || c.size != b.size || scale != b.scale) {
        constexpr float least = 0.002f;
        switch (c.shape) {
            case ColliderShape::Box: {
                Vec3 h = Scaled(c.size, scale) * 0.5f;
                // Half edges: an edge of 1 at scale 2 gives 1. The lower limit keeps a flat box
                // from having no thickness at all.
                b.halfBox = {std::max(least, std::fabs(h.x)), std::max(least, std::fabs(h.y)),
                             std::max(least, std::fabs(h.z))};
                b.shape = std::make_unique<btBoxShape>(B(b.halfBox));
                break;
            }
            case ColliderShape::Sphere:
                // A sphere stays round under uneven scale, so the largest axis decides.
                b.shape = std::make_unique<btSphereShape>(
                    std::max(least, c.size.x * std::max({scale.x, scale.y, scale.z})));
                break;
            case ColliderShape::Capsule: {
                // Width follows the larger of x and z, height follows y. If the height is less
                // than twice the radius, the straight part becomes 0 and a sphere remains.
                float radius = std::max(least, c.size.x * std::max(scale.x, scale.z));
                b.shape =
                    std::make_unique<btCapsuleShape>(radius, std::max(0.0f, c.size.y * scale.y - 2 * radius));
                break;
            }
        }
    }
    b.placement = placement;
    b.layer = layer;
    b.trigger = c.isTrigger;
    b.kind = c.shape;
    b.size = c.size;
    b.scale = scale;
    b.center = c.center;
    Quat q = o.Rotation();
    b.place = btTransform(btQuaternion(q.x, q.y, q.z, q.w), B(o.WorldPoint(c.center)));
    btVector3 low, high;
    b.shape->getAabb(b.place, low, high);
    b.bounds = btDbvtVolume::FromMM(low, high);
    if (b.leaf)
        tree_.update(b.leaf, b.bounds);
    else
        b.leaf = tree_.insert(b.bounds, &b);
    b.version++;
    if (IsGround(b)) groundVersion_++;
}

// ---- triggers -----------------------------------------------------------------------------------

template <class F>
struct EachLeaf : btDbvt::ICollide {
    // Lets a lambda take the tree's leaves. The cast relies on Refresh, which stores the Body
    // pointer as the leaf's data.
    F call;
    explicit EachLeaf(F f) : call(std::move(f)) {}
    void Process(const btDbvtNode* leaf) override { call(*static_cast<Body*>(leaf->data)); }
};

bool PhysicsWorld::Overlap(const Body& a, const Body& b) {
    btGjkEpaSolver2::sResults r;
    // The direction between the origins is the solver's first guess. When they coincide there is
    // no direction to give, and the shapes surely overlap.
    btVector3 guess = b.place.getOrigin() - a.place.getOrigin();
    if (guess.fuzzyZero()) return true;
    // Distance of the cores; the margins are the rounded rest of the shapes.
    if (!btGjkEpaSolver2::Distance(a.shape.get(), a.place, b.shape.get(), b.place, guess, r)) return true;
    // Two spheres of radius 0.5 have points as cores; with centres 0.9 apart, 0.9 <= 0.5 + 0.5
    // counts as overlapping.
    return r.distance <= a.shape->getMargin() + b.shape->getMargin();
}

// Finds or creates the contact and marks it as seen. The exact test is repeated only when either
// body's version has changed, so things at rest inside a volume cost no more than the lookup.
void PhysicsWorld::TestContact(Body& trigger, Body& other) {
    if (&trigger.collider->Owner() == &other.collider->Owner()) return;
    auto& list = trigger.contacts;
    auto found =
        std::find_if(list.begin(), list.end(), [&](const Contact& c) { return c.order == other.order; });
    if (found == list.end()) {
        list.push_back({other.collider, other.order});
        found = list.end() - 1;
    } else if (found->ownVersion == trigger.version && found->otherVersion == other.version) {
        found->seen = true;
        return;
    }
    found->seen = true;
    found->ownVersion = trigger.version;
    found->otherVersion = other.version;
    found->inside = Overlap(trigger, other);
}

void PhysicsWorld::Report(Collider& to, Collider& other, bool enter) {
    Ref<Collider> alive = &other;
    // Hooks may add or destroy components, so the list is copied into Refs before the first one
    // runs, and each is checked again just before its call.
    std::vector<Ref<Component>> listeners;
    for (Component* c : to.Owner().Components()) listeners.emplace_back(c);
    for (auto& l : listeners) {
        Component* c = l.Get();
        if (!c || !c->IsOn()) continue;
        if (!alive) return;
        // An exception is logged and stops here, so the remaining listeners still get their
        // report.
        try {
            if (enter)
                c->OnTriggerEnter(other);
            else
                c->OnTriggerLeave(other);
        } catch (...) {
            LogCurrentError(c->GetType().Name() + (enter ? ".OnTriggerEnter" : ".OnTriggerLeave"));
        }
    }
}

static bool triggersHeld = false;
// While held, FixedStep leaves the contacts as they are. The first step afterwards compares the
// state at that time with what was last reported, so something that entered and left in between
// yields no report.
void HoldTriggers(bool held) { triggersHeld = held; }

void PhysicsWorld::FixedStep() {
    Sync();
    if (triggersHeld) return;
    struct Event {
        Ref<Collider> volume, other;
        uint64_t order;
        bool enter;
    };
    static std::vector<Event> events;
    events.clear();
    for (Body* t : others_) {
        if (!t->trigger) {
            // A volume that was turned into a solid forgets its contacts without reporting them as
            // leaving.
            t->contacts.clear();
            continue;
        }
        // Marks are cleared, then set again by TestContact. Whatever stays unmarked no longer
        // touches even the volume's bounds and counts as outside.
        for (Contact& c : t->contacts) c.seen = false;
        // Movers are not in the tree, so their bounds are compared one by one.
        for (Body* m : movers_)
            if (Intersect(t->bounds, m->bounds)) TestContact(*t, *m);
        EachLeaf solids([&](Body& b) {
            if (!b.trigger) TestContact(*t, b);
        });
        tree_.collideTV(tree_.m_root, t->bounds, solids);
        for (Contact& c : t->contacts) {
            if (!c.seen) c.inside = false;
            // An event arises only where the present state differs from the reported one; someone
            // who stays inside causes none.
            if (c.inside != c.reported) events.push_back({t->collider, c.other, c.order, c.inside});
        }
        // A contact that still awaits its leave report is kept. It goes in a later step, once
        // reported is false.
        std::erase_if(t->contacts, [](const Contact& c) { return !c.seen && !c.reported; });
    }
    // All is known before any hook runs: hooks switch, move and destroy at will. Leaving comes first.
    std::stable_partition(events.begin(), events.end(), [](const Event& e) { return !e.enter; });
    // The list is moved out so that a hook leading back into this function could not clear it
    // during the loop. It is handed back at the end to reuse its memory.
    auto now = std::move(events);
    for (Event& e : now) {
        Collider* volume = e.volume.Get();
        if (!volume || !volume->IsOn() || !volume->body_) continue;
        auto& list = volume->body_->contacts;
        // Looked up again, as an earlier hook may have switched the volume off and on. It then has
        // a new body without this contact, and the event lapses.
        auto found =
            std::find_if(list.begin(), list.end(), [&](const Contact& c) { return c.order == e.order; });
        if (found == list.end()) continue;
        Collider* other = e.other.Get();
        // The contact stays unreported here, so no leave report follows for an entry that nobody
        // heard of.
        if (e.enter && (!other || !other->IsOn())) continue;
        // Set before the hooks run, so that the contact is up to date whatever they do. If the
        // other collider is gone, this is all that happens.
        found->reported = e.enter;
        if (!other) continue;
        Report(*volume, *other, e.enter);
        // The first report may have destroyed either side, so both are checked again.
        if (e.volume && e.other) Report(*other, *volume, e.enter);
    }
    now.clear();
    events = std::move(now);
}

// ---- rays ---------------------------------------------------------------------------------------

/// The ray meets the body between `least` and `most` units from its origin; `direction` has unit length.
static bool RayMeets(const Body& b, const btVector3& origin, const btVector3& direction, float most,
                     float& distance, btVector3& normal) {
    // Only the stretch near the body is looked at: exact also on rays without end.
    btVector3 middle = (b.bounds.Mins() + b.bounds.Maxs()) * 0.5f;
    // Half the diagonal of the bounds plus a little, so the stretch covers the body from any
    // direction. A cube with edge 1 that is 100 units away has a reach of about 0.88, and only
    // about 99.12 to 100.88 is tested.
    float reach = (b.bounds.Maxs() - middle).length() * 1.01f + 0.01f;
    float along = (middle - origin).dot(direction);
    float start = std::max(0.0f, along - reach), end = std::min(most, along + reach);
    // The body lies wholly behind the origin or beyond the allowed distance.
    if (end <= start) return false;
    btVector3 from = origin + direction * start, to = origin + direction * end;
    float part = 1;
    if (!b.mover && b.kind == ColliderShape::Box) {
        // In the box's own space the test is against an upright box around zero, whatever its
        // rotation.
        btVector3 half = B(b.halfBox), localFrom = b.place.invXform(from), localTo = b.place.invXform(to);
        if (btOutcode(localFrom, half) == 0) return false;  // starts inside
        if (!btRayAabb(localFrom, localTo, -half, half, part, normal)) return false;
        normal = b.place.getBasis() * -normal;  // Bullet's points inwards here
    } else {
        // Round shapes are met by sweeping a sphere of radius 0. The body is given the same
        // transform for start and end, so it stands still.
        static btSphereShape point(0);
        btVoronoiSimplexSolver simplex;
        btSubsimplexConvexCast cast(&point, b.shape.get(), &simplex);
        btConvexCast::CastResult result;
        result.m_fraction = 1;
        btTransform a(btQuaternion::getIdentity(), from), z(btQuaternion::getIdentity(), to);
        if (!cast.calcTimeOfImpact(a, z, b.place, b.place, result) || result.m_normal.length2() < 1e-8f)
            return false;
        part = result.m_fraction;
        normal = result.m_normal.normalized();
    }
    // The fraction refers to the shortened stretch: start 8, end 12 and part 0.25 give a distance
    // of 9.
    distance = start + part * (end - start);
    return distance <= most;
}

bool PhysicsWorld::Ray(Vec3 origin, Vec3 direction, float length, int layers, bool triggersToo,
                       bool moversToo, RayHit* hit) {
    direction = Normalized(direction);
    // Written as a negation so that a length that is not a number is refused too.
    if (direction == Vec3{} || !(length > 0)) return false;
    length = std::min(length, 1e6f);
    btVector3 o = B(origin), d = B(direction), normal, bestNormal;
    float best = length, distance;
    Body* found = nullptr;
    // Each hit shortens the range for the next body, so the nearest one remains. A hit at exactly
    // the same distance still gets through and is settled by order.
    auto test = [&](Body& b) {
        if (!(layers >> b.layer & 1) || (b.trigger && !triggersToo)) return;
        if (!RayMeets(b, o, d, best, distance, normal)) return;
        // Of two at the same distance the older one is hit.
        if (found && distance == best && b.order > found->order) return;
        best = distance;
        bestNormal = normal;
        found = &b;
    };
    EachLeaf leaves(test);
    btDbvt::rayTest(tree_.m_root, o, o + d * length, leaves);
    if (moversToo)
        for (Body* m : movers_) test(*m);
    if (!found) return false;
    if (hit) {
        hit->collider = found->collider;
        hit->object = &found->collider->Owner();
        hit->distance = best;
        hit->point = origin + direction * best;
        hit->normal = E(bestNormal);
    }
    return true;
}

bool CastRay(Vec3 origin, Vec3 direction, float length, int layers, RayHit* hit) {
    PhysicsWorld& world = PhysicsWorld::Get();
    // A full sync before each ray, so that colliders moved earlier in this frame are hit where
    // they are now.
    world.Sync();
    return world.Ray(origin, direction, length, layers, true, true, hit);
}

// ---- movers -------------------------------------------------------------------------------------

/// The first solid that counts under a point, `down` units below it at most.
template <class F>
bool PhysicsWorld::Below(Vec3 from, float down, float& height, Vec3& normal, F&& counts) {
    btVector3 o = B(from), d(0, -1, 0), n, bestNormal;
    float best = down, distance;
    bool found = false;
    EachLeaf test([&](Body& b) {
        if (b.trigger || !counts(b) || !RayMeets(b, o, d, best, distance, n)) return;
        best = distance;
        bestNormal = n;
        found = true;
    });
    // The box has no width: it picks the leaves whose bounds the vertical line passes through.
    tree_.collideTV(tree_.m_root, btDbvtVolume::FromMM(o - btVector3(0, down, 0), o), test);
    if (!found) return false;
    // From y = 5 with a hit after 3 units the height is 2. When nothing is found, height and
    // normal keep their old values.
    height = from.y - best;
    normal = E(bestNormal);
    return true;
}

bool PhysicsWorld::Ground(const Body& body, Vec3 from, float down, float& height, Vec3& normal) {
    return Below(from, down, height, normal,
                 [&](const Body& b) { return DoLayersCollide(body.layer, b.layer); });
}

bool PhysicsWorld::GroundHeight(Vec3 at, float up, float down, float& height) {
    // Syncs once a frame only, so a solid moved after that is still found at its earlier place.
    SyncOnce();
    Vec3 normal;
    return Below(at + Vec3{0, up, 0}, up + down, height, normal, [](const Body& b) { return IsGround(b); });
}

/// Movers stop each other, but two that already overlap may always part.
void PhysicsWorld::KeepApart(Body& body, Vec3 from, Vec3& to) {
    bool blocked = false;
    // Pushing away from one mover may push into another, hence several rounds. If the last one
    // still had to correct, the sideways move is dropped below.
    for (int round = 0; round < 3; round++) {
        blocked = false;
        for (Body* m : movers_) {
            if (m == &body || !DoLayersCollide(body.layer, m->layer)) continue;
            // Radii of 0.5 and 0.5 with a skin of 0.08 ask for 1.08 between the axes.
            float room = body.radius + m->radius + body.mover->skin;
            Vec3 now{to.x - m->feet.x, 0, to.z - m->feet.z};
            float near = Dot(now, now);
            if (near >= room * room || to.y >= m->feet.y + m->height || m->feet.y >= to.y + body.height)
                continue;
            Vec3 before{from.x - m->feet.x, 0, from.z - m->feet.z};
            // Two that start 0.6 apart where 1.08 is asked are held to 0.6: they may not get
            // closer, but any step outwards is free.
            float was = Length(before), is = std::sqrt(near), least = std::min(was, room);
            if (is >= least - 1e-4f) continue;
            blocked = true;
            // Almost on the other's axis the direction is unreliable, so the side the mover came
            // from is used.
            Vec3 out = is > 1e-3f ? now / is : Normalized(before);
            to.x = m->feet.x + out.x * least;
            to.z = m->feet.z + out.z * least;
        }
        if (!blocked) return;
    }
    to.x = from.x;
    to.z = from.z;
}

/// Everything between step height and head that is nearer than the radius pushes sideways.
void PhysicsWorld::PushOutOfWalls(Body& body, Vec3& feet) {
    const Mover& m = *body.mover;
    float skin = std::max(0.0f, m.skin), gap = body.radius + skin;
    // With step height 0.3 and height 2, the straight part runs from 0.3 to 2. The round ends
    // stick out beyond that, which is why hits are filtered by height further down.
    float low = std::min(m.stepHeight, body.height * 0.9f), core = body.height - low;
    btCapsuleShape capsule(gap, core);
    for (int round = 0; round < 4; round++) {
        btTransform place(btQuaternion::getIdentity(), B(feet + Vec3{0, low + core / 2, 0}));
        Vec3 push;
        float most = 1e-4f;
        EachLeaf test([&](Body& b) {
            if (b.trigger || !DoLayersCollide(body.layer, b.layer)) return;
            static btGjkEpaPenetrationDepthSolver depth;
            btVoronoiSimplexSolver simplex;
            btGjkPairDetector detector(&capsule, b.shape.get(), &simplex, &depth);
            btDiscreteCollisionDetectorInterface::ClosestPointInput input;
            input.m_transformA = place;
            input.m_transformB = b.place;
            btPointCollector out;
            detector.getClosestPoints(input, out, nullptr);
            // Only a negative distance is an overlap, and the capsule already includes the skin.
            if (!out.m_hasResult || out.m_distance >= 0) return;
            float y = out.m_pointInWorld.y() - feet.y;  // on the other body
            if (y < low - 1e-3f || y > body.height + 1e-3f) return;
            Vec3 side{out.m_normalOnBInWorld.x(), 0, out.m_normalOnBInWorld.z()};
            float flat = Length(side);
            if (flat < 0.1f) return;
            // A sideways push gains only its flat share against a tilted face: a depth of 0.1 with
            // flat 0.5 needs 0.2. The limit keeps one push from throwing the mover far.
            float need = std::min(-out.m_distance / flat, 2 * gap);
            if (need <= most) return;
            most = need;
            push = side / flat * need;
        });
        btDbvtVolume around =
            btDbvtVolume::FromMM(btVector3(feet.x - gap, feet.y + low, feet.z - gap),
                                 btVector3(feet.x + gap, feet.y + body.height, feet.z + gap));
        tree_.collideTV(tree_.m_root, around, test);
        if (push == Vec3{}) return;
        // Only the deepest overlap is cleared in a round, since that often settles the others;
        // corners take further rounds.
        feet += push;
    }
}

void PhysicsWorld::Move(Mover& mover, Vec3 by) {
    Body& body = *mover.body_;
    SyncOnce();
    // Movers change place several times a frame, so they are read anew for each move, whereas the
    // solids are synced once.
    for (Body* m : movers_) Refresh(*m);
    const Vec3 start = body.feet;
    Vec3 feet = start;
    float skin = std::max(0.0f, mover.skin), step = std::max(0.0f, mover.stepHeight);
    // The limit in two forms: at 45 degrees, ground is walkable from normal.y 0.707 up, and one
    // unit sideways may climb one unit. The climb is capped because the tangent grows without
    // bound towards 90.
    float steepest = std::cos(mover.slopeLimit / 57.29578f),
          climb = std::min(std::tan(mover.slopeLimit / 57.29578f), 10.0f);

    float sideways = std::sqrt(by.x * by.x + by.z * by.z);
    // No part goes further sideways than the radius, up to 400 parts, lest a thin wall be jumped
    // over: 1.2 units at radius 0.5 make three parts of 0.4.
    int parts = std::clamp(static_cast<int>(std::ceil(sideways / body.radius)), 1, 400);
    Vec3 part = by / static_cast<float>(parts);
    if (by.y > 0) {
        // Up to the ceiling at most.
        RayHit hit;
        Vec3 middle = feet + Vec3{0, body.height / 2, 0};
        int stopping = 0;
        for (int i = 0; i < 32; i++)
            if (DoLayersCollide(body.layer, i)) stopping |= LayerBit(i);
        if (Ray(middle, {0, 1, 0}, body.height / 2 + skin + by.y, stopping, false, false, &hit))
            part.y = std::max(0.0f, hit.distance - body.height / 2 - skin) / static_cast<float>(parts);
    }
    bool grounded = false;
    for (int i = 0; i < parts; i++) {
        Vec3 from = feet, to = feet + part;
        to.y = feet.y;
        // The most a part can climb: step 0.3 plus 0.4 sideways at 45 degrees gives 0.7.
        float reach = step + sideways / static_cast<float>(parts) * climb;
        float height = 0;
        Vec3 normal;
        if (sideways > 0) {
            KeepApart(body, from, to);
            // A slope lifts the feet before walls are looked for; one that is too steep is a wall itself.
            if (Ground(body, to + Vec3{0, reach, 0}, reach, height, normal) && height + skin > to.y) {
                float rise = height + skin - to.y;
                // Level ground may be only a step higher, while a slope may use the whole reach. A
                // level ledge of 0.5 is thus not climbed with a step height of 0.3, and is left to
                // PushOutOfWalls.
                if (normal.y >= steepest && rise <= (normal.y > 0.999f ? step + skin : reach + skin))
                    to.y += rise;
                else if (normal.y < steepest && normal.y > 0.01f) {
                    Vec3 out = Normalized({normal.x, 0, normal.z}), moved = to - from;
                    float into = Dot(moved, out);
                    // Takes away only the share that goes into the slope: a move of (1, 0, 1)
                    // against out (-1, 0, 0) becomes (0, 0, 1), so the mover slides along.
                    if (into < 0) to = to - out * into;
                }
            }
            PushOutOfWalls(body, to);
        }
        float goal = to.y + part.y, down = std::max(0.0f, -part.y) + skin + 0.05f;
        grounded = false;
        // Starts above the feet, because a ray that begins inside a solid does not hit it.
        if (Ground(body, to + Vec3{0, step + 1e-3f, 0}, step + down, height, normal)) {
            // Ground too steep to walk on can stop a fall but not lift the feet. Nothing pulls
            // them down either; sinking comes from the caller's downward move.
            if (height + skin > goal && (normal.y >= steepest || height + skin <= to.y + 1e-3f))
                goal = height + skin;
            grounded = part.y <= 0 && goal - height <= skin + 0.05f;
        }
        to.y = goal;
        feet = to;
    }
    // The way really covered, not the one asked for, so walking against a wall gives no velocity.
    Vec3 moved = feet - start;
    mover.grounded_ = grounded;
    mover.movedAt_ = Time::Frame();
    mover.velocity_ = Time::Delta() > 0 ? moved / Time::Delta() : Vec3{};
    if (moved == Vec3{}) return;
    Object& o = mover.Owner();
    // Moved by the difference, as the feet may lie off the object's position by the collider's
    // centre. The refresh lets later queries see the new place at once.
    o.SetPosition(o.Position() + moved);
    Refresh(body);
}

}  // namespace engine
