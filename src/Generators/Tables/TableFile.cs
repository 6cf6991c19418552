using System.Collections.Generic;
using System.Linq;
using System.Threading;
using Microsoft.CodeAnalysis;

namespace Generators;

internal sealed class TableField(Token name, string type, string note)
{
    public readonly Token Name = name;
    public readonly string Type = type;
    public readonly string Note = note;
    public readonly List<TableReference> References = [];
    public bool IsTranslated;

    public string JsonName = name.Text;
}

internal sealed class Table(Token name, string note)
{
    public readonly Token Name = name;
    public readonly string Note = note;
    public readonly List<TableField> Fields = [];

    /// <summary>The languages into which the table is translated, as ranges of ELanguage numbers. Both ends of a range are included.</summary>
    public readonly List<(int From, int To)> Languages = [];

    public IEnumerable<TableField> TranslatedFields => Fields.Where(column => column.IsTranslated);
}

internal sealed class TableFile
{
    public readonly string Path;
    public readonly List<Table> Tables = [];

    public readonly List<Token> LoadedTables = [];

    public readonly Problems Problems = new();

    public TableFile(AdditionalText file, CancellationToken cancel)
    {
        Path = file.Path;
        if (file.GetText(cancel) is not { } text) return;
        foreach (var line in Line.Read(file, text)) Add(line);
        foreach (var table in Tables) CheckLanguages(table);
    }

    void Add(Line line)
    {
        if (line.IsIndented) AddField(line);
        else if (line.First.Text == "load") LoadedTables.AddRange(line.Words.Skip(1));
        else if (line.First.Text == "table" && line.Words.Count is 2 or 3) AddTable(line);
        else Problems.Add(TableRules.UnknownLine, line.First, line.First);
    }

    void AddTable(Line line)
    {
        var table = new Table(line.Words[1], line.Note);
        if (line.Words.Count == 3 && !ReadLanguages(table, line.Words[2].Text)) Problems.Add(TableRules.WrongLanguages, line.Words[2], line.Words[2]);
        if (!Code.IsName(table.Name.Text)) Problems.Add(TableRules.WrongName, table.Name, table.Name);
        else Tables.Add(table);
    }

    static bool ReadLanguages(Table table, string word)
    {
        const string head = "languages=";
        if (!word.StartsWith(head)) return false;
        foreach (var range in word.Substring(head.Length).Split(','))
        {
            var ends = range.Split('-');
            if (ends.Length > 2 || !int.TryParse(ends[0], out var from) || !int.TryParse(ends[ends.Length - 1], out var to) || from > to) return false;
            table.Languages.Add((from, to));
        }
        return true;
    }

    void AddField(Line line)
    {
        if (line.Words.Count < 2 || Tables.Count == 0)
        {
            Problems.Add(TableRules.WrongField, line.First);
            return;
        }
        var type = line.Words[1];
        if (!TableTypes.IsKnown(type.Text))
        {
            Problems.Add(TableRules.UnknownType, type, type, TableTypes.All);
            return;
        }
        if (!Code.IsName(line.First.Text))
        {
            Problems.Add(TableRules.WrongName, line.First, line.First);
            return;
        }
        var field = new TableField(line.First, type.Text, line.Note);
        ReadOptions(field, line);
        Tables[Tables.Count - 1].Fields.Add(field);
    }

    void ReadOptions(TableField field, Line line)
    {
        var arrow = line.Words.FindIndex(word => word.Text == "->");
        var marks = arrow < 0 ? line.Words.Skip(2) : line.Words.Take(arrow).Skip(2);
        foreach (var mark in marks)
        {
            if (mark.Text == "translated") field.IsTranslated = true;
            else if (mark.Text.StartsWith("json=")) field.JsonName = mark.Text.Substring("json=".Length);
            else Problems.Add(TableRules.WrongField, mark);
        }
        if (arrow < 0) return;
        if (arrow == line.Words.Count - 1) Problems.Add(TableRules.WrongReference, line.Words[arrow], "->");
        foreach (var word in line.Words.Skip(arrow + 1))
        {
            if (TableReference.Read(word) is { } reference) field.References.Add(reference);
            else Problems.Add(TableRules.WrongReference, word, word);
        }
    }

    void CheckLanguages(Table table)
    {
        foreach (var field in table.TranslatedFields)
            if (field.Type != "string" || table.Languages.Count == 0) Problems.Add(TableRules.WrongTranslated, field.Name, field.Name);
        if (table.Languages.Count > 0 && !table.TranslatedFields.Any()) Problems.Add(TableRules.NothingTranslated, table.Name, table.Name);
    }
}
