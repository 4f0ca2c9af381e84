/*
 * Reads and writes PNG pictures through libpng's simplified interface, by way of whole files in
 * memory. ReadHead starts a read and checks the size; the callers then either decode the pixels or
 * free the image. Failures are logged and returned as false, and the outputs are then left as they
 * were.
 */
#include <png.h>

#include "engine/core/Log.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"

namespace engine {

/// False when it can't be read; `image` is free then.
static bool ReadHead(png_image& image, std::string_view bytes) {
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) {
        Log::Error(std::string("Unreadable picture: ") + image.message);
        return false;
    }
    // A damaged header must not make us ask for the whole memory.
    if (static_cast<uint64_t>(image.width) * image.height > 64u << 20) {
        // The read has begun by now, and callers don't free the image after a false.
        png_image_free(&image);
        Log::Error("Unreadable picture: it says it is larger than 64 million pixels");
        return false;
    }
    return true;
}

bool ReadPictureBytes(std::string_view bytes, Picture& to) {
    png_image image{};
    if (!ReadHead(image, bytes)) return false;
    // Has to be set before PNG_IMAGE_SIZE, which depends on it. libpng converts whatever the file
    // holds to four bytes a pixel.
    image.format = PNG_FORMAT_RGBA;
    Picture read;
    read.width = static_cast<int>(image.width);
    read.height = static_cast<int>(image.height);
    read.pixels.resize(PNG_IMAGE_SIZE(image));
    // A row stride of 0 means rows without gaps. This call frees the image, whether it succeeds or
    // not.
    if (!png_image_finish_read(&image, nullptr, read.pixels.data(), 0, nullptr)) {
        Log::Error(std::string("Unreadable picture: ") + image.message);
        return false;
    }
    to = std::move(read);
    return true;
}

bool ReadPicture(const std::string& file, Picture& to) {
    std::string bytes;
    if (!Files::Read(file, bytes)) {
        Log::Error("No such picture: " + file);
        return false;
    }
    if (ReadPictureBytes(bytes, to)) return true;
    Log::Error("The unreadable picture is " + file);
    return false;
}

// Decodes no pixels. A picture with alpha counts as not opaque, even if all its pixels are solid.
bool ReadPictureHead(const std::string& file, int& width, int& height, bool& opaque) {
    std::string bytes;
    png_image image{};
    if (!Files::Read(file, bytes) || !ReadHead(image, bytes)) {
        Log::Error("The unreadable picture is " + file);
        return false;
    }
    width = static_cast<int>(image.width);
    height = static_cast<int>(image.height);
    // The format is still the one found in the file, since nothing has replaced it here.
    opaque = !(image.format & PNG_FORMAT_FLAG_ALPHA);
    // Needed because no png_image_finish_read follows to do it.
    png_image_free(&image);
    return true;
}

bool WritePicture(const std::string& file, const Picture& picture) {
    if (picture.Empty()) {
        Log::Error("There is no picture to write to " + file);
        return false;
    }
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(picture.width);
    image.height = static_cast<png_uint_32>(picture.height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    // An upper bound worked out from the width, height and format set above. The write replaces it
    // with the true number of bytes, which is what goes to the file.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::unique_ptr<char[]> bytes(new char[size]);  // mostly left untouched
    if (!png_image_write_to_memory(&image, bytes.get(), &size, 0, picture.pixels.data(), 0, nullptr)) {
        Log::Error("Can't make the picture " + file + ": " + image.message);
        return false;
    }
    if (Files::Write(file, {bytes.get(), size})) return true;
    Log::Error("Can't write the picture " + file);
    return false;
}

}  // namespace engine
