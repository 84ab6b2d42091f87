// Answers that are the same for everybody: files of data/online/, and the bundles that the build has packed.
#include "engine/app/Device.hpp"
#include "engine/storage/Files.hpp"
#include "server/Routes.hpp"

namespace server {

void AddAuthoredFiles(Routes& routes) {
  const auto add = [&](const std::string& path, const engine::Path& name) {
    const char* const kind = name.extension() == ".png"   ? "image/png"
                             : name.extension() == ".zip" ? "application/zip"
                                                          : "application/json";
    routes["GET " + path] = [=](const Request&) -> Answer {
      const auto text = engine::files::Read(engine::files::Authored("online" / name));
      if (!text) throw Refusal{404, "not here"};
      return {*text, kind};
    };
  };
  add("/geodb/api/geo", "geo.json");
  add("/Poldra/Social.json", "Social.json");
  for (const char* const name : {"Data", "AssetBundles.zip"})
    add("/Poldra/AssetBundles/Android/" + engine::device::Version() + "/" + name, name);
  for (const std::string& name : engine::files::AuthoredIn("online/crosspromo"))
    add("/crosspromo/" + name, engine::Path("crosspromo") / name);
}

}  // namespace server
