#pragma once

/// The kinds of goods that shops sell and stages drop.
enum class ThingType { Item, Card, Rune, Equipment, Zecter, Gift };
