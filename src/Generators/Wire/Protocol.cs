using System.Collections.Generic;
using System.Linq;

namespace Generators;

/// <summary>All .msg files together, and what only shows when they are seen together.</summary>
internal sealed class Protocol
{
    public readonly List<WireClass> Messages;
    public readonly List<IdRange> Ranges;
    public readonly Problems Problems = new();

    readonly List<WireClass> classes;
    readonly Dictionary<string, WireClass?> byName = new() { [WireTypes.Attribute] = null };

    public Protocol(IEnumerable<MessageFile> files)
    {
        var all = files.ToList();
        classes = all.SelectMany(file => file.Classes).ToList();
        Messages = classes.Where(declared => declared.IsMessage).ToList();
        Ranges = all.SelectMany(file => file.Ranges).ToList();
        CheckNames();
        CheckIds();
        foreach (var declared in classes) CheckFields(declared);
    }

    void CheckNames()
    {
        foreach (var declared in classes)
        {
            if (byName.ContainsKey(declared.Name.Text)) Problems.Add(WireRules.NameTaken, declared.Name, declared.Name);
            else byName.Add(declared.Name.Text, declared);
        }
    }

    void CheckIds()
    {
        for (var i = 1; i < Ranges.Count; i++)
            if (Ranges[i].From <= Ranges[i - 1].To) Problems.Add(WireRules.RangesOverlap, Ranges[i].Place);

        var byId = new Dictionary<uint, WireClass>();
        foreach (var message in Messages)
        {
            if (byId.TryGetValue(message.Id, out var other)) Problems.Add(WireRules.IdTaken, message.Number, message.Id, other.Name);
            else byId.Add(message.Id, message);
            if (message.IsReceived && !Ranges.Any(range => message.Id >= range.From && message.Id <= range.To))
                Problems.Add(WireRules.OutsideRanges, message.Number, message.Id);
        }
    }

    void CheckFields(WireClass declared)
    {
        var names = new HashSet<string> { declared.Name.Text };
        foreach (var field in declared.Fields)
        {
            if (!names.Add(field.Name.Text)) Problems.Add(WireRules.NameTaken, field.Name, field.Name);
            if (!field.IsRecord) continue;
            if (!byName.TryGetValue(field.Element, out var record) || record is { IsMessage: true })
                Problems.Add(WireRules.UnknownType, field.Type, field.Type);
            else if (!field.IsList && Holds(record, declared, []))
                Problems.Add(WireRules.Endless, field.Name, declared.Name);
        }
    }

    /// <summary>Whether creating the one creates the other.</summary>
    bool Holds(WireClass? holder, WireClass held, HashSet<WireClass> seen)
    {
        if (holder is null || !seen.Add(holder)) return false;
        if (holder == held) return true;
        return holder.Fields.Any(field => field.IsRecord && !field.IsList
            && byName.TryGetValue(field.Element, out var record) && Holds(record, held, seen));
    }
}
