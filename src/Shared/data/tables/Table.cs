using System.Text;

namespace Proto;

public abstract class TableRow
{
    public string id = "";

    /// <summary>The row's ID as a number. Messages and other rows contain the ID in this form.</summary>
    public int Number => int.Parse(id, CultureInfo.InvariantCulture);
}

/// <summary>
/// A data table. It parses each row when it is first used, and keeps the JSON text until all rows have been parsed. Must only be used on the main
/// thread.
/// </summary>
public abstract class Table<TTable, TRow> : Iproto
    where TTable : Table<TTable, TRow>
    where TRow : TableRow
{
    const string LanguageSuffix = " of the language";

    static TTable? m_instance;

    readonly Dictionary<string, TRow> table = [];
    JsonMap? jsonData;
    JsonMap? lanData;
    List<TRow>? _list;
    bool isInOrder = true;

    /// <summary>The loaded table. Throws if it is not loaded.</summary>
    public static TTable Instance => m_instance ??= (TablesConfig.getTable(getClassName()) as TTable)!;

    public List<TRow> _table
    {
        get
        {
            if (_list is null) preparefull();
            return _list!;
        }
    }

    public int Count => jsonData?.Members.Count ?? table.Count;

    public static string getClassName() => typeof(TTable).Name;

    public string getTxtName() => getClassName() + ".txt";

    public virtual bool checkSupportLan(int lan) => false;

    public void resetInstance() => m_instance = null;

    public bool LoadFromJson(string jsonObjects) => LoadFromJson(Encoding.UTF8.GetBytes(jsonObjects));

    public bool LoadFromJson(byte[] jsonObjects)
    {
        jsonData = Parse(jsonObjects, "");
        lanData = null;
        return true;
    }

    public bool LoadLanDataFromJson(string jsonObjects) => LoadLanDataFromJson(Encoding.UTF8.GetBytes(jsonObjects));

    public bool LoadLanDataFromJson(byte[] jsonObjects)
    {
        if (jsonObjects.Length > 0) lanData = Parse(jsonObjects, LanguageSuffix);
        return true;
    }

    public TRow? Find(string? key)
    {
        if (string.IsNullOrEmpty(key)) return null;
        if (table.TryGetValue(key, out var row)) return row;
        return jsonData is not null && jsonData.Members.TryGetValue(key, out var item) ? Add(key, item, false) : null;
    }

    /// <summary>
    /// Returns the row with this ID. Unlike <see cref="Find"/>, it usually allocates no string. This keeps lists fast while they scroll.
    /// </summary>
    public TRow? FindById(int id)
    {
        Span<char> digits = stackalloc char[11];
        id.TryFormat(digits, out var length, provider: CultureInfo.InvariantCulture);
        var key = digits[..length];
        return table.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(key, out var row) ? row : Find(key.ToString());
    }

    TableRow? Iproto.FindRow(string id) => Find(id);

    /// <summary>Parses a row and stores it. Throws if the row is invalid.</summary>
    public TRow Add(string id, JsonSlice item, bool isprepare)
    {
        var row = Convert(id, item);
        table[id] = row;
        if (jsonData is not null && !isprepare && table.Count == jsonData.Members.Count) preparefull();
        return row;
    }

    public void preparefull()
    {
        if (jsonData is null) return;
        var items = jsonData.Members;
        var rows = new List<TRow>(items.Count);
        table.EnsureCapacity(items.Count);
        foreach (var (id, item) in items) rows.Add(table.TryGetValue(id, out var row) ? row : Add(id, item, true));
        _list = rows;
        jsonData = null;
        lanData = null;
    }

    public void ListItem(Action<TRow> Func)
    {
        foreach (var row in PrepareRows()) Func(row);
    }

    public TRow? First() => PrepareRows().FirstOrDefault();

    public TRow? Last() => PrepareRows().LastOrDefault();

    /// <summary>Reads the row's fields in the order of their columns.</summary>
    protected abstract TRow Read(ref RowReader row);

    protected virtual void Translate(TRow row, ref RowReader words) { }

    List<TRow> PrepareRows()
    {
        preparefull();
        return _list ?? throw new InvalidOperationException($"{getTxtName()} has not been loaded");
    }

    JsonMap Parse(byte[] text, string source)
    {
        try
        {
            return JsonMap.Parse(text);
        }
        catch (FormatException fault)
        {
            throw new InvalidDataException($"{getTxtName()}{source}: {fault.Message}", fault);
        }
    }

    TRow Convert(string id, JsonSlice item)
    {
        var source = "";
        try
        {
            var row = isInOrder ? ReadInOrder(item) : null;
            row ??= ReadByName(item);
            row.id = id;
            if (lanData is null) return row;
            source = LanguageSuffix;
            Translate(row, id, lanData);
            return row;
        }
        catch (FormatException fault)
        {
            throw new InvalidDataException($"{getTxtName()}{source}, row \"{id}\": {fault.Message}", fault);
        }
    }

    /// <summary>
    /// Reads a row without looking up its fields by name, which is faster. Returns null if the fields are not in the order of the table's columns.
    /// </summary>
    TRow? ReadInOrder(JsonSlice item)
    {
        var reader = new RowReader(item, inOrder: true);
        try
        {
            var row = Read(ref reader);
            if (!reader.HasMore()) return row;
        }
        catch (FormatException) when (reader.IsInOrder)
        {
            // Ignores the error, because ReadByName will read the row again. If a field occurs twice in the row, ReadByName only uses the last value,
            // so an invalid first value does not matter.
        }
        isInOrder = false;
        return null;
    }

    TRow ReadByName(JsonSlice item)
    {
        var reader = new RowReader(item, inOrder: false);
        try
        {
            return Read(ref reader);
        }
        catch (FormatException fault)
        {
            throw reader.WithFieldName(fault);
        }
    }

    void Translate(TRow row, string id, JsonMap words)
    {
        if (!words.Members.TryGetValue(id, out var item)) throw new FormatException("the row is missing");
        var reader = new RowReader(item, inOrder: false);
        try
        {
            Translate(row, ref reader);
        }
        catch (FormatException fault)
        {
            throw reader.WithFieldName(fault);
        }
    }
}
