/*
 * Turns a packaged table into records. The asset's bytes are unwrapped by ReadTextStream,
 * decrypted, parsed as UTF-16 XML, and then each fitting row's attributes are written into a
 * record's fields. ReadData blocks until the asset is there, while YieldDownloader waits in a
 * routine; both go through Decipher and Parse. ReadRows leaves making and storing the record to
 * its `make` callback, so one loop serves lists and dictionaries. An error picks up its column,
 * row and table on the way out.
 */
#include "data/base/LoadDatas.h"

#include <pugixml.hpp>

#include "data/base/EncryptionTool.h"
#include "data/base/ObjectStream.h"
#include "engine/core/Digits.h"
#include "engine/net/WebRequest.h"
#include "engine/storage/Files.h"
#include "shell/base/MDebug.h"

namespace {

std::string BareName(const std::string& name) { return Replace(name, "ConfigData/", ""); }

std::string Address(const std::string& name) {
    return "jar:file://" + Files::PackageFolder() + "!/assets/" + name + ".bin";
}

[[noreturn]] void Fail(const std::string& table, const std::string& what) {
    throw std::runtime_error("table " + table + ": " + what);
}

// Returns a reference, so the caller has to keep the request until the bytes are used.
const std::string& Fetched(const WebRequest& request, const std::string& table) {
    if (!request.Error().empty()) Fail(table, request.Error());
    return request.Bytes();
}

/// UTF-16LE bytes of the table's text.
std::string Decipher(const std::string& asset, const std::string& table) {
    try {
        return EncryptionTool::DecryptBytes(ReadTextStream(asset));
    } catch (const std::exception& e) {
        Fail(table, e.what());
    }
}

std::string DownloadBin(const std::string& table) {
    auto request = WebRequest::Get(Address(table));
    // Holds up the calling thread until the request has ended; YieldDownloader is the way that
    // does not.
    request->WaitHere();
    return Decipher(Fetched(*request, table), table);
}

LoadDatas::Document Parse(std::string text, const std::string& table) {
    auto document = std::make_shared<pugi::xml_document>();
    // Converting from UTF-16 makes pugixml build a UTF-8 buffer that the document owns, so nothing
    // points into `text` once this returns. Input that needed no conversion would be used in
    // place, and `text` would then have to outlive the document.
    auto result =
        document->load_buffer_inplace(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf16_le);
    if (!result) Fail(table, std::string("no XML: ") + result.description());
    return document;
}

LoadDatas::Document Downloader(const std::string& table) { return Parse(DownloadBin(table), table); }

/// Columns keep the five special characters as entities.
void AssignEscaped(std::string& to, std::string_view value) {
    // pugixml has resolved the entities on reading, so they are put back here: a value read as a&b
    // is stored as a&amp;b.
    constexpr std::string_view special = "&<>\"'";
    size_t found = value.find_first_of(special);
    if (found == value.npos) {
        to = value;
        return;
    }
    to.clear();
    for (char c : value) switch (c) {
            case '&':
                to += "&amp;";
                break;
            case '<':
                to += "&lt;";
                break;
            case '>':
                to += "&gt;";
                break;
            case '"':
                to += "&quot;";
                break;
            case '\'':
                to += "&apos;";
                break;
            default:
                to += c;
        }
}

// Hands over the pieces between commas: "1,2" gives "1" and "2", "1," gives "1" and an empty
// piece, and an empty text gives one empty piece, not none. For the last piece the count is huge,
// and substr cuts it to the text's end.
template <class F>
void EachPiece(std::string_view text, const F& take) {
    for (size_t start = 0;;) {
        size_t comma = text.find(',', start);
        take(text.substr(start, comma - start));
        if (comma == text.npos) return;
        start = comma + 1;
    }
}

int Whole(std::string_view text) {
    int value;
    if (ParseDigits(text, value) || ParseInt(text, value)) return value;
    throw std::runtime_error("\"" + std::string(text) + "\" is no whole number");
}

// Picks the conversion by comparing addresses, which relies on KindOf returning the same object
// for a type each time. A bool takes "true" and "false" in lower case, or a whole number that
// counts as true unless it is 0; other words throw.
void SetField(const FieldInfo& field, void* record, std::string_view text) {
    static const Kind *const kInt = &KindOf<int>(), *const kFloat = &KindOf<float>(),
                             *const kBool = &KindOf<bool>(), *const kText = &KindOf<std::string>(),
                             *const kInts = &KindOf<List<int>>(), *const kFloats = &KindOf<List<float>>(),
                             *const kList = &KindOf<IntList>();
    void* to = field.In(record);
    if (field.kind == kInt) {
        *static_cast<int*>(to) = Whole(text);
    } else if (field.kind == kFloat) {
        if (!ParseFloat(text, *static_cast<float*>(to)))
            throw std::runtime_error("\"" + std::string(text) + "\" is no number");
    } else if (field.kind == kText) {
        AssignEscaped(*static_cast<std::string*>(to), text);
    } else if (field.kind == kInts) {
        *static_cast<List<int>*>(to) = LoadDatas::StringToArray(text);
    } else if (field.kind == kFloats) {
        *static_cast<List<float>*>(to) = LoadDatas::StringToFloatArray(text);
    } else if (field.kind == kList) {
        *static_cast<IntList*>(to) = LoadDatas::StringToList(text);
    } else if (field.kind == kBool) {
        *static_cast<bool*>(to) = text == "true" || (text != "false" && Whole(text) != 0);
    } else {
        throw std::runtime_error("no column can fill this field");
    }
}

/// Remembers which field each column of a table fills, since all rows name theirs in the same order.
class Columns {
public:
    explicit Columns(const Type& type) : type_(type) {}

