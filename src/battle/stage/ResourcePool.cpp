#include "battle/stage/ResourcePool.h"

FIELDS(ResourcePool, SingleMono<ResourcePool>) {}

void ResourcePool::init() { UNBUILT("ResourcePool.init"); }
void ResourcePool::RoleInit() { UNBUILT("ResourcePool.RoleInit"); }
void ResourcePool::restPool() { UNBUILT("ResourcePool.restPool"); }
void ResourcePool::HideAll() { UNBUILT("ResourcePool.HideAll"); }
void ResourcePool::OnCreated() {}
void ResourcePool::OnFrame() {}
