using System.Text.RegularExpressions;

namespace StandIn;

/// <summary>Chat messages of simulated players, who answer players and post news.</summary>
public sealed partial class BotChat(Game game) : IFeature
{
    const int Pause = 120;
    const int MinReplySeconds = 3, MaxReplySeconds = 9;
    const string GossipDocument = "gossip";

    /// <summary>
    /// Rows of broadcast_proto with chat lines about a hero met, an item found or a level reached. The first three are in the first person. The
    /// others are announcements.
    /// </summary>
    const int HeroMetLine = 1, ItemFoundLine = 2, LevelReachedLine = 3, HeroMetNews = 11, ItemFoundNews = 12, LevelReachedNews = 13;

    /// <summary>The first row of each group of chat lines: small talk, answers to greetings, answers to questions, and other answers.</summary>
    const int FirstSmallTalk = 21, FirstGreetingReply = 51, FirstQuestionReply = 61, FirstOtherReply = 71;
    static readonly int[] newsItems = [Things.LanternAmulet, Things.CompassAmulet, Things.WhistleAmulet, Things.Mangle, Things.OrganGrinder, Things.Whetstone, Things.HoneyCake, Things.GateKeeper];

    /// <summary>Runs after the friends feature, whose data it changes: an answer may add the simulated player to the role's contacts.</summary>
    public int Order => 110;

    public void CatchUp(Role role)
    {
        foreach (var reply in role.State<Replies>().PendingReplies.FindAll(reply => reply.Time <= game.Now))
        {
            role.State<Replies>().PendingReplies.Remove(reply);
            if (reply.BroadcastRow == 0) Talks.ReceiveBotReply(role, reply.From, reply.Text);
            else Announce(game, new system_broadcast_s2c(reply.BroadcastRow, [], game.Role(reply.From).Display()));
        }
        if (game.Request is { IsPoll: true }) PostGossip();
    }

    /// <summary>Schedules an answer to a private message. Simulated players need a moment to type.</summary>
    internal static void ReplyTo(Role role, long bot, string text)
    {
        if (role.State<Replies>().PendingReplies.Exists(reply => reply.From == bot && reply.BroadcastRow == 0)) return;
        ScheduleReply(role, new Reply { From = bot, Text = role.Game.Table<broadcast_proto>(role.Account.LanguageCode()).FindById(LineFor(role, text))!.message });
    }

    /// <summary>Lets a simulated player answer a public message after a moment, unless another player who could answer is online.</summary>
    internal static void ReplyInPublic(Role role, string text)
    {
        var game = role.Game;
        if (role.State<Replies>().PendingReplies.Exists(static reply => reply.BroadcastRow > 0) || Talks.Listeners(game).Any(listener => listener != role.Id))
            return;
        long[] near = [.. BotPlayers.All(game).Where(id => !role.IsBlocked(id))];
        if (near.Length == 0) return;
        // Postpones the next news from simulated players, so that none appears between the message and its answer.
        game.Store.GetDeferred<GossipHistory>(GossipDocument).LastPostTime = game.Now;
        ScheduleReply(role, new Reply { From = Game.Any(near), BroadcastRow = LineFor(role, text) });
    }

    static void ScheduleReply(Role role, Reply reply)
    {
        reply.Time = role.Game.Now + GameRandom.Next(MinReplySeconds, MaxReplySeconds);
        role.State<Replies>().PendingReplies.Add(reply);
    }

    /// <summary>
    /// Returns a chat line that suits the text. If there are several, returns the one that the role has not seen for the longest time.
    /// </summary>
    static int LineFor(Role role, string text)
    {
        var replies = role.State<Replies>();
        var line = Lines(role.Game, GreetingPattern().IsMatch(text) ? FirstGreetingReply : text.AsSpan().ContainsAny("?？؟") ? FirstQuestionReply : FirstOtherReply)
            .MinBy(each => replies.SeenOrder.GetValueOrDefault(each));
        replies.SeenOrder[line] = ++replies.SeenLineCount;
        return line;
    }

    static IEnumerable<int> Lines(Game game, int first)
    {
        var rows = game.Table<broadcast_proto>();
        for (var line = first; rows.FindById(line) is not null; line++) yield return line;
    }

