using System.Collections;
using System.Globalization;
using System.Reflection;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>Lists everything that a client's managers know, with one line per value.</summary>
static class ClientState
{
    const int MaxDepth = 7;

    /// <summary>Managers that are left out, since their state depends on what is on the screen.</summary>
    static readonly string[] excludedManagers =
    [
        "EventCenter", "FlyWord", "Head", "PopWindow", "Sound", "BuildingCity", "CommandBufferShadow", "Model", "Camera", "Scene", "UI", "Effect", "NetWork", "AnimationInstancing", "MapLine",
        "Loading", "HttpClient", "MessagePump", "Scheduler", "Shadow", "Asset", "Resource", "Path", "GameProto", "GuildTerritoryCity", "Dialog", "LoadWeb", "Preload", "Login", "ServerList", "Language",
        "AutoSet", "SmallTips", "Tips", "BroadCast", "Chat", "HomeNews", "DropMenu", "ServerDataTime",
    ];

    /// <summary>Fields that are not compared between two clients: listeners, and times and offers that each client counts from its own start.</summary>
    static readonly string[] excludedFields =
    [
        "m_listenerDict", "m_loopAdd", "m_loopDel", "end", "nowtime", "m_nowtime", "p_leftsec", "m_left_sec", "m_sectofinish", "Offer", "sendmestime", "LastHeroTaskRemoval", "p_offline_time", "p_online",
    ];

    static readonly string[] excludedNamespaces = ["System", "Engine", "MoonSharp"];

    public static HashSet<string> Now()
    {
        HashSet<string> lines = [];
        foreach (var manager in Global.m_managerList!.Where(static manager => !excludedManagers.Any(view => manager.GetType().Name.StartsWith(view, StringComparison.Ordinal))).ToArray())
            foreach (var field in Fields(manager.GetType())) AddLines(lines, $"{manager.GetType().Name}.{FieldNameOf(field)}", field.GetValue(manager), 0);
        return lines;
    }

    static void AddLines(HashSet<string> lines, string where, object? value, int depth)
    {
        if (value is null || depth > MaxDepth) return;
        if (IsSimpleValue(value)) lines.Add($"{where} = {Text(value, depth)}");
        else if (IsExcluded(value)) return;
        else if (value is IDictionary pairs)
            foreach (DictionaryEntry pair in pairs) AddLines(lines, $"{where}[{Text(pair.Key, depth)}]", pair.Value, depth + 1);
        else if (value is IEnumerable list)
            foreach (var each in list) lines.Add($"{where} has {Text(each, depth + 1)}");
        else
            foreach (var field in Fields(value.GetType())) AddLines(lines, $"{where}.{FieldNameOf(field)}", field.GetValue(value), depth + 1);
    }

    static string Text(object? value, int depth)
    {
        if (value is null || depth > MaxDepth) return "";
        if (IsSimpleValue(value)) return Convert.ToString(value, CultureInfo.InvariantCulture)!;
        if (IsExcluded(value)) return "";
        if (value is IDictionary pairs)
            return $"[{string.Join(' ', pairs.Keys.Cast<object>().Select(key => $"{Text(key, depth)}:{Text(pairs[key], depth + 1)}").Order())}]";
        if (value is IEnumerable list) return $"[{string.Join(' ', list.Cast<object?>().Select(each => Text(each, depth + 1)))}]";
        var fields = Fields(value.GetType()).Select(field => (Name: FieldNameOf(field), Text: Text(field.GetValue(value), depth + 1)));
        return $"{{{string.Join(' ', fields.Where(static each => each.Text.Length > 0).Select(static each => $"{each.Name}:{each.Text}"))}}}";
    }

    static bool IsSimpleValue(object value) => value is string or decimal || value.GetType() is { IsPrimitive: true } or { IsEnum: true };

    /// <summary>Whether a value is not part of the client's state, such as a visible object, a callback or a table row.</summary>
    static bool IsExcluded(object value) =>
        value is Node or Component or Delegate or IBaseManager or Iproto || IsRow(value.GetType().Name) || value is not IEnumerable && excludedNamespaces.Any($"{value.GetType().Namespace}".StartsWith);

    static bool IsRow(string type) => type.EndsWith("_protoItem", StringComparison.Ordinal) || type.EndsWith("configItem", StringComparison.Ordinal);

    static string FieldNameOf(FieldInfo field) => field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name;

    static IEnumerable<FieldInfo> Fields(Type type)
    {
        for (var each = type; each is not null && each != typeof(object) && each != typeof(IBaseManager); each = each.BaseType)
            foreach (var field in each.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .Where(static field => !excludedFields.Contains(FieldNameOf(field)))) yield return field;
    }
}
