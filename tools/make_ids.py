#!/usr/bin/env python3
"""Gives an id to everything that the save knows by one and that has none yet.

Run it after adding variables to assets/data/SaveManager/CollectionsNew.json, or inventories or
items to assets/data/Inventory/. Ids that are there are never changed: a player's progress hangs on
them. New ones follow from the names, so two people who add the same thing get the same id.
"""
import itertools
import json
import pathlib
import re
import uuid

DATA = pathlib.Path(__file__).resolve().parent.parent / "assets/data"
SPACE = uuid.UUID("6f1e3a52-8c0b-4d57-9a34-2b7d5c9e1f60")

STRING = r'"(?:[^"\\]|\\.)*"'
COMMENT = r"//[^\n]*|/\*.*?\*/"
# An object that holds no other object, with the key before it if there is one.
FLAT = re.compile(rf'{COMMENT}|(?:({STRING})\s*:\s*)?(\{{(?:{COMMENT}|{STRING}|[^{{}}"])*\}})|{STRING}',
                  re.S)
TOKEN = re.compile(rf"({STRING})|{COMMENT}", re.S)


def guid(*names):
    return str(uuid.uuid5(SPACE, "/".join(names)))


def parse(text):
    return json.loads(TOKEN.sub(lambda m: m.group(1) or "", text))


def outline(text):
    """The text with blanks for remarks and an x for each letter in quotes."""
    return TOKEN.sub(lambda m: ("x" if m.group(1) else " ") * len(m.group(0)), text)


def complete(text, missing):
    """Adds to each flat object what `missing(key, object)` gives for it."""
    def add(match):
        if not match.group(2):
            return match.group(0)
        found = parse(match.group(2))
        key = json.loads(match.group(1)) if match.group(1) else None
        fields = {k: v for k, v in missing(key, found).items() if not found.get(k)}
        if not fields:
            return match.group(0)
        inside = match.group(0)[:-1]
        end = len(outline(inside).rstrip())  # a remark may follow
        comma = "" if not found else ", "
        added = ", ".join(f'"{k}": {json.dumps(v)}' for k, v in fields.items())
        return inside[:end] + comma + added + (inside[end:] if inside[end:].strip() else "") + "}"
    return FLAT.sub(add, text)


def update(file, missing):
    before = file.read_text(encoding="utf-8")
    after = complete(before, missing)
    if after != before:
        file.write_text(after, encoding="utf-8")
        print("Completed", file.relative_to(DATA.parent.parent))


def variables():
    file = DATA / "SaveManager/CollectionsNew.json"
    owners = iter([c["name"] for c in parse(file.read_text(encoding="utf-8"))["collections"]
                   for _ in c["variables"]])

    def missing(_, found):
        if "variables" in found:  # a collection without any
            return {}
        return {"id": guid("variable", next(owners), found["name"])}
    update(file, missing)


def inventories():
    file = DATA / "Inventory/Inventories.json"
    known = parse(file.read_text(encoding="utf-8"))["$assets"].values()
    free = itertools.count(max(inventory.get("id", 0) for inventory in known) + 1)

    def missing(key, found):
        if key is None or key.startswith("$"):
            return {}
        return {"id": found.get("id") or next(free), "uniqueID": guid("inventory", key)}
    update(file, missing)


def items():
    inventories = parse((DATA / "Inventory/Inventories.json").read_text(encoding="utf-8"))["$assets"]
    for name, inventory in inventories.items():
        file = DATA / f"Inventory/Items/{name}.json"
        if not file.exists():
            continue
        known = parse(file.read_text(encoding="utf-8"))["$assets"].values()
        last = [max([item.get("localID", 0) for item in known], default=0)]

        def missing(key, found):
            if key is None or key.startswith("$"):
                return {}
            local = found.get("localID")
            if not local:
                last[0] += 1
                local = last[0]
            return {
                "localID": local,
                "id": inventory["id"] * 100000 + local,
                "uniqueID": guid("item", name, key),
                "storedJsonSmVariableID": guid("stored", name, key),
            }
        update(file, missing)


if __name__ == "__main__":
    variables()
    inventories()
    items()
