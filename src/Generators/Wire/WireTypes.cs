using System.Collections.Generic;

namespace Generators;

/// <summary>The plain field types of the wire: what they are in C#, and how the stream reads them.</summary>
internal static class WireTypes
{
    static readonly Dictionary<string, (string Type, string Read)> plain = new()
    {
        ["byte"] = ("byte", "readByte"),
        ["int16"] = ("short", "readShort"),
        ["uint16"] = ("ushort", "readUnsignedShort"),
        ["int32"] = ("int", "readInt"),
        ["uint32"] = ("uint", "readUnsignedInt"),
        ["int64"] = ("long", "readInt64"),
        ["string"] = ("string", "readUTF"),
        ["byte[]"] = ("byte[]", "readInt8List"),
        ["int16[]"] = ("short[]", "readInt16List"),
        ["uint16[]"] = ("ushort[]", "readUint16List"),
        ["int32[]"] = ("int[]", "readInt32List"),
        ["uint32[]"] = ("uint[]", "readUint32List"),
        ["int64[]"] = ("long[]", "readInt64List"),
        ["string[]"] = ("string[]", "readStringList"),
    };

    /// <summary>The record written by hand: its value has a type of its own for each key.</summary>
    public const string Attribute = "kvobject";

    public static bool IsPlain(string type) => plain.ContainsKey(type);

    public static string InCode(WireField field) =>
        plain.TryGetValue(field.Type.Text, out var known) ? known.Type : Code.Name(field.Element) + (field.IsList ? "[]" : "");

    /// <summary>The statements that read a field. What a record answers is not looked at.</summary>
    public static string[] Read(WireField field)
    {
        var name = "this." + field.Name;
        if (plain.TryGetValue(field.Type.Text, out var known)) return [$"{name} = pack.{known.Read}();"];
        if (!field.IsList) return [$"{name}.decode(pack);"];
        return [$"{name} = new {Code.Name(field.Element)}[pack.readUnsignedShort()];", $"for (var i = 0; i < {name}.Length; i++) ({name}[i] = new()).decode(pack);"];
    }

    /// <summary>The statements that write a field. Only a single record can refuse.</summary>
    public static string[] Write(WireField field)
    {
        var name = "this." + field.Name;
        if (field.Type.Text == "string") return [$"pack.writeUTF({name});"];
        if (!field.IsRecord) return [$"pack.write({name});"];
        if (!field.IsList) return [$"if (!{name}.encode(pack)) return false;"];
        return [$"pack.write((ushort){name}.Length);", $"foreach (var item in {name}) item.encode(pack);"];
    }
}
