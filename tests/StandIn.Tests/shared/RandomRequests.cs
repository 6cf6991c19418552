using System.Collections;
using System.Reflection;

namespace StandIn.Tests;

/// <summary>
/// Creates random requests. Most numbers in them come from earlier messages or from the feature's tables. Some are random or invalid.
/// </summary>
sealed class RandomRequests(Servers servers, Random dice)
{
    const int MaxRemembered = 400, MaxInList = 5;
    const string AnyName = "";

    static readonly long[] unusualNumbers = [0, -1, int.MaxValue, int.MinValue, byte.MaxValue, ushort.MaxValue, 1_000_000_000];
    static readonly string[] texts = ["", "Soup", "x'; --", new('a', 5000), "\u202Epuos\u200B", "So\0up", "Victim", "Stranger"];

    readonly Dictionary<string, List<long>> knownNumbers = [];
    readonly Dictionary<string, long[]> rows = [];

    public IEnumerable<Type> Requests => typeof(base_message).Assembly.GetTypes()
        .Where(type => type.Name.EndsWith("_c2s", StringComparison.Ordinal) && type.IsSubclassOf(typeof(base_message))
            && servers.Host.Server.Routes.HasHandler(((base_message)Activator.CreateInstance(type)!).msgid));

    public base_message Make(Type request) => (base_message)Fill(Activator.CreateInstance(request)!, FeatureOf(request));

    /// <summary>Remembers the numbers in a message by the names of their fields.</summary>
    public void LearnFrom(base_message message) => LearnFrom(message, FeatureOf(message.GetType()));

    public static string Describe(object message) =>
        $"{message.GetType().Name}({string.Join(", ", Fields(message).Select(field => field.GetValue(message) is IEnumerable and not string and var list ? $"[{string.Join(' ', list.Cast<object>().Select(DescribeValue))}]" : DescribeValue(field.GetValue(message))))})";

    static string DescribeValue(object? value) => value is packobject ? Describe(value) : $"{value}";

    static string FeatureOf(Type message) => message.Name.Split('_')[0];

    static IEnumerable<FieldInfo> Fields(object message) =>
        message.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance).Where(static field => field.Name != nameof(base_message.msgid));

    void LearnFrom(object record, string matter)
    {
        foreach (var field in Fields(record))
        {
            foreach (var value in field.GetValue(record) is Array list ? list.Cast<object>() : [field.GetValue(record)!])
            {
                if (value is packobject) LearnFrom(value, matter);
                else if (value is byte or ushort or int or uint or long)
                    Remember(Convert.ToInt64(value), matter + NormalizeName(field.Name), NormalizeName(field.Name), AnyName);
            }
        }
    }

    void Remember(long number, params string[] names)
    {
        foreach (var name in names)
        {
            if (!knownNumbers.TryGetValue(name, out var numbers)) knownNumbers[name] = numbers = [];
            if (!numbers.Contains(number)) numbers.Add(number);
            if (numbers.Count > MaxRemembered) numbers.RemoveAt(dice.Next(MaxRemembered));
        }
    }

    static string NormalizeName(string name) => name.ToLowerInvariant().Replace("_", "").TrimEnd('s');

    object Fill(object record, string matter)
    {
        foreach (var field in Fields(record)) field.SetValue(record, Value(field.FieldType, matter, NormalizeName(field.Name)));
        return record;
    }

    object Value(Type type, string matter, string name)
    {
        if (type == typeof(string)) return texts[dice.Next(texts.Length)];
        if (type.IsArray) return List(type.GetElementType()!, matter, name);
        if (type.IsAssignableTo(typeof(packobject))) return Fill(Activator.CreateInstance(type)!, matter);
        var number = Number(matter, name);
        return Type.GetTypeCode(type) switch
        {
            TypeCode.Byte => (object)(byte)number,
            TypeCode.Int16 => (short)number,
            TypeCode.UInt16 => (ushort)number,
            TypeCode.Int32 => (int)number,
            TypeCode.UInt32 => (uint)number,
            _ => number,
        };
    }

    /// <summary>Most lists have one element, and some contain an element twice.</summary>
    Array List(Type type, string matter, string name)
    {
        var list = Array.CreateInstance(type, dice.Next(3) == 0 ? dice.Next(MaxInList) : 1);
        for (var i = 0; i < list.Length; i++) list.SetValue(i > 0 && dice.Next(4) == 0 ? list.GetValue(0) : Value(type, matter, name), i);
        return list;
    }

    long Number(string matter, string name) => dice.Next(10) switch
    {
        < 4 when knownNumbers.TryGetValue(matter + name, out var numbers) => numbers[dice.Next(numbers.Count)],
        < 6 when RowsOf(matter) is { Length: > 0 } ids => ids[dice.Next(ids.Length)],
        < 7 when knownNumbers.TryGetValue(name, out var numbers) => numbers[dice.Next(numbers.Count)],
        < 8 when knownNumbers.TryGetValue(AnyName, out var numbers) => numbers[dice.Next(numbers.Count)],
        < 9 => dice.Next(1, 30),
        _ => unusualNumbers[dice.Next(unusualNumbers.Length)],
    };

    /// <summary>The row IDs of all tables whose names begin with the feature's name.</summary>
    long[] RowsOf(string matter)
    {
        if (rows.TryGetValue(matter, out var known)) return known;
        var tables = typeof(mall_proto).Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(Iproto)) && type is { IsClass: true, IsAbstract: false } && type.Name.StartsWith(matter, StringComparison.Ordinal));
        return rows[matter] = servers.Host.Server.Run(game => tables.SelectMany(table => IdsOf(game, table)).Distinct().ToArray());
    }

    static IEnumerable<long> IdsOf(Game game, Type type)
    {
        dynamic table = typeof(Game).GetMethod(nameof(Game.Table))!.MakeGenericMethod(type).Invoke(game, [""])!;
        foreach (dynamic row in table._table)
            if (long.TryParse((string)row.id, out var id)) yield return id;
    }
}
