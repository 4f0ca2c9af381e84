/*
 * Draws a figure into a picture on the processor, without perspective. MakeSprite only sets up a
 * texture with a redraw function; the work happens when that is called with a size. It then makes
 * an Easel, whose Add walks the figure's objects and hands their triangles to Fill, which keeps
 * the nearest surface at each sample. Finish comes last: it colours the samples and averages them
 * into pixels.
 */
#include "engine/render/Portrait.h"

#include "engine/core/Object.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderers.h"
#include "engine/render/Texture.h"

namespace engine {

namespace {

constexpr int kNativeSize = 128;
// Four samples make a pixel, so a picture 128 wide is worked out at 256.
constexpr int kSamples = 2;  // along each side of a pixel
constexpr float kNothing = 1e9f;

struct Corner {
    Vec3 place;  ///< x and y in samples from the upper left, z the depth in units
    Vec3 normal;
};

/// What is nearest at each sample. The light is worked out afterwards, once a sample.
struct Sample {
    float depth = kNothing;
    Vec3 normal;
    const Material* material = nullptr;
};

// Good for one picture. It holds the portrait by reference, which must outlive it, and Finish
// expects all calls of Add to be over.
class Easel {
public:
    Easel(const Portrait& portrait, int width, int height)
        : portrait_(portrait),
          width_(width * kSamples),
          height_(height * kSamples),
          samples_(static_cast<size_t>(width_ * height_)) {}

    // `toView` leads from this object's own space to the view. The first object's own place is not
    // applied, only those of its children. An object named "Weapon" ends the walk there, with all
    // that is below it.
    void Add(const Object& object, const Mat4& toView) {
        if (object.Name() == "Weapon") return;
        for (const Ref<MeshRenderer>& shape : object.GetAll<MeshRenderer>())
            if (auto mesh = Mesh::Find(shape->shape); mesh && shape->sharedMaterial)
                Add(*mesh, toView, *shape->sharedMaterial);
        for (int i = 0; i < object.ChildCount(); i++) {
            const Object& child = *object.Child(i);
            if (child.IsOnSelf())
                Add(child,
                    toView * Mat4::Place(child.LocalPosition(), child.LocalRotation(), child.LocalScale()));
        }
    }

    Picture Finish() const {
        Picture picture{width_ / kSamples, height_ / kSamples, {}};
        picture.pixels.reserve(static_cast<size_t>(picture.width * picture.height * 4));
        for (int y = 0; y < height_; y += kSamples) {
            for (int x = 0; x < width_; x += kSamples) {
                Vec3 sum;
                float cover = 0;
                // Visits the offsets (0,0), (1,0), (0,1) and (1,1).
                for (int i = 0; i < kSamples * kSamples; i++) {
                    const Color c = ColourAt(x + i % kSamples, y + i / kSamples);
                    // Weighted by alpha and divided by the cover later, so that clear samples
                    // don't darken the edges. One solid white sample among four gives white with
                    // an alpha of 0.25, stored as 64.
                    sum += Vec3{c.r, c.g, c.b} * c.a;
                    cover += c.a;
                }
                if (cover > 0) sum = sum / cover;
                for (float part : {sum.x, sum.y, sum.z, cover / (kSamples * kSamples)})
                    picture.pixels.push_back(static_cast<uint8_t>(Clamp01(part) * 255 + 0.5f));
            }
        }
        return picture;
    }

private:
    void Add(const Mesh& mesh, const Mat4& toView, const Material& material) {
        const Mesh::Level& level = mesh.levels.front();
        const Vec3 x = toView.Direction({1, 0, 0}), y = toView.Direction({0, 1, 0}),
                   z = toView.Direction({0, 0, 1});
        // Cross products of the axes keep normals upright on their surfaces. With a scale of (2,
        // 1, 1), nx has length 1 while ny and nz have length 2, so normals lean away from the
        // stretched axis.
        const Vec3 nx = Cross(y, z), ny = Cross(z, x), nz = Cross(x, y);  // normals under an uneven scale
        // `unit` is samples per unit, measured on the shorter side: 256 samples with a span of 1.3
        // give about 197.
        const float w = static_cast<float>(width_), h = static_cast<float>(height_),
                    unit = std::min(w, h) / portrait_.span;
        corners_.clear();
        for (const Mesh::Vertex& vertex : level.vertices) {
            const Vec3 p = toView.Point(vertex.place), n = vertex.normal;
            // y is turned over because rows count downwards.
            corners_.push_back(
                {{w / 2 + p.x * unit, h / 2 - p.y * unit, p.z}, Normalized(nx * n.x + ny * n.y + nz * n.z)});
        }
        for (size_t i = 0; i + 2 < level.triangles.size(); i += 3)
            Fill(corners_[level.triangles[i]], corners_[level.triangles[i + 1]],
                 corners_[level.triangles[i + 2]], material);
    }

