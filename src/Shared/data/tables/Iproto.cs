namespace Proto;

/// <summary>Interface for data tables, for callers that do not know the type of the rows.</summary>
public interface Iproto
{
    bool LoadFromJson(string jsonObjects);

    /// <summary>Loads the table from JSON text in UTF-8. The table keeps the array, so the caller must not change it afterwards.</summary>
    bool LoadFromJson(byte[] jsonObjects);

    /// <summary>Loads the translations for the current language. Rows that have already been used keep their old texts.</summary>
    bool LoadLanDataFromJson(string jsonObjects);

    bool LoadLanDataFromJson(byte[] jsonObjects);

    string getTxtName();

    /// <summary>Whether the table has a file with translations into the given language.</summary>
    bool checkSupportLan(int lan);

    void resetInstance();

    /// <summary>Returns a row by its ID, for callers that do not know the table's type.</summary>
    TableRow? FindRow(string id);
}
