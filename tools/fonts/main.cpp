/*
 * Offers two commands that work in sequence: read gathers the characters used in folders of JSON
 * files into a list, and cut takes such a list, adds whole scripts by name and writes a font
 * reduced to those characters. main checks the arguments and turns exceptions into exit code 1,
 * while Cut drives HarfBuzz's subsetter from source file to output file.
 */
#include <hb-ot.h>
#include <hb-subset.h>
#include <hb.h>

#include <cstdio>
#include <fstream>
#include <stdexcept>
#include <string>
#include <vector>

#include "fonts/Characters.h"

namespace {

/// Writes the face with these characters alone. What the font lacks is left to another one.
void Cut(const std::string& source, int face, const fonts::Characters& characters,
         const std::string& output) {
  hb_blob_t* blob = hb_blob_create_from_file_or_fail(source.c_str());
  if (!blob) throw std::runtime_error(source + ": cannot be read");
  // The number picks one font out of a collection file; the face keeps its own reference to the
  // blob.
  hb_face_t* whole = hb_face_create(blob, unsigned(face));
  hb_subset_input_t* wanted = hb_subset_input_create_or_fail();
  hb_set_t* set = hb_subset_input_unicode_set(wanted);
  for (char32_t character : characters) hb_set_add(set, character);
  // All is written from left to right, and without ligatures.
  hb_set_t* features = hb_subset_input_set(wanted, HB_SUBSET_SETS_LAYOUT_FEATURE_TAG);
  // The input starts out with HarfBuzz's default features, so the unwanted ones are taken out one
  // by one.
  for (const char* name : {"vert", "vrt2", "liga", "clig", "dlig", "hlig"}) {
    hb_set_del(features, hb_tag_from_string(name, 4));
  }
  // The licence asks for its notice in each copy, and reserves the family's name for the original.
  hb_set_t* names = hb_subset_input_set(wanted, HB_SUBSET_SETS_NAME_ID);
  hb_set_clear(names);
  for (unsigned name :
       {HB_OT_NAME_ID_COPYRIGHT, HB_OT_NAME_ID_LICENSE, HB_OT_NAME_ID_LICENSE_URL}) {
    hb_set_add(names, name);
  }
  hb_subset_input_set_flags(wanted, HB_SUBSET_FLAGS_NO_HINTING);
  hb_face_t* part = hb_subset_or_fail(whole, wanted);
  if (!part) throw std::runtime_error(source + ": cannot be cut");
  hb_blob_t* result = hb_face_reference_blob(part);
  unsigned size = 0;
  const char* data = hb_blob_get_data(result, &size);
  std::ofstream out(output, std::ios::binary);
  if (!out.write(data, size).flush()) throw std::runtime_error(output + ": cannot be written");
  // data points into result, so this blob may go only after the write.
  hb_blob_destroy(result);
  hb_face_destroy(part);
  hb_subset_input_destroy(wanted);
  hb_face_destroy(whole);
  hb_blob_destroy(blob);
}

}  // namespace

int main(int argc, char** argv) {
  const std::vector<std::string> arguments(argv + 1, argv + argc);
  try {
    if (arguments.size() > 2 && arguments[0] == "read") {
      fonts::Characters characters;
      for (size_t i = 2; i < arguments.size(); ++i) {
        characters.merge(fonts::CharactersOf(arguments[i]));
      }
      fonts::WriteCharacters(characters, arguments[1]);
      return 0;
    }
    if (arguments.size() > 4 && arguments[0] == "cut") {
      fonts::Characters characters = fonts::ReadCharacters(arguments[3]);
      // Words from the sixth on name scripts; a character that both sets hold is kept once.
      for (size_t i = 5; i < arguments.size(); ++i) characters.merge(fonts::Typed(arguments[i]));
      Cut(arguments[1], std::stoi(arguments[2]), characters, arguments[4]);
      return 0;
    }
  } catch (const std::exception& e) {
    std::fprintf(stderr, "fonts: %s\n", e.what());
    return 1;
  }
  // Reached by an unknown command and by a known one with too few arguments.
  std::fprintf(stderr,
               "usage: fonts read CHARACTERS FOLDER...\n"
               "       fonts cut SOURCE FACE CHARACTERS OUTPUT [SCRIPT...]\n");
  return 2;
}
