"""The list of templates that the battle's pool reuses: what the pooled() functions of all modules name."""
import importlib
import pkgutil

from .common import content_file

PICKUPS = ["Coin"]


def make():
    names = set(PICKUPS)
    for found in pkgutil.iter_modules(importlib.import_module(__package__).__path__):
        module = importlib.import_module("." + found.name, __package__)
        if hasattr(module, "pooled"):
            names.update(module.pooled())
    # Base names come before their lighter variants.
    content_file("texts/Prefab/PrefabName.txt", ",".join(sorted(names, key=lambda name: ("_low" in name, name))))
