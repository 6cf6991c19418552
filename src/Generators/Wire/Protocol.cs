using System.Collections.Generic;
using System.Linq;

namespace Generators;

/// <summary>
/// All .msg files together. Finds errors that only show when the files are compared. Faulty declarations are left out, so that the generated code has
/// no errors of its own.
/// </summary>
internal sealed class Protocol
{
    /// <summary>
    /// Fields must not have these names, because the generated classes have members with the same names. The second list only applies to messages.
    /// </summary>
    static readonly string[] reservedNames = ["encode", "decode", "release", "ToString", "Equals", "GetHashCode", "GetType", "MemberwiseClone", "Finalize"];
    static readonly string[] reservedMessageNames = ["msgid", "MSG_ID", "frompacket", "toPacket", "toByteArray", "writeHead", "decoded", "addMessageListener", "dispatch"];

    public readonly List<MessageFile> Files;
    public readonly List<WireClass> Messages = [];
    public readonly List<IdRange> Ranges;
    public readonly Problems Problems = new();

    readonly Dictionary<string, WireClass?> byName = new() { [WireTypes.Attribute] = null };
    readonly Dictionary<uint, WireClass> byId = [];

    public Protocol(IEnumerable<MessageFile> files)
    {
        Files = files.ToList();
        Ranges = Files.SelectMany(file => file.Ranges).ToList();
        for (var i = 1; i < Ranges.Count; i++)
            if (Ranges[i].From <= Ranges[i - 1].To) Problems.Add(WireRules.RangesOverlap, Ranges[i].Place);

        foreach (var file in Files) file.Classes.RemoveAll(declared => !RegisterName(declared));
        foreach (var declared in Files.SelectMany(file => file.Classes))
        {
            if (declared.IsMessage && RegisterId(declared)) Messages.Add(declared);
            var names = new HashSet<string> { declared.Name.Text };
            declared.Fields.RemoveAll(field => !CheckField(declared, field, names));
        }
    }

    bool RegisterName(WireClass declared)
    {
        if (!byName.ContainsKey(declared.Name.Text))
        {
            byName.Add(declared.Name.Text, declared);
            return true;
        }
        return Problems.Refuse(WireRules.NameTaken, declared.Name, declared.Name);
    }

    bool RegisterId(WireClass message)
    {
        if (byId.TryGetValue(message.Id, out var other)) return Problems.Refuse(WireRules.IdTaken, message.Number, message.Id, other.Name, FreeIds());
        byId.Add(message.Id, message);
        return !message.IsReceived || Ranges.Any(range => message.Id >= range.From && message.Id <= range.To)
            || Problems.Refuse(WireRules.OutsideRanges, message.Number, message.Id, FreeIds());
    }

    /// <summary>Returns some free message IDs, for the text of an error. Returns ranges, since a feature needs several consecutive IDs.</summary>
    string FreeIds()
    {
        const int enough = 3;
        var taken = new HashSet<uint>(Files.SelectMany(file => file.Classes).Where(declared => declared.IsMessage).Select(message => message.Id));
        var free = new List<string>();
        foreach (var range in Ranges)
            for (var id = range.From; id <= range.To && free.Count < enough; id++)
            {
                if (taken.Contains(id)) continue;
                var first = id;
                while (id < range.To && !taken.Contains(id + 1)) id++;
                free.Add(first == id ? $"{id}" : $"{first}-{id}");
            }
        return free.Count == 0 ? "" : $"; free are {string.Join(", ", free)}";
    }

    bool CheckField(WireClass declared, WireField field, HashSet<string> names)
    {
        if (declared.IsMessage && reservedMessageNames.Contains(field.Name.Text)) return Problems.Refuse(WireRules.NameTaken, field.Name, field.Name);
        if (reservedNames.Contains(field.Name.Text) || !names.Add(field.Name.Text)) return Problems.Refuse(WireRules.NameTaken, field.Name, field.Name);
        if (field.IsNested) return Problems.Refuse(WireRules.UnknownType, field.Type, field.Type);
        if (!field.IsRecord) return true;
        if (!byName.TryGetValue(field.ElementType, out var record) || record is { IsMessage: true })
            return Problems.Refuse(WireRules.UnknownType, field.Type, field.Type);
        return field.IsList || !ContainsRecord(record, declared, []) || Problems.Refuse(WireRules.Endless, field.Name, declared.Name);
    }

    /// <summary>
    /// Whether every record of the first class contains a record of the second class, directly or within other records. Lists do not count, since
    /// they can be empty. Used to find records that would contain themselves endlessly.
    /// </summary>
    bool ContainsRecord(WireClass? holder, WireClass held, HashSet<WireClass> seen)
    {
        if (holder is null || !seen.Add(holder)) return false;
        if (holder == held) return true;
        return holder.Fields.Any(field => field.IsRecord && !field.IsList
            && byName.TryGetValue(field.ElementType, out var record) && ContainsRecord(record, held, seen));
    }
}