    void Fill(const Corner& a, const Corner& b, const Corner& c, const Material& material) {
        // The view looks along +z, so a normal with a positive z points away. Judged by the
        // normals, not the winding; the slack keeps triangles near the rim.
        if (std::min({a.normal.z, b.normal.z, c.normal.z}) > 0.2f) return;  // turned away
        const Vec3 ab = b.place - a.place, ac = c.place - a.place;
        // Twice the area, with a sign that depends on the winding. Near zero it is seen edge-on,
        // and the divisions below would fail.
        const float area = ab.x * ac.y - ab.y * ac.x;
        if (std::fabs(area) < 1e-6f) return;
        const auto [left, right] = std::minmax({a.place.x, b.place.x, c.place.x});
        const auto [top, bottom] = std::minmax({a.place.y, b.place.y, c.place.y});
        for (int y = std::max(0, static_cast<int>(top)); y <= std::min(height_ - 1, static_cast<int>(bottom));
             y++) {
            for (int x = std::max(0, static_cast<int>(left));
                 x <= std::min(width_ - 1, static_cast<int>(right)); x++) {
                const float dx = static_cast<float>(x) + 0.5f - a.place.x,
                            dy = static_cast<float>(y) + 0.5f - a.place.y;
                // The shares of b and c; a has the rest. The sign of the area cancels out, so
                // either winding works. With a (0,0), b (4,0), c (0,4) and the sample at
                // (0.5,0.5), both are 2 / 16 = 0.125.
                const float u = (dx * ac.y - dy * ac.x) / area, v = (dy * ab.x - dx * ab.y) / area;
                if (u < 0 || v < 0 || u + v > 1) continue;
                // Without perspective, depth is linear across the triangle and needs no
                // correction.
                const float depth = a.place.z + ab.z * u + ac.z * v;
                Sample& sample = samples_[static_cast<size_t>(y * width_ + x)];
                if (depth < sample.depth)
                    sample = {depth, a.normal * (1 - u - v) + b.normal * u + c.normal * v, &material};
            }
        }
    }

    // Places outside repeat the border's sample, so the picture's edge makes no outline.
    const Sample& At(int x, int y) const {
        return samples_[static_cast<size_t>(std::clamp(y, 0, height_ - 1) * width_ +
                                            std::clamp(x, 0, width_ - 1))];
    }

    /// Something much nearer lies next to it.
    bool IsOutline(int x, int y) const {
        // At 256 samples the reach is 2, which is one pixel. With a span of 1.3 the neighbour must
        // be nearer by 0.117 units. Empty samples lie at kNothing, so the ink falls on the
        // backdrop beside the figure, not on its own rim.
        const int reach = std::max(1, width_ / 110);
        const float limit = At(x, y).depth - portrait_.span * 0.09f;
        return At(x - reach, y).depth < limit || At(x + reach, y).depth < limit ||
               At(x, y - reach).depth < limit || At(x, y + reach).depth < limit;
    }

    /// The corners are round, like those of the frames that it stands in.
    bool IsCutOff(int x, int y) const {
        // At 256 samples the radius is 25. Both distances are positive only within a corner's
        // square, so the straight sides stay whole.
        const int radius = std::min(width_, height_) / 10;
        const int dx = radius - std::min(x, width_ - 1 - x), dy = radius - std::min(y, height_ - 1 - y);
        return dx > 0 && dy > 0 && dx * dx + dy * dy > radius * radius;
    }

    Color ColourAt(int x, int y) const {
        constexpr Color kInk{0.06f, 0.05f, 0.11f, 1};
        constexpr Vec3 kToSun{-0.42f, 0.58f, -0.7f}, kToGleam{-0.23f, 0.31f, -0.92f};
        if (IsCutOff(x, y)) return Color::Clear;
        if (IsOutline(x, y)) return kInk;
        const Sample& sample = At(x, y);
        if (!sample.material) {
            // Measured from a little above the middle, where the backdrop is brightest; it gets
            // darker outwards.
            const Vec2 fromHead{static_cast<float>(x) / static_cast<float>(width_) - 0.5f,
                                static_cast<float>(y) / static_cast<float>(height_) - 0.42f};
            return Lerp(portrait_.back, kInk, 0.12f + Length(fromHead) * 0.95f).WithAlpha(portrait_.back.a);
        }
        const Color own = sample.material->color;
        if (sample.material->shader != "lit") return own.WithAlpha(1);
        const Vec3 normal = Normalized(sample.normal);
        const float sun = std::max(0.0f, Dot(normal, kToSun));
        // The gleam appears only where the normal is almost in line with kToGleam and adds about
        // 0.15 at most. The rim tints surfaces that face right with the backdrop's colour.
        const float gleam = std::max(0.0f, Dot(normal, kToGleam) - 0.96f) * 4,
                    rim = std::max(0.0f, normal.x - 0.6f) * 0.7f;
        // Shade keeps more blue than red (0.66 to 0.52), and full sun more red than blue. Sums
        // above 1 are clamped in Finish.
        return {own.r * (0.52f + 0.62f * sun) + gleam + rim * portrait_.back.r,
                own.g * (0.54f + 0.56f * sun) + gleam + rim * portrait_.back.g,
                own.b * (0.66f + 0.4f * sun) + gleam + rim * portrait_.back.b, 1};
    }

    const Portrait& portrait_;
    int width_, height_;
    std::vector<Sample> samples_;
    std::vector<Corner> corners_;
};

}  // namespace

SpritePtr Portrait::MakeSprite(const std::string& name) const {
    auto texture = std::make_shared<Texture>();
    texture->name = name;
    texture->width = texture->height = kNativeSize;
    // Captured as a copy, since the texture can be redrawn after this portrait is gone.
    texture->redraw = [portrait = *this](int width, int height) {
        // A figure that looks along z would face the viewer at 180 degrees; 160 turns it a little
        // aside.
        const Quat threeQuarters = Quat::AxisAngle({1, 0, 0}, -6) * Quat::AxisAngle({0, 1, 0}, 160);
        Easel easel(portrait, width, height);
        Assets::LookAt(portrait.of, [&](const Object& figure) {
            // The offset is turned as well, so that `at` lands on the origin, which is the
            // picture's middle.
            easel.Add(figure, Mat4::Place(threeQuarters * -portrait.at, threeQuarters, {1, 1, 1}));
        });
        return easel.Finish();
    };
    return std::make_shared<Sprite>(Sprite{name, texture, {0, 0, 1, 1}, {kNativeSize, kNativeSize}, {}});
}

}  // namespace engine
