// The figures and portraits of all heroes and skins.
#include "data/DataManager.h"
#include "engine/anim/Animator.h"
#include "engine/content/Assets.h"
#include "engine/render/Camera.h"
#include "engine/render/Figure.h"
#include "engine/render/Graphics.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderers.h"
#include "engine/render/SceneRenderer.h"
#include "engine/render/Texture.h"
#include "heroes/rows/HeroData.h"
#include "support/GameTest.h"

// Measures the figure of each form in the hero table, and draws sheets of them for the eye in the
// disabled tests. A test copies a form's template, switches it on, poses it and reads the corners
// of its meshes in world space, then destroys it before the next form. For clearances, SolidsOf
// turns what hangs on a joint into convex solids in that joint's space, and DepthOf carries other
// shapes into the same space and reports how far they go in. The solids are therefore built once
// for a form and serve all its poses.
class HeroLooks : public GameTest {
protected:
    static Rows<HeroData> Forms() {
        // Called for its effect alone: the manager has to exist and its loading be finished before
        // Roles is read.
        DataManager::Instance();
        DataManager::FinishLoading();
        Rows<HeroData> forms;
        for (auto& [id, form] : DataManager::Roles) forms.push_back(form);
        return forms;
    }

    /// What a shape fills, as the planes around it, in the space of the joint that it hangs on. Of one with
    /// hollows only its kernel counts.
    struct Solid {
        // The mean of the corners. The planes are turned to face away from it, so it has to lie
        // behind each of them.
        Vec3 middle;
        // The distance from the middle to the farthest corner. Beyond it a point is outside
        // without a look at the planes.
        float radius = 0;
        std::vector<std::pair<Vec3, Vec3>> sides;  ///< a place on each, and the way out

        // The depth is the distance to the nearest plane, and 0 outside. In a cube of side 2 a
        // point 0.3 behind one face gives 0.3 and the middle gives 1; a point 0.2 in front of a
        // face gives -0.2 for that plane, which the last line turns into 0.
        float DepthOf(Vec3 point) const {
            if (Length(point - middle) > radius) return 0;
            float depth = radius;
            for (const auto& [on, out] : sides) depth = std::min(depth, Dot(on - point, out));
            return std::max(depth, 0.0f);
        }
    };

    // Takes only the direct children of the joint that have a mesh; what hangs on a further joint
    // is left out.
    static std::vector<Solid> SolidsOf(const Object& joint) {
        std::vector<Solid> solids;
        for (int i = 0; i < joint.ChildCount(); i++) {
            const Object& part = *joint.Child(i);
            const Ref<MeshRenderer> shape = part.Get<MeshRenderer>();
            if (!shape) continue;
            const Mesh::Level& mesh = Mesh::Find(shape->shape)->levels.back();
            std::vector<Vec3> corners;
            Solid solid;
            for (const Mesh::Vertex& vertex : mesh.vertices) {
                // From the part to the world and back into the joint, which cancels the pose the
                // figure has at this moment.
                corners.push_back(joint.LocalPoint(part.WorldPoint(vertex.place)));
                solid.middle += corners.back() / static_cast<float>(mesh.vertices.size());
            }
            // A loop of its own, because the middle is complete only after the last corner.
            for (Vec3 corner : corners) solid.radius = std::max(solid.radius, Length(corner - solid.middle));
            for (size_t i3 = 0; i3 < mesh.triangles.size(); i3 += 3) {
                const Vec3 a = corners[mesh.triangles[i3]];
                const Vec3 out =
                    Cross(corners[mesh.triangles[i3 + 1]] - a, corners[mesh.triangles[i3 + 2]] - a);
                // The length of the cross product is twice the triangle's area, so one with no
                // area, which has no direction, is passed over. The sign against the middle
                // decides which way is out, so the winding of the triangle does not matter.
                if (Length(out) > 1e-6f)
                    solid.sides.emplace_back(a, Normalized(Dot(out, a - solid.middle) < 0 ? -out : out));
            }
            solids.push_back(std::move(solid));
        }
        return solids;
    }

