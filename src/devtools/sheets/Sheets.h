// Readers of the files in the package's folder Resources, and a generator of constants for the names in them.
// The readers throw std::runtime_error when a file is missing or doesn't fit.
#pragma once
#include "shell/base/Prelude.h"

/// Ends with "/".
std::string ResourcesFolder();

class AnalyTXT : public Component {
public:
    using Row = std::map<std::string, std::string>;
    std::string txtName;
    int indexColumn = 1;

    /// Up to the first empty line; the first line loses its spaces.
    static List<std::string> txtToList(const std::string& txtName);
    /// Rows of cells between commas, by their cell in that column (from 1). The first line names the columns.
    static std::map<std::string, Row> txtToDictionary(const std::string& txtName, int indexColumn);
};

/// A small reader of flat JSON: fractions are cut off, and true and false read as "".
class AnalyJson {
public:
    struct Member;
    /// Members in the order of the text.
    using Record = List<Member>;
    struct Member {
        std::string key, text;
        std::vector<Record> records;  ///< of a list
    };

    /// Without line breaks and spaces; an empty text reads "null".
    static std::string ReadJson(const std::string& jsonName);
    /// A list becomes the one member "List".
    static Record JsonToDic(std::string_view jsonData);
    /// The sheet's records with the text of their field `indexName`.
    static List<std::pair<std::string, Record>> JsonToDictionary(const std::string& jsonName,
                                                                 const std::string& indexName);

    template <class T>
    static List<T> AnalysisJson(const std::string& jsonName) {
        List<T> rows;
        Fill(jsonName, Type::Of<T>(), [&]() -> void* { return &rows.emplace_back(); });
        return rows;
    }

private:
    static void Fill(const std::string& jsonName, const Type& type, const std::function<void*()>& add);
};

struct GetResourcesJson {
    List<std::string> directoryEntries;
    /// Appends the names of the folder's sheets to `jsonName`.
    GetResourcesJson(const std::string& path, List<std::string>& jsonName);
};

/// Writes Scripts/CollectionOfEnum.h into the data folder.
class CreatEnum : public Component {
public:
    inline static List<std::string> jsonName;
    std::string IndexNameInJson = "Name";
    bool Creat = false;  ///< starts a run in the next frame

    static std::string OutputFile();
    void creatEnum();

private:
    void OnCreated() override;
    void OnFrame() override;
    std::optional<GetResourcesJson> GRJ;
};
