// The figures and portraits of all heroes and skins.
#include <set>

#include "data/DataManager.h"
#include "engine/anim/Animator.h"
#include "engine/content/Assets.h"
#include "engine/render/Camera.h"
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
};

TEST_F(HeroLooks, EveryFormHasItsModelsAndAPortraitOfItsOwn) {
    std::set<std::vector<uint8_t>> pictures;
    const Rows<HeroData> forms = Forms();
    for (const Shared<HeroData>& form : forms) {
        const std::string& model = form->RoleModel;
        for (const std::string& name :
             {"角色/M" + model, "对话角色/D" + model, "虚拟角色/Mk" + model, "POSE/M" + model + "_pose"})
            EXPECT_TRUE(Assets::Template(name)) << name;
        const SpritePtr portrait = Assets::GetSprite(form->RoleIcon);
        ASSERT_TRUE(portrait) << form->RoleIcon;
        EXPECT_EQ(portrait, Assets::GetSprite(Replace(form->RoleIcon, "_1", "")));
        pictures.insert(portrait->texture->redraw(24, 24).pixels);
    }
    EXPECT_GE(forms.size(), 120u);
    EXPECT_EQ(pictures.size(), forms.size());
    EXPECT_TRUE(errors.empty()) << Errors();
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
        shelf->DestroyNow();
    }
}