    /// How deep the shapes go into the solids of `joint`.
    static float DepthOf(const List<Ref<MeshRenderer>>& shapes, const Object& joint,
                         const std::vector<Solid>& solids) {
        // Stays 0 if there are no solids or none is near, so such a form passes its check.
        float deepest = 0;
        // Taken anew at each call, since the joint moves with the pose while the solids stay in
        // its space.
        const Mat4 toJoint = joint.ToWorld().Inverse();
        for (const Ref<MeshRenderer>& shape : shapes) {
            const Mesh::Level& level = Mesh::Find(shape->shape)->levels.back();
            std::vector<Vec3> corners;
            for (const Mesh::Vertex& vertex : level.vertices)
                corners.push_back(toJoint.Point(shape->Owner().WorldPoint(vertex.place)));
            // The reach of the shape from its first corner: a ball of this radius around
            // corners[0] holds all of it.
            float length = 0;
            for (Vec3 corner : corners) length = std::max(length, Length(corner - corners[0]));
            std::vector<const Solid*> near;
            // Keeps the solids whose ball meets the shape's ball. With a reach of 0.5 and a radius
            // of 0.3, a solid 0.9 away is dropped before any edge is walked.
            for (const Solid& solid : solids)
                if (Length(corners[0] - solid.middle) < solid.radius + length) near.push_back(&solid);
            if (near.empty()) continue;
            for (size_t i = 0; i < level.triangles.size(); i++) {
                // Each index begins one edge of its triangle, and the third goes back to the
                // first: index 5 is followed by 3.
                const size_t next = i % 3 == 2 ? i - 2 : i + 1;
                const Vec3 from = corners[level.triangles[i]], to = corners[level.triangles[next]];
                // Points along an edge lie at most 0.06 apart: a length of 0.15 gives 3 steps of
                // 0.05. The added 1 keeps the division below from being by zero on an edge without
                // length. The far end is left out, as it begins the next edge.
                const int steps = static_cast<int>(Length(to - from) / 0.06f) + 1;
                for (int step = 0; step < steps; step++) {
                    const Vec3 point = Lerp(from, to, static_cast<float>(step) / static_cast<float>(steps));
                    for (const Solid* solid : near) deepest = std::max(deepest, solid->DepthOf(point));
                }
            }
        }
        return deepest;
    }
};

TEST_F(HeroLooks, EveryFormHasItsModelsAndAPortraitOfItsOwn) {
    std::vector<std::vector<uint8_t>> pictures;
    // The mean difference of two pictures per byte, from 0 to 255. Both need the same size, which
    // the common 24 by 24 gives. The division drops the fraction, so "more than 6" means a mean of
    // at least 7.
    const auto apart = [](const std::vector<uint8_t>& one, const std::vector<uint8_t>& other) {
        int sum = 0;
        for (size_t i = 0; i < one.size(); i++) sum += std::abs(one[i] - other[i]);
        return sum / static_cast<int>(one.size());
    };
    const Rows<HeroData> forms = Forms();
    for (const Shared<HeroData>& form : forms) {
        const std::string& model = form->RoleModel;
        for (const std::string& name :
             {"角色/M" + model, "对话角色/D" + model, "虚拟角色/Mk" + model, "POSE/M" + model + "_pose"})
            EXPECT_TRUE(Assets::Template(name)) << name;
        const SpritePtr portrait = Assets::GetSprite(form->RoleIcon);
        ASSERT_TRUE(portrait) << form->RoleIcon;
        // The name with "_1" and the one without it have to lead to the same sprite.
        EXPECT_EQ(portrait, Assets::GetSprite(Replace(form->RoleIcon, "_1", "")));
        pictures.push_back(portrait->texture->redraw(24, 24).pixels);
        // Compares the newest portrait with all before it, so each pair is met once. The index
        // fits `forms` too, because a missing portrait ends the test instead of being skipped.
        for (size_t i = 0; i + 1 < pictures.size(); i++)
            EXPECT_GT(apart(pictures[i], pictures.back()), 6)
                << forms[static_cast<int>(i)]->RoleModel << " and " << model;
    }
    // Without this an empty or cut table would pass, as the loop would have little to check.
    EXPECT_GE(forms.size(), 120u);
    EXPECT_TRUE(errors.empty()) << Errors();
}

