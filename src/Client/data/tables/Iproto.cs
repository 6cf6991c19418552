namespace Proto;

/// <summary>A data table of any type, as the loader uses it.</summary>
public interface Iproto
{
    bool LoadFromJson(string jsonObjects);

    /// <summary>Loads the table's text in UTF-8. The table keeps the array, which must not change.</summary>
    bool LoadFromJson(byte[] jsonObjects);

    /// <summary>Sets the texts of the current language. Rows that have been used before keep their old texts.</summary>
    bool LoadLanDataFromJson(string jsonObjects);

    bool LoadLanDataFromJson(byte[] jsonObjects);

    string getTxtName();

    /// <summary>Whether the table has a separate file of texts for a language.</summary>
    bool checkSupportLan(int lan);

    void resetInstance();

    /// <summary>Returns a row by its ID, for callers that do not know the table's type.</summary>
    TableRow? FindRow(string id);
}
