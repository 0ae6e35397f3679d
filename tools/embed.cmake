# Writes the source of core::builtInDocument: cmake -DFOLDER=... -DOUTPUT=... -P embed.cmake
file(GLOB documents ${FOLDER}/*.xml)
set(draft ${OUTPUT}.draft)
file(WRITE ${draft} "#include \"core/documents.h\"\n
namespace core {
std::optional<std::string_view> builtInDocument(std::string_view name) {\n")
foreach(document ${documents})
  get_filename_component(name ${document} NAME_WE)
  file(READ ${document} text)
  file(APPEND ${draft} "  if (name == \"${name}\") return R\"document(${text})document\";\n")
endforeach()
file(APPEND ${draft} "  return std::nullopt;\n}\n}  // namespace core\n")
file(RENAME ${draft} ${OUTPUT})