TEST_F(HeroLooks, EveryBodyStandsOnTheGroundAndMovesWhatItsMovesName) {
    const auto camera = AssetKind<StateSet>::Load("battle-camera");
    for (const Shared<HeroData>& form : Forms()) {
        const Ref<Object> figure = Assets::Template("M" + form->RoleModel)->Copy();
        figure->SetOn(true);
        Frames(1);
        Ref<Object> hand;
        for (const JointRest& rest : figure->Get<Animator>()->rests) {
            ASSERT_TRUE(rest.joint) << form->RoleModel;
            if (rest.joint->Name() == "Weapon") hand = rest.joint;
        }
        // The height of the lowest corner in the present pose. Without the weapon, everything
        // below the joint "Weapon" is left out, since a blade may hang lower than the feet.
        const auto lowest = [&](bool withWeapon) {
            // Higher than any corner is expected to be, so that the first one replaces it.
            float found = 9;
            for (const Ref<MeshRenderer>& shape : figure->GetAllBelow<MeshRenderer>())
                if (withWeapon || !shape->Owner().IsBelow(hand.Get()))
                    for (const Mesh::Vertex& corner : Mesh::Find(shape->shape)->levels.front().vertices)
                        found = std::min(found, shape->Owner().WorldPoint(corner.place).y);
            return found;
        };
        EXPECT_NEAR(lowest(false), 0, 0.12f) << form->RoleModel;
        constexpr float kStand = 0.55f;  // on a screen no ground hides what swings lower
        // The measuring is done inside the call, while InPose holds the figure in the pose.
        for (const char* state : {"Win", "Kneel"})
            for (const float at : {0.0f, 0.25f, 0.5f, 0.75f})
                figure->Get<Animator>()->InPose(state, at, [&] {
                    EXPECT_GT(lowest(true), -kStand) << form->RoleModel << ": " << state << " at " << at;
                });
        figure->Get<Animator>()->Play("Kneel");
        Frames(2);  // skirts follow the knees
        EXPECT_GT(lowest(false), -0.22f) << form->RoleModel << " kneels through the stand";
        // The page of the win waits for the winner's joy as well as for this.
        EXPECT_LT(figure->Get<Animator>()->states->Find("Win")->length, camera->Find("Win")->length);
        // Removed at once, so that the figures do not pile up in the world from form to form.
        figure->DestroyNow();
    }
    EXPECT_TRUE(errors.empty()) << Errors();
}

TEST_F(HeroLooks, NoWeaponGoesThroughAFaceOrAHat) {
    // How deep it may go: at rest it touches neither, and a blow passes quickly.
    constexpr float kAtRest = 0, kOnTheWay = 0.06f, kInABlow = 0.09f;
    // The 15 states with the depth allowed in each. A limit of 0 means that no sampled point may
    // lie inside a solid.
    const std::pair<const char*, float> kStates[] = {
        {"Idle", kAtRest},     {"Walk", kOnTheWay},      {"Run", kOnTheWay},   {"Kneel", kOnTheWay},
        {"Win", kOnTheWay},    {"NormalHurt", kInABlow}, {"Dead", kInABlow},   {"Attack0", kInABlow},
        {"Attack1", kInABlow}, {"Attack2", kInABlow},    {"Skill0", kInABlow}, {"Skill1", kInABlow},
        {"Skill2", kInABlow},  {"Skill3", kInABlow},     {"Skill4", kInABlow}};
    for (const Shared<HeroData>& form : Forms()) {
        const Ref<Object> figure = Assets::Template("M" + form->RoleModel)->Copy();
        const Ref<Animator> animator = figure->Get<Animator>();
        // The moves come from the battle role of the same model, so that the blows tested are
        // those of the battle. They are set before the figure is switched on.
        animator->states = Assets::Template("Roles/" + form->RoleModel)->GetBelow<Animator>(true)->states;
        figure->SetOn(true);
        Ref<Object> hand, head;
        for (const JointRest& rest : animator->rests) {
            if (rest.joint->Name() == "Weapon") hand = rest.joint;
            if (rest.joint->Name() == "Head") head = rest.joint;
        }
        // Built once before the poses. When the head turns, DepthOf follows it through the joint's
        // own matrix.
        const std::vector<Solid> solids = SolidsOf(*head);
        const List<Ref<MeshRenderer>> weapon = hand->GetAllBelow<MeshRenderer>();
        // Each state is tried at ten moments, from 0 to 0.9 of its length, which makes 150 poses a
        // form.
        for (const auto& [state, limit] : kStates)
            for (float at = 0; at < 1; at += 0.1f)
                animator->InPose(state, at, [&] {
                    EXPECT_LE(DepthOf(weapon, *head, solids), limit)
                        << form->RoleModel << ": " << state << " at " << at;
                });
        figure->DestroyNow();
    }
}

