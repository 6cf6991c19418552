using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Client.Tests;

/// <summary>Creates objects with random values that are the same in every run.</summary>
sealed class Samples(int seed)
{
    static readonly JsonSerializerOptions withFields = new() { IncludeFields = true };
    static readonly string[] texts = ["", "a", "two words", "\"quoted\" \\ {0}", "Grüße", "勇者", "ملك", "🗡 sword"];

    readonly Random random = new(seed);

    public object Make(Type type)
    {
        if (type == typeof(string)) return texts[random.Next(texts.Length)];
        if (type == typeof(bool)) return random.Next(2) == 1;
        if (type == typeof(float)) return random.Next(-1000, 1000) / 8f;
        if (type.IsPrimitive) return Number(type);
        if (type.IsArray) return List(type.GetElementType()!);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return Activator.CreateInstance(type, List(type.GetGenericArguments()[0]))!;
        if (type == typeof(kvobject)) return Attribute();
        return Fill(Activator.CreateInstance(type)!);
    }

    /// <summary>Returns a table row with this ID and random values in all other fields.</summary>
    public TableRow Row(Type type, int id)
    {
        var row = (TableRow)Make(type);
        row.id = id.ToString();
        return row;
    }

    public static string TableText(IEnumerable<TableRow> rows) =>
        new JsonObject(rows.Select(row => KeyValuePair.Create(row.id, Json(row)))).ToJsonString();

    static JsonNode? Json(object value) => value switch
    {
        TableRow row => new JsonObject(FieldsOf(row.GetType()).Select(field =>
            KeyValuePair.Create(field.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? field.Name, Json(field.GetValue(row) ?? EmptyValueOf(field.FieldType))))),
        IntegerList inner => Json(inner.list),
        StringList inner => Json(inner.list),
        string text => JsonValue.Create(text),
        System.Collections.IEnumerable list => new JsonArray([.. list.Cast<object>().Select(Json)]),
        _ => JsonValue.Create(value),
    };

    static object EmptyValueOf(Type type) => type == typeof(string) ? "" : Array.Empty<string>();

    public static string Show(object value) => JsonSerializer.Serialize(value, value.GetType(), withFields);

    public static FieldInfo[] FieldsOf(Type type) =>
        [.. type.GetFields(BindingFlags.Public | BindingFlags.Instance).Where(static field => field.DeclaringType != typeof(base_message) && field.DeclaringType != typeof(TableRow))];

    object Fill(object made)
    {
        foreach (var field in FieldsOf(made.GetType())) field.SetValue(made, Make(field.FieldType));
        return made;
    }

    /// <summary>Returns a random number of the type, often its minimum or maximum.</summary>
    object Number(Type type)
    {
        var limit = random.Next(6) switch { 0 => "MinValue", 1 => "MaxValue", _ => null };
        if (limit is not null) return type.GetField(limit)!.GetValue(null)!;
        return Convert.ChangeType(random.Next(0, 120), type);
    }

    Array List(Type element)
    {
        var list = Array.CreateInstance(element, random.Next(4));
        for (var i = 0; i < list.Length; i++) list.SetValue(Make(element), i);
        return list;
    }

    /// <summary>
    /// Returns an attribute with a random key. The type of the value depends on the key. To find this type, decodes empty data with the same key.
    /// </summary>
    kvobject Attribute()
    {
        var attribute = new kvobject { key = (uint)random.Next(1, (int)KvConst.INT64TERNLIST_KEY_END + 1) };
        var blank = new PacketStream();
        blank.write((ushort)attribute.key);
        blank.write(new byte[32], 0, 32);
        var read = new kvobject();
        read.decode(new PacketStream(blank.getBuff()));
        attribute.value = Make(read.value!.GetType());
        return attribute;
    }
}
