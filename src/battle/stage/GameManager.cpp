/*
 * Sets up the lasting game manager when it is created, and passes a chosen quality on to the scene
 * renderer. OnCreated sets Instance before it calls the pool and the quality change, so that code
 * run from there can already reach the manager.
 */
#include "shell/GameManager.h"

#include "battle/stage/ResourcePool.h"
#include "engine/render/SceneRenderer.h"
#include "shell/UIGameManager.h"

FIELDS(GameManager, Component) {
    FIELD(isAssetbundlePool);
    FIELD(isTest);
    FIELD(HightQulity);
}
FIELDS(DontDestroy, Component) {}
FIELDS(ReducMemory, Component) {}
FIELDS(SceneColliderCheck, Component) {}
FIELDS(SceneXml, Component) {}
ENUM(GameState, Logic, ChooseRole, Pause, GameRun, Loading, Win, Fail, Show);
ENUM(GameQuilty, Low, Middle, High);

void GameManager::OnCreated() {
    Owner().SetLasting();
    Instance = this;
    isLoading = false;
    if (isTest) ResourcePool::Instance()->init();
    UIGameManager::ChangeGameQuality();
}

void GameManager::QualitySet(GameQuilty quilty) {
    // Low and every value outside the enum end up as Low, so Quilty and the renderer agree.
    bool known = quilty == GameQuilty::Middle || quilty == GameQuilty::High;
    Quilty = known ? quilty : GameQuilty::Low;
    SceneRenderer::SetQuality(Quilty == GameQuilty::High ? SceneQuality::High
                              : known                    ? SceneQuality::Middle
                                                         : SceneQuality::Low);
}