TEST_F(HeroLooks, NobodyComesThroughTheirShield) {
    int shields = 0;
    for (const Shared<HeroData>& form : Forms()) {
        const Ref<Object> figure = Assets::Template("M" + form->RoleModel)->Copy();
        figure->SetOn(true);
        Ref<Object> arm;
        // The shield is looked for on the left forearm, among all else that hangs there.
        for (const JointRest& rest : figure->Get<Animator>()->rests)
            if (rest.joint->Name() == "ForeL") arm = rest.joint;
        std::vector<Solid> solids = SolidsOf(*arm);
        // Only solids with a radius of at least 0.42 count as a shield. A form left with none gets
        // a depth of 0 everywhere and passes.
        std::erase_if(solids, [](const Solid& solid) { return solid.radius < 0.42f; });  // hands and cuffs
        shields += !solids.empty();
        // Shapes are chosen by the joint they hang on directly, which keeps the arms, the head and
        // the weapon out.
        List<Ref<MeshRenderer>> trunk;
        for (const Ref<MeshRenderer>& shape : figure->GetAllBelow<MeshRenderer>())
            for (const char* joint : {"Body", "Hips", "LegL", "LegR", "ShinL", "ShinR"})
                if (shape->Owner().Parent()->Name() == joint) trunk.push_back(shape);
        for (const char* state : {"Idle", "Walk", "Win"})
            for (float at = 0; at < 1; at += 0.2f)
                figure->Get<Animator>()->InPose(state, at, [&] {
                    EXPECT_LE(DepthOf(trunk, *arm, solids), 0.01f)
                        << form->RoleModel << ": " << state << " at " << at;
                });
        figure->DestroyNow();
    }
    // Shows that shields were really found; if the joint were renamed or the size limit too high,
    // the checks above would test nothing.
    EXPECT_GE(shields, 2);
}

TEST_F(HeroLooks, EveryFormFitsItsPlace) {
    constexpr Vec2 kRoom{2.2f, 2.4f};
    Ref<Object> place = Object::Make("Place", Object::Make("Page").Get());
    // The place is scaled on purpose unlike 1, while the reach below is measured in the world: the
    // room has to hold there whatever the parent's scale.
    place->SetLocalScale({1.5f, 1.5f, 1.5f});
    place->Add<FigurePlace>()->room = kRoom;
    for (const Shared<HeroData>& form : Forms()) {
        const Ref<Object> figure = Assets::Template("M" + form->RoleModel)->Copy(place.Get());
        figure->Get<Animator>()->Play("Show");  // whatever it begins with, its room is that of its rest
        figure->SetOn(true);
        // The largest extent over all the poses tried, not that of one pose.
        Vec2 reach;
        const List<Ref<MeshRenderer>> shapes = figure->GetAllBelow<MeshRenderer>();
        for (float at = 0; at < 1; at += 0.25f)
            figure->Get<Animator>()->InPose("Idle", at, [&] {
                for (const Ref<MeshRenderer>& shape : shapes)
                    for (const Mesh::Vertex& corner : Mesh::Find(shape->shape)->levels.back().vertices) {
                        // The width is twice the distance from the middle line, so a lopsided
                        // figure is judged by its wider side: a corner at x = -1.1 already needs
                        // the full 2.2. The height counts from the ground at 0.
                        const Vec3 point = shape->Owner().WorldPoint(corner.place);
                        reach = {std::max(reach.x, 2 * std::abs(point.x)), std::max(reach.y, point.y)};
                    }
            });
        EXPECT_LE(reach.x, kRoom.x + 0.01f) << form->RoleModel;
        EXPECT_LE(reach.y, kRoom.y + 0.01f) << form->RoleModel;
        // One of the two directions has to be filled. A reach of 1.8 by 2.4 gives 0.82 and 1 and
        // passes; 1.8 by 2.2 gives 0.82 and 0.92 and fails.
        EXPECT_GT(std::max(reach.x / kRoom.x, reach.y / kRoom.y), 0.99f)
            << form->RoleModel << " could be larger";
        figure->DestroyNow();
    }
}

