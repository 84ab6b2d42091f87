// Zip archives as others may send them. An entry called "link" is a link.
#pragma once

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <zip.h>

#include "engine/storage/Files.hpp"

inline void Pack(const engine::Path& file, const std::vector<std::pair<std::string, std::string>>& entries) {
  zip_t* archive = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  for (const auto& [name, bytes] : entries) {
    zip_source_t* source = zip_source_buffer(archive, bytes.data(), bytes.size(), 0);
    const zip_int64_t index = zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8);
    zip_set_file_compression(archive, index, ZIP_CM_STORE, 0);
    const zip_uint32_t kind = name == "link" ? S_IFLNK : S_IFREG;
    zip_file_set_external_attributes(archive, index, 0, ZIP_OPSYS_UNIX, (kind | 0644) << 16);
  }
  ASSERT_EQ(zip_close(archive), 0);
}
