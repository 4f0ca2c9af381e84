// The two story modes.
#pragma once

enum class TOLLGATE_MODE { 普通 = 0, 精英 = 1, Normal = 普通, Elite = 精英 };