/// To be looked at: run it with --gtest_also_run_disabled_tests.
TEST_F(HeroLooks, DISABLED_Pictures) {
    constexpr int kSide = 112, kColumns = 15;
    const Rows<HeroData> forms = Forms();
    // The number of rows is rounded up: 121 portraits in 15 columns need 9.
    Picture sheet{kSide * kColumns, kSide * ((forms.Count() + kColumns - 1) / kColumns), {}};
    sheet.pixels.resize(static_cast<size_t>(sheet.width * sheet.height * 4));
    for (int i = 0; i < forms.Count(); i++) {
        const Picture one = Assets::GetSprite(forms[i]->RoleIcon)->texture->redraw(kSide, kSide);
        // Copied line by line, because in the sheet a portrait's lines are a whole sheet width
        // apart. Portrait 17 goes to column 2 of row 1, so it begins at pixel 224, 112.
        for (int y = 0; y < kSide; y++)
            std::copy_n(
                one.pixels.begin() + y * kSide * 4, kSide * 4,
                sheet.pixels.begin() + ((i / kColumns * kSide + y) * sheet.width + i % kColumns * kSide) * 4);
    }
    WritePicture(BuildFolder() + "/portraits.png", sheet);

    Ref<Object> eye = Object::Make("Eye"), sun = Object::Make("Sun");
    eye->SetPosition({0, 6, -30});
    eye->LookAt({0, 4.2f, 0});
    eye->Add<Camera>()->fieldOfView = 17.5f;
    sun->SetLocalAngles({40, 30, 0});
    sun->Add<Light>()->shadows = false;
    Object::Make("Air")->Add<Surroundings>();
    for (int first = 0; first < forms.Count(); first += 24) {
        Ref<Object> shelf = Object::Make("Shelf");
        for (int i = 0; i < std::min(24, forms.Count() - first); i++) {
            Ref<Object> figure = Assets::Template("M" + forms[first + i]->RoleModel)->Copy(shelf.Get());
            // Eight to a row, three rows from the top down. Figure 10 is in column 2 of row 1, at
            // x = -3 and y = 2.9.
            figure->SetPosition({static_cast<float>(i % 8) * 2 - 7, static_cast<float>(2 - i / 8) * 2.9f, 0});
            figure->SetLocalAngles({0, 200, 0});
            figure->SetOn(true);
        }
        Frames(20);
        Shot("figures" + std::to_string(first / 24));
        for (int i = 0; i < 24; i++) shelf->Child(i)->SetLocalAngles({0, 20, 0});
        Frames(60);
        Shot("backs" + std::to_string(first / 24));
        // Everything in flat black leaves only the outlines. It comes last because the materials
        // are not put back; the shelf goes right after.
        for (const Ref<MeshRenderer>& shape : shelf->GetAllBelow<MeshRenderer>())
            shape->SetMaterialName("unlit #000000");
        Frames(1);
        Shot("shadows" + std::to_string(first / 24));
        shelf->DestroyNow();
    }
}

