namespace Proto;

/// <summary>A data table, as the loader sees it.</summary>
public interface Iproto
{
    bool LoadFromJson(string jsonObjects);

    /// <summary>The same for a text in UTF-8, which the table keeps as it is.</summary>
    bool LoadFromJson(byte[] jsonObjects);

    /// <summary>Takes the texts of the current language, which replace those of the rows converted from now on.</summary>
    bool LoadLanDataFromJson(string jsonObjects);

    bool LoadLanDataFromJson(byte[] jsonObjects);

    string getTxtName();

    /// <summary>Whether the table has texts of its own for a language.</summary>
    bool checkSupportLan(int lan);

    void resetInstance();

    /// <summary>For whoever does not know the table's type.</summary>
    TableRow? FindRow(string id);
}
