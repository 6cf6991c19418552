using System.Collections.Generic;
using System.Linq;
using System.Threading;
using Microsoft.CodeAnalysis;

namespace Generators;

internal sealed class WireField(Token name, Token type, string note)
{
    public readonly Token Name = name;
    public readonly Token Type = type;
    public readonly string Note = note;
    public readonly bool IsList = type.Text.EndsWith("[]");
    public readonly string ElementType = type.Text.EndsWith("[]") ? type.Text.Substring(0, type.Text.Length - 2) : type.Text;

    public bool IsRecord => !WireTypes.IsPlain(Type.Text) && !WireTypes.IsPlain(ElementType);

    /// <summary>Whether this is a list of lists, which cannot be sent.</summary>
    public bool IsNested => IsList && ElementType.EndsWith("[]");

    public string Member => "this." + Code.Name(Name.Text);
}

/// <summary>A message or a record. Both have fields, but only messages have an ID.</summary>
internal sealed class WireClass(Token name, Token number, uint id, string note)
{
    public readonly Token Name = name;
    public readonly Token Number = number;
    public readonly uint Id = id;
    public readonly string Note = note;

    /// <summary>The earlier message whose fields and handler this one shares.</summary>
    public WireClass? Base;

    readonly List<WireField> own = [];
    public List<WireField> Fields => Base?.Fields ?? own;

    public readonly HashSet<string> Flags = [];

    public WirePacket? Packet;

    public bool IsMessage => Id != 0;
    public bool IsFromServer => IsMessage && Name.Text.EndsWith("_s2c");

    /// <summary>Whether the client can receive the message. The message table only contains such messages.</summary>
    public bool IsReceived => IsFromServer && !Flags.Contains("unreceived");
}

internal sealed class WireEvent(Token name, Token number, ushort id, string note)
{
    public readonly Token Name = name;
    public readonly Token Number = number;
    public readonly ushort Id = id;
    public readonly string Note = note;
    public readonly List<WireField> Fields = [];
}

/// <summary>Describes the generated class that sends a feature's requests and registers the handlers of the feature's manager.</summary>
internal sealed class WirePacket(Token name, string manager)
{
    public readonly Token Name = name;
    public readonly string Manager = manager;
}

/// <summary>A range of message IDs, which the message table looks up in a single switch.</summary>
internal sealed class IdRange(Token token, uint from, uint to)
{
    public readonly Token Place = token;
    public readonly uint From = from;
    public readonly uint To = to;
}

internal sealed class MessageFile
{
    public readonly string Path;
    public readonly List<WireClass> Classes = [];
    public readonly List<WireEvent> Events = [];
    public readonly List<IdRange> Ranges = [];
    public readonly Problems Problems = new();

    WirePacket? packet;

    /// <summary>The fields of the declaration that is being read.</summary>
    List<WireField>? fields;

    public MessageFile(AdditionalText file, CancellationToken cancel)
    {
        Path = file.Path;
        if (file.GetText(cancel) is not { } text) return;
        foreach (var line in Line.Read(file, text)) Add(line);
    }

    void Add(Line line)
    {
        if (line.IsIndented) AddField(line);
        else if (line.First.Text == "message") AddMessage(line);
        else if (line.First.Text == "event") AddEvent(line);
        else if (line.First.Text == "record" && line.Words.Count == 2) AddClass(new WireClass(line.Words[1], default, 0, line.Note));
        else if (line.First.Text == "range") AddRange(line);
        else if (line.First.Text == "packet") SetPacket(line);
        else Problems.Add(WireRules.UnknownLine, line.First, line.First);
    }

    void AddField(Line line)
    {
        if (line.Words.Count != 2 || fields is null)
        {
            Problems.Add(WireRules.WrongField, line.First);
            return;
        }
        if (!Code.IsName(line.First.Text)) Problems.Add(WireRules.WrongName, line.First, line.First);
        else fields.Add(new WireField(line.First, line.Words[1], line.Note));
    }

    void AddMessage(Line line)
    {
        if (line.Words.Count < 3 || !ushort.TryParse(line.Words[1].Text, out var id) || id == 0)
        {
            Problems.Add(WireRules.WrongMessage, line.First);
            return;
        }
        var message = new WireClass(line.Words[2], line.Words[1], id, line.Note) { Packet = packet };
        AddClass(message);
        if (!message.IsFromServer && !message.Name.Text.EndsWith("_c2s")) Problems.Add(WireRules.NoDirection, message.Name, message.Name);
        var hasBase = line.Words.Count > 4 && line.Words[3].Text == ":";
        if (hasBase) SetBase(message, line.Words[4]);
        foreach (var flag in line.Words.Skip(hasBase ? 5 : 3)) AddFlag(message, flag);
    }

    void SetBase(WireClass message, Token name)
    {
        message.Base = Classes.Find(earlier => earlier != message && earlier.IsMessage && earlier.Name.Text == name.Text);
        if (message.Base is null) Problems.Add(WireRules.UnknownBase, name, name);
        fields = null;
    }

    /// <summary>
    /// Adds a flag to a message. By default, a request is signed, and locks the screen while it waits for the response. The flags "nosign" and
    /// "nolock" turn this off. Messages from the server can be "unreceived" (the client cannot decode them, but their IDs are taken) or "unheard"
    /// (the client decodes them, but needs no handler).
    /// </summary>
    void AddFlag(WireClass message, Token flag)
    {
        var fits = message.IsFromServer ? flag.Text is "unreceived" or "unheard" : flag.Text is "nolock" or "nosign";
        if (!fits || !message.Flags.Add(flag.Text)) Problems.Add(WireRules.WrongFlag, flag, flag);
    }

    void AddClass(WireClass added)
    {
        if (!Code.IsName(added.Name.Text)) Problems.Add(WireRules.WrongName, added.Name, added.Name);
        else Classes.Add(added);
        fields = added.Fields;
    }

    void AddEvent(Line line)
    {
        if (line.Words.Count != 3 || !ushort.TryParse(line.Words[1].Text, out var id) || id == 0)
        {
            Problems.Add(EventRules.WrongEvent, line.First);
            return;
        }
        var added = new WireEvent(line.Words[2], line.Words[1], id, line.Note);
        if (!Code.IsName(added.Name.Text)) Problems.Add(WireRules.WrongName, added.Name, added.Name);
        else Events.Add(added);
        fields = added.Fields;
    }

    /// <summary>
    /// Starts a packet, which is a group of messages that the same manager handles. The manager of "GuildPacket" is "GuildManager", unless the line
    /// names a different manager.
    /// </summary>
    void SetPacket(Line line)
    {
        const string ending = "Packet";
        if (line.Words.Count is 2 or 3 && line.Words[1].Text is var name && name.EndsWith(ending) && Code.IsName(name))
            packet = new WirePacket(line.Words[1], line.Words.Count == 3 ? line.Words[2].Text : name.Substring(0, name.Length - ending.Length) + "Manager");
        else
            Problems.Add(WireRules.WrongPacket, line.First);
    }

    void AddRange(Line line)
    {
        if (line.Words.Count == 3 && uint.TryParse(line.Words[1].Text, out var from) && uint.TryParse(line.Words[2].Text, out var to) && from <= to)
            Ranges.Add(new IdRange(line.First, from, to));
        else
            Problems.Add(WireRules.WrongRange, line.First);
    }
}
