/*
 * Keeps the stage in one of two states, a changing hero or a chest, and draws lots between them at
 * every showing. OnLightVariationAppear and OnLightVariationDisappera each set up a whole state:
 * the effects, the sign, its tween, the repeating model swap and apperaLightVariation. Enter reads
 * that flag to know where a tap leads, and OnFrame to take the chest away in a tutorial.
 * LightVariation::Taken also brings the hero back.
 */
#include "hub/ui/town/SummonStage.h"

#include "engine/ui/Image.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "heroes/rows/HeroIds.h"
#include "hub/ui/town/TownWays.h"
#include "items/shop/ui/AllChectManager.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/AdsMainManager.h"
#include "shell/AudioManager.h"
#include "shell/Scene3DManager.h"
#include "shell/TutorialSystem.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

FIELDS(SummonStage, Component) {
    FIELD(lightVariationName);
    FIELD(callHeroName);
}

namespace {

constexpr float kFirstSwap = 0.5f, kSwapEvery = 20;
constexpr int kLightPillarPercent = 20;
constexpr const char* kModelFolder = "虚拟角色/";

/// A hero slightly more often than a skin.
int DrawShownHero() {
    auto anyOf = [](HeroIds::Span forms) { return Random::RangeInclusive(forms.first, forms.last); };
    // 24 of 46 draws, about 52 percent, give a hero. The rest is split 15 to 4 between the two
    // ranges of skins, about 38 and 10 percent of the whole.
    if (Random::Range(0, 46) < 24) return anyOf(HeroIds::kHeroesOnShow);
    return anyOf(Random::Range(0, 19) < 15 ? HeroIds::kSkinsOnShow : HeroIds::kMoreSkinsOnShow);
}

Scene3DManager& Scene() { return *Scene3DManager::Instance(); }
Ref<Image> NameSign() { return Scene().callHeroNameObj->Get<Image>(); }

}  // namespace

void SummonStage::OnCreated() { LightVariation::Taken.Add(this, &SummonStage::OnLightVariationDisappera); }

void SummonStage::OnShown() {
    if (canShowLightVariation())
        OnLightVariationAppear();
    else
        OnLightVariationDisappera();
}

void SummonStage::OnFrame() {
    // The guide leads to the summons that stand here.
    if (apperaLightVariation && TutorialState::TutorialPlaying) OnLightVariationDisappera();
}

// Neither would end by itself: the swap repeats and the sign's tween loops for ever.
void SummonStage::OnHidden() {
    CancelAllCalls();
    functionTweener.Kill();
}

void SummonStage::Enter() {
    if (apperaLightVariation) {
        MDebug::Log("进入看视频");
        Open(PanelName::LightVariation_Window);
        return;
    }
    AudioManager::Instance()->PlayButton(AudioName::ButtonPress);
    Owner().Get<TownWays>()->Run("BtnGoShopPanel");
}

// ---- The hero

void SummonStage::StartSwappingModels() {
    CancelCall("SwapModel");
    CallLater("SwapModel", kFirstSwap, kSwapEvery, [this] { SwapModel(); });
}

void SummonStage::SwapModel() {
    int id = DrawShownHero();
    Shared<HeroData> hero = RoleDataManager::Instance()->FindRole(id);
    // An id without a hero leaves the present model standing until the next swap.
    if (!hero || !Scene3DManager::Instance()) return;
    MDebug::Log(id, hero->RoleModel);
    PanelBase::SetModel(Scene().ModelParent, Assets::Template(kModelFolder + ("Mk" + hero->RoleModel)));
}

void SummonStage::SetShowFreeCallHero() {
    // The chest comes first: while its effect is on, the free sign stays away.
    bool free = AllChectManager::CanShowRedpoint() && !Scene().lightVariationEffect->IsOnSelf();
    Scene().freeCallHero->SetOn(free);
    if (!free) return;
    Scene().callHeroEffect->SetOn(false);
    Scene().callHeroNameObj->SetOn(false);
}

// ---- The chest

bool SummonStage::canShowLightVariation() {
    // Range gives 0 to 99, so 20 values of 100 pass. With no videos left for this place the chest
    // doesn't come at all.
    return Random::Range(0, 100) < kLightPillarPercent &&
           VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::LightBeam,
                                                      VideoPosEnumAndroid::LightBeam) > 0;
}

void SummonStage::OnLightVariationAppear() {
    MDebug::Log("出现光柱变异事件");
    // A swap still waiting would put a hero in the chest's place.
    CancelCall("SwapModel");
    PanelBase::SetModel(Scene().ModelParent, Assets::Template(kModelFolder + std::string("Mbaoxiang_UI")));
    Scene().callHeroEffect->SetOn(false);
    Scene().lightVariationEffect->SetOn(true);
    Scene().callHeroNameObj->SetOn(true);
    Ref<Image> name = NameSign();
    name->sprite = lightVariationName;
    functionTweener.Kill();
    functionTweener = Tween::Number(name.Get(), 1, 0.5f, 0.5f, [name](float alpha) {
                          name->SetAlpha(alpha);
                      }).SetLoops(-1, LoopKind::BackAndForth);
    apperaLightVariation = true;
}

void SummonStage::OnLightVariationDisappera() {
    MDebug::Log("没有出现光柱变异事件或消失");
    Scene().callHeroEffect->SetOn(true);
    Scene().lightVariationEffect->SetOn(false);
    Scene().callHeroNameObj->SetOn(true);
    functionTweener.Kill();
    Ref<Image> name = NameSign();
    name->sprite = callHeroName;
    // The tween may have stopped at any alpha between 0.5 and 1; white makes the sign opaque
    // again.
    name->color = Color::White;
    StartSwappingModels();
    apperaLightVariation = false;
}