    void Fill(const pugi::xml_node& row, void* record) {
        size_t place = 0;
        for (pugi::xml_attribute column : row.attributes()) {
            // Columns are matched by position first, and the field is looked up by name only on a
            // difference. After a row with ID and Name, a row with ID and Icon keeps place 0,
            // drops what was known from place 1 on and learns Icon there.
            if (place == known_.size() || known_[place].first != column.name()) {
                known_.resize(place);
                known_.emplace_back(column.name(), type_.Field(column.name()));
            }
            const FieldInfo* field = known_[place++].second;
            // A column without a field is remembered as well, so it is passed over in later rows
            // without a new search.
            if (!field) continue;
            try {
                SetField(*field, record, column.value());
            } catch (const std::exception& e) {
                throw std::runtime_error(std::string("column ") + column.name() + ": " + e.what());
            }
        }
    }

private:
    // Only referred to, so the type must outlive this object.
    const Type& type_;
    List<std::pair<std::string, const FieldInfo*>> known_;
};

// A missing column is an error here, where pugixml by itself would give an empty value.
int KeyColumn(const pugi::xml_node& row, const char* name) {
    pugi::xml_attribute column = row.attribute(name);
    if (!column) throw std::runtime_error(std::string("no column ") + name);
    return Whole(column.value());
}

template <class F>
void EachRow(const pugi::xml_document& document, const std::string& table, const F& take) {
    // Counts the elements from 1, those with another tag too, so the row in an error can differ
    // from the number ReadRows uses as a key.
    int number = 0;
    for (pugi::xml_node row : document.document_element().children()) {
        if (row.type() != pugi::node_element) continue;
        number++;
        try {
            take(row);
        } catch (const std::exception& e) {
            // A message ends up like: table Hero: row 3, column Hp: "x" is no whole number.
            Fail(table, "row " + std::to_string(number) + ", " + e.what());
        }
    }
}

}  // namespace

// One bad piece makes the whole list fail, unlike StringToList, which turns "1,x,3" into 1 and 3.
List<int> LoadDatas::StringToArray(std::string_view str) {
    List<int> values;
    EachPiece(str, [&](std::string_view piece) { values.push_back(Whole(piece)); });
    return values;
}