    void PostGossip()
    {
        var latest = game.Store.GetDeferred<GossipHistory>(GossipDocument);
        if (game.Now - latest.LastPostTime < Pause) return;
        var isFirst = latest.LastPostTime == 0;
        latest.LastPostTime = game.Now;
        if (isFirst) return;
        var teller = game.Role(BotPlayers.IdOf(GameRandom.Next(BotPlayers.Count))).Display();
        if (!BotPlayers.ExistsIn(game, teller.roleid)) return;
        foreach (var old in latest.RecentLines.Where(recent => game.Now - recent.Value >= Season.Day).ToArray()) latest.RecentLines.Remove(old.Key);
        // Uses each first-person chat line only once a day. Players would notice a repeated line, even if the line named a different hero or item.
        int[] lines = [.. Lines(game, FirstSmallTalk).Concat([HeroMetLine, ItemFoundLine, LevelReachedLine]).Where(line => !latest.RecentLines.ContainsKey($"{line}"))];
        var isOwn = lines.Length > 0 && GameRandom.Next(3) > 0;
        var line = isOwn ? Game.Any(lines) : Game.Any([HeroMetNews, ItemFoundNews, LevelReachedNews]);
        var (type, value) = NewsOf(line, teller);
        if (!latest.RecentLines.TryAdd(isOwn ? $"{line}" : $"{line} {value}", game.Now)) return;
        rkv[] what = value == 0 ? [] : [Param(type, value)];
        Announce(game, isOwn ? new system_broadcast_s2c(line, what, teller) : new system_broadcast_s2c(line, [PlayerParam(teller), .. what], new display_role { rolename = "" }));
    }

    (BroadCastDefine.BroadCastType Type, int Value) NewsOf(int line, display_role teller) => line switch
    {
        HeroMetLine or HeroMetNews => (BroadCastDefine.BroadCastType.HERO, Game.Any(AvailableHeroes).Number),
        ItemFoundLine or ItemFoundNews => (BroadCastDefine.BroadCastType.ITEM_PROTOID, Game.Any(newsItems)),
        LevelReachedLine or LevelReachedNews => (BroadCastDefine.BroadCastType.NUM, teller.rolelevel),
        _ => default,
    };

    servant_hero_protoItem[] AvailableHeroes => [.. game.Table<servant_hero_proto>()._table.Where(static row => row.Isopen == 1)];

    /// <summary>Sends a message to all online players who have not blocked its sender.</summary>
    internal static void Announce(Game game, system_broadcast_s2c broadcast)
    {
        foreach (var listener in Talks.Listeners(game).Select(game.Role).Where(role => !role.HasBlocked(broadcast.caster.roleid))) listener.Send(broadcast);
    }

    internal static rkv PlayerParam(display_role role) => new((int)BroadCastDefine.BroadCastType.ROLE,
    [
        kvobject.Of(BroadCastDefine.SYSTEM_BROAD_TYPE_KEY_DEFAULT_INT64, role.roleid),
        new kvobject { key = BroadCastDefine.SYSTEM_BROAD_TYPE_KEY_DEFAULT_STRING, value = role.rolename },
    ]);

    internal static rkv Param(BroadCastDefine.BroadCastType type, int value) =>
        new((int)type, [kvobject.Of(BroadCastDefine.SYSTEM_BROAD_TYPE_KEY_DEFAULT_INT, value)]);

    [GeneratedRegex(@"^\W*((hello|hi|hey|good (morning|day|evening)|hallo|hola|ciao|salut|bonjour|olá|merhaba|привет)\b|你好|こんにちは|안녕)", RegexOptions.IgnoreCase)]
    private static partial Regex GreetingPattern();

    public sealed class GossipHistory
    {
        [JsonPropertyName("Last")] public int LastPostTime;
        /// <summary>
        /// The chat lines of the last 24 hours, each with the time when it was posted. A line is not posted again while it is in this list.
        /// </summary>
        [JsonPropertyName("Said")] public SortedDictionary<string, int> RecentLines = [];
    }

    public sealed class Replies
    {
        [JsonPropertyName("Count")] public int SeenLineCount;
        /// <summary>The order in which the role last saw each chat line, by row ID. Lines with a higher number were seen more recently.</summary>
        [JsonPropertyName("Heard")] public SortedDictionary<int, int> SeenOrder = [];
        [JsonPropertyName("Due")] public List<Reply> PendingReplies = [];
    }

    public sealed class Reply
    {
        public long From;
        public int Time;
        public string Text = "";
        /// <summary>The row of broadcast_proto for a public answer, which clients show in their own language. 0 for private answers.</summary>
        [JsonPropertyName("Line")] public int BroadcastRow;
    }
}
