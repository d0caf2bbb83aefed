#!/usr/bin/env python3
"""Declares in the save and in the inventory whatever the content of the inn needs there.

Run it after adding anything to assets/data/inn/. It reads the content, adds the missing variables
to assets/data/SaveManager/CollectionsNew.json and the missing items to
assets/data/Inventory/Items/, and gives them their ids. What is there is never changed: a renamed
asset must keep its old names in its "unlockData", or players lose it.
"""
import make_ids
from make_ids import DATA, outline, parse

# The collection that holds the records of a type.
RECORDS = {
    "CharacterData": "CharactersProgress",
    "NormalGuestData": "CharactersProgress",
    "SpecialGuestData": "CharactersProgress",
    "FurnitureData": "FurnitureCurrentSkin",
    "RecipeData": "FoodServiceProgress",
}
OWNED = RECORDS.keys() | {"ZoneData"}


def merge(base, patch):
    if not isinstance(base, dict) or not isinstance(patch, dict):
        return patch
    merged = base | {k: merge(base.get(k), v) for k, v in patch.items()}
    return {k: v for k, v in merged.items() if v is not None}


def content():
    """All data assets of the inn by path."""
    assets = {}
    for file in sorted((DATA / "inn").rglob("*.json")):
        path = file.relative_to(DATA).with_suffix("").as_posix()
        json = parse(file.read_text(encoding="utf-8"))
        if "$assets" in json:
            each = json.get("$each", {})
            assets |= {f"{path}/{name}": merge(each, entry)
                       for name, entry in json["$assets"].items()}
        else:
            assets[path] = json
    return assets


def needs():
    """Variables as (collection, name) and inventory items as (inventory, name), in order."""
    assets = content()
    variables, items = {}, {}
    for path, asset in assets.items():
        if asset.get("$type") not in OWNED:
            continue
        name = path.split("/")[-1]
        unlock = asset.get("unlockData", {})
        inventory = unlock.get("inventoryName")
        if asset["$type"] == "FurnitureData":
            inventory = inventory or name
            for skin in asset.get("skins", []):
                own = assets[skin].get("unlockData", {})
                if not assets[skin].get("useUnlockableReference"):
                    items[inventory, own.get("inventoryItemName", skin.split("/")[-1])] = None
        if not inventory:
            raise SystemExit(f"{path}: its unlockData names no inventory")
        items[inventory, unlock.get("inventoryItemName", name)] = None
        if asset["$type"] in RECORDS and "saveGUID" not in unlock:
            variables[asset.get("collection", RECORDS[asset["$type"]]), name] = None
    return list(variables), list(items)


def append(text, start, line, indent):
    """Adds a line before the end of the list or object that opens at `start`."""
    depth = 0
    plain = outline(text)
    for at in range(start, len(plain)):
        depth += (plain[at] in "[{") - (plain[at] in "]}")
        if depth == 0:
            break
    last = len(plain[:at].rstrip())  # the end of what stands there, remarks aside
    comma = "" if last == start + 1 else ","
    rest = text[last:at].rstrip()
    return f"{text[:last]}{comma}{rest}\n{indent}{line}\n{indent[2:]}{text[at:]}"


def declare_variables(wanted):
    file = DATA / "SaveManager/CollectionsNew.json"
    text = file.read_text(encoding="utf-8")
    known = {(c["name"], v["name"]) for c in parse(text)["collections"] for v in c["variables"]}
    for collection, name in wanted:
        if (collection, name) in known:
            continue
        at = text.find(f'"name": "{collection}"')
        if at < 0:
            raise SystemExit(f"{file.name} has no collection {collection}")
        text = append(text, text.index("[", at), f'{{"name": "{name}", "type": "String"}}', " " * 8)
        print("Declared", f"{collection}:{name}")
    file.write_text(text, encoding="utf-8")


def declare_items(wanted):
    inventories = parse((DATA / "Inventory/Inventories.json").read_text(encoding="utf-8"))["$assets"]
    for inventory, name in wanted:
        if inventory not in inventories:
            raise SystemExit(f"{name}: there is no inventory {inventory}")
        file = DATA / f"Inventory/Items/{inventory}.json"
        if file.exists():
            text = file.read_text(encoding="utf-8")
        else:
            file.parent.mkdir(exist_ok=True)
            text = '{\n  "$each": {"$type": "InventoryItemData"},\n  "$assets": {}\n}\n'
        known = parse(text)["$assets"]
        if name in known or name in [item.get("dataName") for item in known.values()]:
            continue
        text = append(text, text.index("{", text.index('"$assets"')), f'"{name}": {{}}', " " * 4)
        file.write_text(text, encoding="utf-8")
        print("Declared", f"{inventory}/{name}")


if __name__ == "__main__":
    needed_variables, needed_items = needs()
    declare_variables(needed_variables)
    declare_items(needed_items)
    make_ids.variables()
    make_ids.inventories()
    make_ids.items()
