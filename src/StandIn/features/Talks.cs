using Client;

namespace StandIn;

/// <summary>What players say: to the world, to their guild or group, and to one another.</summary>
public sealed class Talks(Game game) : IFeature
{
    const int TooFast = 66, Unheard = 64;
    const int Kept = 25;

    public void Register(Routes on) => on.Msg<chat_c2s>(Say);

    /// <summary>What was said while the player was away waits for him.</summary>
    public void Greet(Role role)
    {
        var talks = role.State<PrivateTalks>().Talks;
        role.Send(new chat_info_init_s2c(
            [.. Past(role).OrderBy(static line => line.Time).Select(ToWire)],
            [.. talks.Select(talk => new chat_private_role(role.Id, game.Role(talk.Key).Display(), talk.Value.Lines[^1].Time, (byte)(talk.Value.IsUnread ? 0 : 1)))]));
        foreach (var talk in talks.Values) talk.IsUnread = false;
    }

    public void Forget(Role role)
    {
        game.Store.Get<Room>(World).Lines.RemoveAll(line => line.From == role.Id);
        foreach (var partner in role.State<PrivateTalks>().Talks.Keys.Where(static partner => !Neighbours.Is(partner))) game.Role(partner).State<PrivateTalks>().Talks.Remove(role.Id);
    }

    const string World = "rooms/world";

    IEnumerable<Line> Past(Role role) => game.Store.Get<Room>(World).Lines.Concat(role.State<PrivateTalks>().Talks.Values.SelectMany(static talk => talk.Lines));

    void Say(Role role, chat_c2s ask)
    {
        var text = StringUtils.StripMarks(ask.msginfo).Trim();
        Refusal.If(text.Length == 0 || Engine.UIInput.WeightOf(text) > ChatDefine.MAX_ENGINPUT_NUM, Refusal.WrongText);
        var voice = role.State<Voice>();
        Refusal.If(voice.Last == game.Now, TooFast);
        voice.Last = game.Now;
        var line = new Line { Channel = ask.type, From = role.Id, Text = text, Time = game.Now };
        switch ((ChatChannelType)ask.type)
        {
            case ChatChannelType.WORLD:
                Tell(line);
                break;
            case ChatChannelType.PRIVATE:
                Whisper(role, ask.roleid, line);
                break;
            case ChatChannelType.GUILD or ChatChannelType.TEAM:
                var members = role.Circle((ChatChannelType)ask.type)?.Members(role) ?? [];
                Refusal.If(members.Count == 0, Refusal.Failed);
                Send(members, line);
                break;
            default:
                throw new Refusal(Refusal.Failed);
        }
    }

    /// <summary>The world hears it.</summary>
    void Tell(Line line)
    {
        var lines = game.Store.Get<Room>(World).Lines;
        lines.Add(line);
        if (lines.Count > Kept) lines.RemoveAt(0);
        Send(Listeners(game), line);
    }

    /// <summary>All players who are here.</summary>
    internal static IEnumerable<long> Listeners(Game game) => Presence.Of(game).Seen.Keys.Where(id => game.Role(id).IsHere).ToArray();

    /// <summary>Both keep the talk. Whoever is written to gets to know the other one, if he does not yet.</summary>
    void Whisper(Role role, long to, Line line)
    {
        Refusal.If(to == role.Id || !game.Registry.Roles.ContainsValue(to), Refusal.Failed);
        line.To = to;
        Keep(role, to, line);
        role.Send(new chat_s2c(ToWire(line)));
    }

    void Keep(Role role, long partner, Line line)
    {
        var talks = role.State<PrivateTalks>().Talks;
        if (!talks.TryGetValue(partner, out var talk)) talks[partner] = talk = new();
        talk.Lines.Add(line);
        if (talk.Lines.Count > Kept) talk.Lines.RemoveAt(0);
        talk.IsUnread |= line.From == partner && !role.IsHere;
    }

    void Send(IEnumerable<long> listeners, Line line)
    {
        var said = new chat_s2c(ToWire(line));
        foreach (var listener in listeners.Where(static id => !Neighbours.Is(id))) game.Role(listener).Send(said);
    }

    chat_info ToWire(Line line) => new(line.Channel, line.To, game.Role(line.From).Display(), line.Text, 0, line.Time);
}

public sealed class Line
{
    public int Channel;
    public long From, To;
    public string Text = "";
    public int Time;
}

/// <summary>What was said in one place; the latest is the last.</summary>
public sealed class Room
{
    public List<Line> Lines = [];
}

/// <summary>With whom a role has talked.</summary>
public sealed class PrivateTalks
{
    public SortedDictionary<long, Talk> Talks = [];

    public sealed class Talk
    {
        public List<Line> Lines = [];
        /// <summary>The partner has written while the role was away.</summary>
        public bool IsUnread;
    }
}

/// <summary>When a role spoke last.</summary>
public sealed class Voice
{
    public int Last;
}
