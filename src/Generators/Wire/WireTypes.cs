using System.Collections.Generic;

namespace Generators;

internal static class WireTypes
{
    static readonly Dictionary<string, (string Type, int Width)> numberTypes = new()
    {
        ["byte"] = ("byte", 1),
        ["int16"] = ("short", 2),
        ["uint16"] = ("ushort", 2),
        ["int32"] = ("int", 4),
        ["uint32"] = ("uint", 4),
        ["int64"] = ("long", 8),
    };

    /// <summary>Types whose length depends on the value. Each has its C# type and the stream's method that reads it.</summary>
    static readonly Dictionary<string, (string Type, string Read)> texts = new()
    {
        ["string"] = ("string", "readUTF"),
        ["words"] = ("string", "readWords"),
        ["byte[]"] = ("byte[]", "readInt8List"),
        ["int16[]"] = ("short[]", "readInt16List"),
        ["uint16[]"] = ("ushort[]", "readUint16List"),
        ["int32[]"] = ("int[]", "readInt32List"),
        ["uint32[]"] = ("uint[]", "readUint32List"),
        ["int64[]"] = ("long[]", "readInt64List"),
        ["string[]"] = ("string[]", "readStringList"),
        ["words[]"] = ("string[]", "readWordsList"),
    };

    /// <summary>
    /// The name of a record class that is written by hand. The class cannot be generated, since the type of its value depends on its key.
    /// </summary>
    public const string Attribute = "kvobject";

    public static bool IsPlain(string type) => numberTypes.ContainsKey(type) || texts.ContainsKey(type);

    /// <summary>Returns the number of bytes that a field always takes, or 0 if this depends on its value.</summary>
    public static int Width(WireField field) => numberTypes.TryGetValue(field.Type.Text, out var number) ? number.Width : 0;

    public static string CSharpTypeOf(WireField field) =>
        IsPlain(field.Type.Text) ? CSharpTypeOf(field.Type.Text) : Code.Name(field.ElementType) + (field.IsList ? "[]" : "");

    public static string CSharpTypeOf(string type) => numberTypes.TryGetValue(type, out var number) ? number.Type : texts[type].Type;

    /// <summary>
    /// Returns the statements that read a field that is not a number. They ignore the result of decode(), so the remaining fields are read even after
    /// an error in a nested record.
    /// </summary>
    public static string[] Read(WireField field)
    {
        var name = field.Member;
        if (texts.TryGetValue(field.Type.Text, out var text)) return [$"{name} = pack.{text.Read}();"];
        if (!field.IsList) return [$"{name}.decode(pack);"];
        return [$"{name} = new {Code.Name(field.ElementType)}[pack.readUnsignedShort()];", $"for (var i = 0; i < {name}.Length; i++) ({name}[i] = new()).decode(pack);"];
    }

    /// <summary>
    /// Returns the statements that write a field that is not a number. If a single record cannot be written, the generated method returns false. In
    /// lists of records, such errors are ignored.
    /// </summary>
    public static string[] Write(WireField field)
    {
        var name = field.Member;
        if (field.Type.Text is "string" or "words") return [$"pack.writeUTF({name});"];
        if (!field.IsRecord) return [$"pack.write({name});"];
        if (!field.IsList) return [$"if (!{name}.encode(pack)) return false;"];
        return [$"pack.write((ushort){name}.Length);", $"foreach (var item in {name}) item.encode(pack);"];
    }
}
