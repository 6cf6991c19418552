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

    public static string Read(WireField field)
    {
        var name = Code.Name(field.Name.Text);
        if (plain.TryGetValue(field.Type.Text, out var known)) return $"{name} = pack.{known.Read}();";
        return field.IsList ? $"{name} = pack.readRecords<{Code.Name(field.Element)}>();" : $"{name}.decode(pack);";
    }

    public static string Write(WireField field)
    {
        var name = Code.Name(field.Name.Text);
        if (field.Type.Text == "string") return $"pack.writeUTF({name});";
        if (!field.IsRecord) return $"pack.write({name});";
        return field.IsList ? $"pack.writeRecords({name});" : $"if (!{name}.encode(pack)) return false;";
    }
}
