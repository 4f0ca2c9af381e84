// The figures and portraits of all heroes and skins.
#include "data/DataManager.h"
#include "engine/anim/Animator.h"
#include "engine/content/Assets.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderers.h"
#include "engine/render/Texture.h"
#include "heroes/rows/HeroData.h"
#include "support/GameTest.h"

class HeroLooks : public GameTest {
protected:
    static Rows<HeroData> Forms() {
        DataManager::Instance();
        DataManager::FinishLoading();
        Rows<HeroData> forms;
        for (auto& [id, form] : DataManager::Roles) forms.push_back(form);
        return forms;
    }

    /// How far a point is inside of a head, of its radius.
    static float DepthInHead(Vec3 point) {
        const Vec3 fromMiddle{point.x / 0.26f, (point.y - 0.25f) / 0.27f, point.z / 0.26f};
        return 1 - Length(fromMiddle);
    }

    /// How deep its weapon goes into the face.
    static float DepthOfWeapon(const Object& figure) {
        Ref<Object> hand, head;
        for (const JointRest& rest : figure.Get<Animator>()->rests) {
            if (rest.joint->Name() == "Weapon") hand = rest.joint;
            if (rest.joint->Name() == "Head") head = rest.joint;
        }
        float deepest = 0;
        for (const Ref<MeshRenderer>& shape : hand->GetAllBelow<MeshRenderer>()) {
            const Mesh::Level& level = Mesh::Find(shape->shape)->levels.back();
            std::vector<Vec3> corners;
            for (const Mesh::Vertex& vertex : level.vertices)
                corners.push_back(head->LocalPoint(shape->Owner().WorldPoint(vertex.place)));
            for (size_t i = 0; i < level.triangles.size(); i++) {
                const size_t next = i % 3 == 2 ? i - 2 : i + 1;
                const Vec3 from = corners[level.triangles[i]], to = corners[level.triangles[next]];
                for (float part = 0; part < 1; part += 0.1f)
                    deepest = std::max(deepest, DepthInHead(Lerp(from, to, part)));
            }
        }
        return deepest;
    }
};

TEST_F(HeroLooks, EveryFormHasItsModelsAndAPortraitOfItsOwn) {
    std::vector<std::vector<uint8_t>> pictures;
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
        EXPECT_EQ(portrait, Assets::GetSprite(Replace(form->RoleIcon, "_1", "")));
        pictures.push_back(portrait->texture->redraw(24, 24).pixels);
        for (size_t i = 0; i + 1 < pictures.size(); i++)
            EXPECT_GT(apart(pictures[i], pictures.back()), 6)
                << forms[static_cast<int>(i)]->RoleModel << " and " << model;
    }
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
        float lowest = 9;
        for (const Ref<MeshRenderer>& shape : figure->GetAllBelow<MeshRenderer>())
            if (!shape->Owner().IsBelow(hand.Get()))
                for (const Mesh::Vertex& corner : Mesh::Find(shape->shape)->levels.front().vertices)
                    lowest = std::min(lowest, shape->Owner().WorldPoint(corner.place).y);
        EXPECT_NEAR(lowest, 0, 0.12f) << form->RoleModel;
        // The page of the win waits for the winner's joy as well as for this.
        EXPECT_LT(figure->Get<Animator>()->states->Find("Win")->length, camera->Find("Win")->length);
        figure->DestroyNow();
    }
    EXPECT_TRUE(errors.empty()) << Errors();
}

TEST_F(HeroLooks, NoWeaponGoesThroughAFace) {
    for (const Shared<HeroData>& form : Forms()) {
        const Ref<Object> figure = Assets::Template("M" + form->RoleModel)->Copy();
        figure->Get<Animator>()->SetSpeed(0);
        figure->SetOn(true);
        for (const char* state : {"Idle", "Walk", "Run", "NormalHurt", "Kneel", "Dead", "Win"})
            for (float at = 0; at < 1; at += 0.2f) {
                figure->Get<Animator>()->Play(state, at);
                Frames(1);
                EXPECT_LT(DepthOfWeapon(*figure), 0.34f) << form->RoleModel << ": " << state << " at " << at;
            }
        figure->DestroyNow();
    }
}

/// To be looked at: run it with --gtest_also_run_disabled_tests.
TEST_F(HeroLooks, DISABLED_Pictures) {
    constexpr int kSide = 112, kColumns = 15;
    const Rows<HeroData> forms = Forms();
    Picture sheet{kSide * kColumns, kSide * ((forms.Count() + kColumns - 1) / kColumns), {}};
    sheet.pixels.resize(static_cast<size_t>(sheet.width * sheet.height * 4));
    for (int i = 0; i < forms.Count(); i++) {
        const Picture one = Assets::GetSprite(forms[i]->RoleIcon)->texture->redraw(kSide, kSide);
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
            figure->SetPosition({static_cast<float>(i % 8) * 2 - 7, static_cast<float>(2 - i / 8) * 2.9f, 0});
            figure->SetLocalAngles({0, 200, 0});
            figure->SetOn(true);
        }
        Frames(20);
        Shot("figures" + std::to_string(first / 24));
        for (int i = 0; i < 24; i++) shelf->Child(i)->SetLocalAngles({0, 20, 0});
        Frames(60);
        Shot("backs" + std::to_string(first / 24));
        for (const Ref<MeshRenderer>& shape : shelf->GetAllBelow<MeshRenderer>())
            shape->SetMaterialName("unlit #000000");
        Frames(1);
        Shot("shadows" + std::to_string(first / 24));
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
