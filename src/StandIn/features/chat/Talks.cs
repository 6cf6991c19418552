using System.Text;

namespace StandIn;

/// <summary>The chat: public, in guilds and groups, and between two players.</summary>
public sealed class Talks(Game game) : IFeature
{
    const int TooFastError = 66, PlayerIsBlocked = 64;
    const int MaxSavedLines = 25;

    /// <summary>
    /// The number of a player's messages that may arrive in the same second. A bad connection can delay several messages and then deliver them
    /// together.
    /// </summary>
    const int MaxBurstMessages = 5;

    /// <summary>The maximum number of private talks per role. This is more than the maximum number of friends and contacts.</summary>
    const int MaxTalks = 120;

    /// <summary>The old chat messages sent at login must fit into the login message even if it is not compressed.</summary>
    const int MaxHistoryBytes = 40_000;
    /// <summary>The size of a chat message without its text.</summary>
    const int MessageOverheadBytes = 60;

    public void Register(Routes on)
    {
        on.Msg<chat_c2s>(Say);
        // Accepts voice recordings without saving them. Their text arrives as a separate chat message.
        on.Web("/voice", static _ => "ok");
    }

    /// <summary>Sends the latest messages, including those that arrived while the player was away.</summary>
    public void OnLogin(Role role)
    {
        var talks = role.State<PrivateTalks>().Talks;
        role.Send(new chat_info_init_s2c(
            [.. TrimHistory(HistoryOf(role)).Select(line => ToWire(game, line))],
            [.. talks.Where(talk => IsListed(role, talk.Key))
                .Select(talk => new chat_private_role(role.Id, game.Role(talk.Key).Display(), talk.Value.Lines[^1].Time, (byte)(talk.Value.IsUnread ? 0 : 1)))]));
        foreach (var talk in talks.Values) talk.IsUnread = false;
    }

    /// <summary>Clients only list conversations with friends and recent chat partners.</summary>
    static bool IsListed(Role role, long partner) =>
        role.RelationshipWith(partner, FriendType.FRIEND) is not null || role.RelationshipWith(partner, FriendType.STRANGER) is not null;

    public void RemoveRole(Role role)
    {
        game.Store.Get<Room>(World).Lines.RemoveAll(line => line.From == role.Id);
        foreach (var partner in role.State<PrivateTalks>().Talks.Keys.Where(static partner => !BotPlayers.Is(partner)))
            game.Role(partner).State<PrivateTalks>().Talks.Remove(role.Id);
    }

    const string World = "rooms/world";

    IEnumerable<Line> HistoryOf(Role role) => game.Store.Get<Room>(World).Lines.Where(line => !role.HasBlocked(line.From))
        .Concat(role.State<PrivateTalks>().Talks.Where(talk => IsListed(role, talk.Key)).SelectMany(static talk => talk.Value.Lines));

    static Line[] TrimHistory(IEnumerable<Line> past)
    {
        Line[] lines = [.. past.OrderBy(static line => line.Time)];
        var (from, room) = (lines.Length, MaxHistoryBytes);
        while (from > 0 && (room -= MessageOverheadBytes + Encoding.UTF8.GetByteCount(lines[from - 1].Text)) >= 0) from--;
        return lines[from..];
    }

    void Say(Role role, chat_c2s ask)
    {
        var text = PlayerTexts.CleanUp(ask.msginfo);
        Refusal.If(text.Length == 0 || Engine.UIInput.WeightOf(text) > ChatDefine.MAX_ENGINPUT_NUM, Refusal.InvalidText);
        var voice = role.State<MessageRate>();
        var spoken = Math.Max(voice.RateLimitTime, game.Now - MaxBurstMessages) + 1;
        Refusal.If(spoken > game.Now, TooFastError);
        voice.RateLimitTime = spoken;
        role.Report(PlayerAction.SentChatMessage);
        var line = new Line { Channel = ask.type, From = role.Id, Text = text, Time = game.Now };
        switch ((ChatChannelType)ask.type)
        {
            case ChatChannelType.WORLD:
                PostInPublic(game, line);
                BotChat.ReplyInPublic(role, line.Text);
                break;
            case ChatChannelType.PRIVATE:
                Whisper(role, ask.roleid, line);
                break;
            case ChatChannelType.GUILD or ChatChannelType.TEAM:
                var members = role.Circle((ChatChannelType)ask.type)?.Members(role) ?? [];
                Refusal.If(members.Count == 0, Refusal.Failed);
                Send(game, members, line);
                break;
            default:
                throw new Refusal(Refusal.Failed);
        }
    }

