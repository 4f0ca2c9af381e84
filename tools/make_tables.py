#!/usr/bin/env python3
"""Writes the game's tables and the other generated files of content/, from the modules in tools/tables/.

    tools/make_tables.py            rewrites the files that changed, and removes those that no module writes any more
    tools/make_tables.py --check    writes nothing; fails, naming the files, when the above would change something
"""
import argparse
import importlib
import pathlib
import pkgutil
import sys

sys.dont_write_bytecode = True

import tables
from tables import common

CONTENT = pathlib.Path(__file__).resolve().parent.parent / "content"


def generate():
    """Runs every module. Answers what they wrote, by path."""
    for found in pkgutil.iter_modules(tables.__path__):
        module = importlib.import_module("tables." + found.name)
        if hasattr(module, "make"):
            module.make()
    return {CONTENT / path: content.encode() for path, content in common.FILES.items()}


def is_generated(path):
    if path.parent == CONTENT / "tables":
        return path.suffix == ".xml"
    if path.suffix not in common.COMMENTS:
        return False
    with path.open("rb") as file:
        return common.MARK.encode() in file.readline()


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("--check", action="store_true")
    check = parser.parse_args().check

    files = generate()
    changed = [path for path, content in files.items() if not path.exists() or path.read_bytes() != content]
    orphans = [path for path in sorted(CONTENT.rglob("*")) if path.is_file() and path not in files and is_generated(path)]
    if check:
        for paths, fault in ((changed, "differs from what its generator writes"), (orphans, "has no generator any more")):
            for path in paths:
                print("content/%s %s; run tools/make_tables.py" % (path.relative_to(CONTENT), fault), file=sys.stderr)
        return 1 if changed or orphans else 0
    for path in changed:
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_bytes(files[path])
    for path in orphans:
        path.unlink()
        print("removed content/%s" % path.relative_to(CONTENT))
    return 0


if __name__ == "__main__":
    sys.exit(main())