/// Each form in a row of its own: from the front, the side and the back, then in its blows.
TEST_F(HeroLooks, DISABLED_AllRound) {
    constexpr int kRows = 5;
    // The state, the moment in it from 0 to 1, and the turn in degrees. The eight views fill one
    // row.
    const std::tuple<const char*, float, float> kViews[] = {
        {"Idle", 0, 192},       {"Idle", 0, 110},       {"Idle", 0, 12},       {"Attack0", 0.3f, 192},
        {"Attack0", 0.5f, 192}, {"Attack1", 0.5f, 235}, {"Skill0", 0.5f, 192}, {"Kneel", 0, 205}};
    Graphics::Open(Display::None, 1920, 1200, "test");
    Ref<Object> eye = Object::Make("Eye"), sun = Object::Make("Sun");
    eye->SetPosition({0, 8.2f, -60});
    eye->LookAt({0, 7.3f, 0});
    eye->Add<Camera>()->fieldOfView = 14.6f;
    sun->SetLocalAngles({40, 30, 0});
    sun->Add<Light>()->shadows = false;
    Object::Make("Air")->Add<Surroundings>()->fogEnd = 900;
    SceneRenderer::SetEdgeSamples(4);
    const Rows<HeroData> forms = Forms();
    for (int first = 0; first < forms.Count(); first += kRows) {
        Ref<Object> shelf = Object::Make("Shelf");
        for (int row = 0; row < std::min(kRows, forms.Count() - first); row++) {
            const std::string& model = forms[first + row]->RoleModel;
            // Eight figures 3 apart reach from -10.5 to 10.5, so the row is centred before the
            // eye.
            float x = -10.5f;
            for (const auto& [state, at, turn] : kViews) {
                const Ref<Object> figure = Assets::Template("M" + model)->Copy(shelf.Get());
                // The first form stands on top at 12, the fifth at 0.
                figure->SetPosition({x, static_cast<float>(kRows - 1 - row) * 3, 0});
                figure->SetLocalAngles({0, turn, 0});
                const Ref<Animator> animator = figure->Get<Animator>();
                animator->states = Assets::Template("Roles/" + model)->GetBelow<Animator>(true)->states;
                // A speed of 0 holds the figure at the moment given to Play while the frames
                // before the shot run.
                animator->SetSpeed(0);
                animator->Play(state, at);
                figure->SetOn(true);
                x += 3;
            }
        }
        Frames(3);
        Shot("round-" + std::to_string(forms[first]->RoleID));
        shelf->DestroyNow();
    }
}

/// One hero of each body in all that it can do.
TEST_F(HeroLooks, DISABLED_Moves) {
    Ref<Object> eye = Object::Make("Eye"), sun = Object::Make("Sun");
    eye->SetPosition({0, 9, -30});
    eye->LookAt({0, 4, 0});
    eye->Add<Camera>()->fieldOfView = 17.5f;
    sun->SetLocalAngles({40, 30, 0});
    sun->Add<Light>()->shadows = false;
    Object::Make("Air")->Add<Surroundings>();
    // One move for each place of the grid of 8 by 3: the loop below counts to 24 and reads one
    // entry each time, so table and loop have to change together.
    const std::pair<const char*, float> kMoves[] = {
        {"Idle", 0},         {"Walk", 0},     {"Run", 0},      {"Run", 0.25f},   {"Slash", 0.5f},
        {"Backslash", 0.5f}, {"Chop", 0.3f},  {"Chop", 0.6f},  {"Spin", 0.5f},   {"Leap", 0.6f},
        {"Flurry", 0.3f},    {"Draw", 0.42f}, {"Fire", 0.42f}, {"Point", 0.46f}, {"Throw", 0.48f},
        {"Roar", 0.45f},     {"Pray", 0.6f},  {"Float", 0.6f}, {"Dash", 0.5f},   {"NormalHurt", 0.25f},
        {"Kneel", 0},        {"Dead", 1},     {"Win", 0.2f},   {"Win", 0.55f}};
    for (const char* hero : {"tanklor", "quenmar", "krellax", "zauberon", "morvok", "losefa", "jorvald",
                             "emvalon", "isembar", "ilvestra"}) {
        Ref<Object> shelf = Object::Make("Shelf");
        for (int i = 0; i < 24; i++) {
            Ref<Object> figure = Assets::Template(std::string("M") + hero)->Copy(shelf.Get());
            const Vec3 place{static_cast<float>(i % 8) * 2 - 7, static_cast<float>(2 - i / 8) * 2.9f, 0};
            figure->SetPosition(place);
            figure->SetLocalAngles({0, 215, 0});
            figure->Get<Animator>()->SetSpeed(0);
            figure->Get<Animator>()->Play(kMoves[i].first, kMoves[i].second);
            figure->SetOn(true);
            // A disc at the height of the figure's feet stands in for the ground, as the upper
            // rows hang in the air; it shows who floats or sinks.
            Ref<Object> floor = Object::MakeOff("Floor", shelf.Get());
            floor->SetPosition(place);
            floor->SetLocalScale({1.7f, 1, 1.7f});
            Ref<MeshRenderer> disc = floor->Add<MeshRenderer>();
            disc->shape = "disc";
            disc->sharedMaterial = Material::Find("#8fae78");
            floor->SetOn(true);
        }
        Frames(3);
        Shot(std::string("moves-") + hero);
        shelf->DestroyNow();
    }
}