    internal static void PostInPublic(Game game, Line line)
    {
        var lines = game.Store.Get<Room>(World).Lines;
        lines.Add(line);
        if (lines.Count > MaxSavedLines) lines.RemoveAt(0);
        Send(game, Listeners(game), line);
    }

    internal static IEnumerable<long> Listeners(Game game) => Presence.Of(game).LastOnlineTimes.Keys.Where(id => game.Role(id).IsActive).ToArray();

    /// <summary>Saves a private message for both players and sends it. Adds the players to each other's contacts.</summary>
    void Whisper(Role role, long to, Line line)
    {
        Refusal.If(to == role.Id || !game.Registry.Roles.ContainsValue(to), Refusal.Failed);
        Refusal.If(role.IsBlocked(to), PlayerIsBlocked);
        line.To = to;
        Receive(role, to, line);
        if (BotPlayers.Is(to)) BotChat.ReplyTo(role, to, line.Text);
        else Receive(game.Role(to), role.Id, line);
    }

    internal static void Receive(Role role, long partner, Line line)
    {
        role.AddRelationship(partner, FriendType.STRANGER);
        SaveLine(role, partner, line);
        role.Send(new chat_s2c(ToWire(role.Game, line)));
    }

    internal static void ReceiveBotReply(Role role, long bot, string text)
    {
        if (!role.HasBlocked(bot))
            Receive(role, bot, new Line { Channel = (int)ChatChannelType.PRIVATE, From = bot, To = role.Id, Text = text, Time = role.Game.Now });
    }

    static void SaveLine(Role role, long partner, Line line)
    {
        var talks = role.State<PrivateTalks>().Talks;
        if (!talks.TryGetValue(partner, out var talk)) talks[partner] = talk = new();
        talk.Lines.Add(line);
        if (talk.Lines.Count > MaxSavedLines) talk.Lines.RemoveAt(0);
        talk.IsUnread |= line.From == partner && !role.IsActive;
        if (talks.Count <= MaxTalks) return;
        // If there are too many conversations, removes an old one. Conversations in which the role has never written are removed first. The current
        // conversation always stays.
        var others = talks.Where(each => each.Key != partner);
        talks.Remove(others.OrderBy(each => each.Value.Lines.Exists(talkLine => talkLine.From == role.Id)).ThenBy(static each => each.Value.Lines[^1].Time).First().Key);
    }

    static void Send(Game game, IEnumerable<long> listeners, Line line)
    {
        var message = new chat_s2c(ToWire(game, line));
        foreach (var listener in listeners.Where(static id => !BotPlayers.Is(id)).Select(game.Role).Where(role => !role.HasBlocked(line.From)))
            listener.Send(message);
    }

    static chat_info ToWire(Game game, Line line) => new(line.Channel, line.To, game.Role(line.From).Display(), line.Text, 0, line.Time);
}

public sealed class Line
{
    public int Channel;
    public long From, To;
    public string Text = "";
    public int Time;
}

public sealed class Room
{
    public List<Line> Lines = [];
}

public sealed class PrivateTalks
{
    public SortedDictionary<long, Talk> Talks = [];

    public sealed class Talk
    {
        public List<Line> Lines = [];
        /// <summary>Whether the partner has written while the role was offline.</summary>
        public bool IsUnread;
    }
}

[SavedAs("Voice")]
public sealed class MessageRate
{
    /// <summary>
    /// Limits each player to one message per second on average. Each message moves this Unix time forward by one second, and is refused if the result
    /// would be in the future. After a pause, the time starts a few seconds in the past, so that the player can send several messages in a row.
    /// </summary>
    [JsonPropertyName("Last")] public int RateLimitTime;
}
