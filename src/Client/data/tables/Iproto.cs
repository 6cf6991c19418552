namespace Proto;

/// <summary>A data table of any type, for the loader.</summary>
public interface Iproto
{
    bool LoadFromJson(string jsonObjects);

    /// <summary>Loads a text in UTF-8. The table keeps the array, which must not change.</summary>
    bool LoadFromJson(byte[] jsonObjects);

    /// <summary>Sets the texts of the current language. They only apply to rows that are converted afterwards.</summary>
    bool LoadLanDataFromJson(string jsonObjects);

    bool LoadLanDataFromJson(byte[] jsonObjects);

    string getTxtName();

    /// <summary>Whether the table has its own texts for a language.</summary>
    bool checkSupportLan(int lan);

    void resetInstance();

    /// <summary>Returns the row with this ID, for callers that do not know the table's type.</summary>
    TableRow? FindRow(string id);
}
