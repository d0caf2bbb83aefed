#!/usr/bin/env python3
"""Writes src/framework/save/KeysFile.h, the settings of the build, from tools/keys.json."""
import json
import pathlib

ROOT = pathlib.Path(__file__).resolve().parent.parent
COMMENT = """// Warning: This script is generated automatically.
// Any manual modifications will be overwritten.

"""


def block(namespace, variables):
    lines = ["struct KeysFile {"]
    lines += [f"  static constexpr const char* {name} = {json.dumps(value, ensure_ascii=False)};"
              for name, value in variables.items()]
    lines.append("};")
    if namespace:
        lines = [f"namespace {namespace} {{", *lines, f"}}  // namespace {namespace}"]
    return "\n".join(lines) + "\n"


groups = json.loads((ROOT / "tools/keys.json").read_text(encoding="utf-8"))
text = COMMENT + "#pragma once\n\n// clang-format off\n\n"
text += "\n".join(block(name, variables) for name, variables in groups.items() if variables)
(ROOT / "src/framework/save/KeysFile.h").write_text(text, encoding="utf-8")
