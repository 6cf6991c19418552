using System.Buffers;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Shared;

/// <summary>
/// The rows of a table, from all source files with the table's name. A row can omit fields. If the table has only one field, a row can be just the
/// value of this field. Texts are in English, and <see cref="Translations"/> has the other languages. The row "*" contains default values for all
/// rows below it in the same file. Rows with errors are reported, and all other rows can still be used.
/// </summary>
sealed class TableSource(string table, List<string> faults, Translations translations, RowNames names)
{
    /// <summary>The language of the texts in the table files. Translations are in separate files.</summary>
    public const string MainLanguage = "en";

    const string DefaultsKey = "*", IconField = "icon";

    /// <summary>Fields that refer to rows of other tables. Such a field can contain the name of a row, which must not be translated.</summary>
    static readonly HashSet<(string Table, string Field)> referenceFields = [.. TableReference.All().Select(static reference => (reference.Table, reference.Field))];

    /// <summary>A row in a source file.</summary>
    /// <param name="Defaults">The default values for fields that the row leaves out.</param>
    readonly record struct Row(JsonElement Content, JsonElement? Defaults);

    internal static readonly JsonDocumentOptions ReadOptions = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
    static readonly JsonWriterOptions writeOptions = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly TableField[] fields = TableField.Of(table);
    readonly OrderedDictionary<string, Row> rows = [];
    readonly Dictionary<string, Func<string, string>> computedValues = [];
    readonly Dictionary<string, string> locations = [];

    /// <param name="file">The file name for error messages.</param>
    public void Add(string file, string text)
    {
        try
        {
            var top = JsonDocument.Parse(text, ReadOptions).RootElement;
            if (top.ValueKind != JsonValueKind.Object)
            {
                faults.Add($"{file}:1: an object of rows is expected");
                return;
            }
            JsonElement? defaults = null;
            foreach (var (row, line) in top.EnumerateObject().Zip(LinesOfRows(Encoding.UTF8.GetBytes(text))))
            {
                if (row.Name == DefaultsKey) defaults = CheckFields(row.Value, $"{file}:{line}") ? row.Value : null;
                else AddRow(row.Name, new Row(row.Value, defaults), $"{file}:{line}");
            }
        }
        catch (JsonException e)
        {
            faults.Add($"{file}:{e.LineNumber + 1}:{e.BytePositionInLine + 1}: {e.Message.Split(". Path")[0].Split(". LineNumber")[0]}");
        }
    }

    public void AddError(string id, string what) => faults.Add($"{locations[id]}: row \"{id}\": {what}");

    /// <summary>Returns the table file, with all fields of all rows.</summary>
    public byte[] Pack() => Write(fields, MainLanguage);

    /// <summary>Returns the table's file for a language, which contains only the translated fields of all rows.</summary>
    public byte[] PackTranslation(string language) => Write(fields.Where(field => field.IsTranslated), language);

    /// <summary>Sets a function that calculates a field's value from the row's ID. Used for rows that omit the field.</summary>
    public void Complete(string field, Func<string, string> value) => computedValues[field] = value;

    public IEnumerable<SourceText> Texts() =>
        from row in rows
        from field in fields
        where field.IsTranslated && field.Name != IconField && !referenceFields.Contains((table, field.Name))
        let cell = Cell(row.Value, field)
        where cell is not null
        select new SourceText(KeyOf(row.Key, field), locations[row.Key], $"{cell}");

    string KeyOf(string id, TableField field) =>
        table == nameof(localization) ? id : fields.Count(static other => other.IsTranslated) == 1 ? $"{table}/{id}" : $"{table}/{id}/{field.Name}";

    /// <summary>
    /// Reports rows that contain a text in several languages. Translations belong in separate files, where translators look for them.
    /// </summary>
    public void CheckTexts()
    {
        foreach (var (id, row) in rows)
            foreach (var field in fields.Where(field => field.IsTranslated))
                if (Cell(row, field) is { ValueKind: JsonValueKind.Object })
                    AddError(id, $"field \"{field.Name}\": only the English text is expected; translations are in files such as {Translations.PathIn("…", "de")}");
    }

    static List<int> LinesOfRows(ReadOnlySpan<byte> text)
    {
        var lines = new List<int>();
        var reader = new Utf8JsonReader(text, new JsonReaderOptions { CommentHandling = ReadOptions.CommentHandling, AllowTrailingCommas = ReadOptions.AllowTrailingCommas });
        var (line, counted) = (1, 0);
        while (reader.Read())
        {
            if (reader.TokenType != JsonTokenType.PropertyName || reader.CurrentDepth != 1) continue;
            var at = (int)reader.TokenStartIndex;
            line += text[counted..at].Count((byte)'\n');
            counted = at;
            lines.Add(line);
        }
        return lines;
    }

    void AddRow(string id, Row row, string location)
    {
        if (!locations.TryAdd(id, location)) faults.Add($"{location}: row \"{id}\": another row has this id: {locations[id]}");
        else if (IsSingleValue(row) || CheckFields(row.Content, $"{location}: row \"{id}\"")) rows.Add(id, row);
        if (row.Content.ValueKind == JsonValueKind.Object && row.Content.TryGetProperty(RowNames.Field, out var name) && !names.Add(table, $"{name}", id))
            faults.Add($"{location}: another row is called \"{name}\"");
    }

    /// <summary>Reports fields that a row has but the table does not. Returns false if the row is not an object.</summary>
    bool CheckFields(JsonElement row, string location)
    {
        if (row.ValueKind != JsonValueKind.Object)
        {
            faults.Add($"{location}: an object is expected");
            return false;
        }
        foreach (var member in row.EnumerateObject())
            if (member.Name != RowNames.Field && fields.All(field => field.Name != member.Name))
                faults.Add($"{location}: the table has no field \"{member.Name}\"");
        return true;
    }

    bool IsSingleValue(Row row) =>
        fields.Length == 1 && !(row.Content.ValueKind == JsonValueKind.Object && row.Content.TryGetProperty(fields[0].Name, out _));

    JsonElement? Cell(Row row, TableField field)
    {
        if (IsSingleValue(row)) return row.Content;
        if (row.Content.TryGetProperty(field.Name, out var cell) || (row.Defaults?.TryGetProperty(field.Name, out cell) ?? false)) return cell;
        return null;
    }

    byte[] Write(IEnumerable<TableField> written, string language)
    {
        var text = new ArrayBufferWriter<byte>();
        using var writer = new Utf8JsonWriter(text, writeOptions);
        writer.WriteStartObject();
        foreach (var (id, row) in rows)
        {
            writer.WriteStartObject(id);
            foreach (var field in written)
            {
                writer.WritePropertyName(field.Name);
                var cell = Cell(row, field);
                if (cell is null) writer.WriteRawValue(computedValues.TryGetValue(field.Name, out var value) ? value(id) : field.Default);
                else if (field.IsTranslated && language != MainLanguage && translations.Find(language, KeyOf(id, field), $"{cell}") is { } translation)
                    writer.WriteStringValue(translation);
                else if (field.IsTranslated && cell is { ValueKind: JsonValueKind.Object }) writer.WriteStringValue("");
                else names.Write(writer, table, field.Info.Name, cell.Value, what => AddError(id, what));
            }
            writer.WriteEndObject();
        }
        writer.WriteEndObject();
        writer.Flush();
        return text.WrittenSpan.ToArray();
    }
}