List<float> LoadDatas::StringToFloatArray(std::string_view str) {
    List<float> values;
    EachPiece(str, [&](std::string_view piece) {
        float value;
        if (!ParseFloat(piece, value))
            throw std::runtime_error("\"" + std::string(piece) + "\" is no number");
        values.push_back(value);
    });
    return values;
}

IntList LoadDatas::StringToList(std::string_view str) {
    IntList values;
    EachPiece(str, [&](std::string_view piece) {
        int value;
        if (ParseInt(piece, value)) values.push_back(value);
    });
    return values;
}

LoadDatas::Document LoadDatas::ReadData(const std::string& xmlName) { return Downloader(BareName(xmlName)); }

std::string LoadDatas::ReadBinData(const std::string& xmlName) {
    std::string bytes = DownloadBin(BareName(xmlName));
    // Two bytes make one UTF-16 unit, and an odd last byte is dropped: 5 bytes give 2 units.
    // Copying avoids reading the bytes as char16_t at an unaligned address, and takes the machine
    // to be little-endian.
    std::u16string text(bytes.size() / 2, u'\0');
    std::memcpy(text.data(), bytes.data(), text.size() * 2);
    return ToUtf8(text);
}

void LoadDatas::ReadRows(const pugi::xml_document& document, const std::string& table, const std::string& tag,
                         const Type& type, bool keyed, const Make& make) {
    static const std::set<std::string_view> keyNames{"ID", "RoleID", "MapID", "GiftId", "ItemID", "MapId"};
    // The first field of the type decides about the key, not the first column in the XML.
    const char* first = type.Fields().empty() ? "" : type.Fields().front().name;
    bool hasKey = keyNames.count(first) != 0;
    int number = 0;
    Columns columns(type);
    EachRow(document, BareName(table), [&](const pugi::xml_node& row) {
        // Without keys, rows that have no attributes are left out too, and what is left out is
        // logged.
        if (row.name() != tag || (!keyed && row.first_attribute().empty())) {
            if (!keyed) MDebug::Log(std::string("Null -- ") + row.name());
            return;
        }
        // KeyColumn runs before `make`, so a row without its key adds no record. `make` stores the
        // record before it is filled; if a column then fails, the earlier rows and this one are
        // already in the container.
        columns.Fill(row, make(keyed && hasKey ? KeyColumn(row, first) : ++number));
    });
}

Dictionary<int, int> LoadDatas::LoadSingleData(const std::string& xml, const std::string& tag,
                                               const std::string& str1, const std::string& str2) {
    Dictionary<int, int> values;
    // The document is a temporary that lives until EachRow returns. A repeated key is an error
    // here, while LoadDataToDic lets the last row win.
    EachRow(*ReadData(xml), BareName(xml), [&](const pugi::xml_node& row) {
        if (row.name() != tag) return;
        int key = KeyColumn(row, str1.c_str());
        if (!values.Add(key, KeyColumn(row, str2.c_str())))
            throw std::runtime_error(str1 + " " + std::to_string(key) + " stands there twice");
    });
    return values;
}

void LoadDatas::YieldReadData(const std::string& xmlName, Callback<const Document&> read) {
    std::string table = BareName(xmlName);
    Log::Info(Files::PackageFolder() + "/" + table + ".bin");
    Ref<LoadDatas> self = Instance();
    self->StartRoutine(self->YieldDownloader(table, std::move(read)));
}

// The parameters are taken by value because the routine goes on after its caller has returned;
// references would then dangle.
Routine LoadDatas::YieldDownloader(std::string table, Callback<const Document&> read) {
    Log::Info(table);
    auto request = WebRequest::Get(Address(table));
    co_await Ended(request);
    // `read` gets a reference to a temporary, so it has to copy the pointer to keep the document.
    read(Parse(Decipher(Fetched(*request, table), table), table));
}
