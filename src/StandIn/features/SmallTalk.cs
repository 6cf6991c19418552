/*
 * Queues the replies that neighbours owe a player and spreads random news of the town. Heard picks
 * a text and a due time and stores both in the role's Replies; CatchUp sends whatever is due, so a
 * reply waits for the first CatchUp after its time. CatchUp also calls Gossip when the current
 * asker only listens, and one stored time for the whole game keeps the news apart.
 */
using System.Text.RegularExpressions;
using Client;

namespace StandIn;

/// <summary>What neighbours say: they answer whoever writes to them, and tell the town what has happened.</summary>
public sealed partial class SmallTalk(Game game) : IFeature
{
    const int Pause = 45;
    /// <summary>
    /// Random.Next leaves out its upper bound, so the delay is 3 to 8.
    /// </summary>
    const int Shortest = 3, Longest = 9;

    /// <summary>Texts end in a number, from 1.</summary>
    const string Greeting = "NEIGHBOUR_GREETS_", Answer = "NEIGHBOUR_ANSWERS_", Chat = "NEIGHBOUR_SAYS_";

    /// <summary>News of the town: what somebody has found, whom he has met, how far he has come. The first three are told by himself, the others by the town.</summary>
    const int Met = 1, Found = 2, Grown = 3, TownMet = 11, TownFound = 12, TownGrown = 13;
    static readonly int[] finds = [12001, 12003, 12005, 14004, 14007, 9001, 2001, 15003];

    /// <summary>After friends: an answer may make somebody a contact.</summary>
    public int Order => 110;

    public void CatchUp(Role role)
    {
        // FindAll returns a new list, so the loop may remove from Due.
        foreach (var reply in role.State<Replies>().Due.FindAll(reply => reply.Time <= game.Now))
        {
            role.State<Replies>().Due.Remove(reply);
            Talks.Answer(role, reply.From, reply.Text);
        }
        if (game.Asker is { OnlyListens: true }) Gossip();
    }

    /// <summary>Somebody has written to a neighbour, who needs a moment to type.</summary>
    internal static void Heard(Role role, long neighbour, string text)
    {
        var replies = role.State<Replies>();
        // While a reply is pending, further messages to the same neighbour get none of their own.
        if (replies.Due.Exists(reply => reply.From == neighbour)) return;
        // The greeting is tested first: "Hi, how are you?" is greeted, not answered as a question.
        var kind = Hello().IsMatch(text) ? Greeting : text.Contains('?') ? Answer : Chat;
        string[] texts = [.. Texts(role.Game, kind)];
        // Count rises with each reply, so the texts take turns: with 4 texts, neighbour 10 and
        // Count 3 give 13 % 4 = 1. Each kind needs at least one text, or there is nothing to
        // divide by.
        replies.Due.Add(new Reply { From = neighbour, Time = role.Game.Now + Random.Shared.Next(Shortest, Longest), Text = texts[(int)((neighbour + replies.Count++) % texts.Length)] });
    }

    static IEnumerable<string> Texts(Game game, string kind)
    {
        var all = game.Table<localization>();
        // Stops at the first missing number, so a gap hides the texts after it.
        for (var i = 1; all.Find($"{kind}{i}") is { } row; i++) yield return row.word;
    }

    void Gossip()
    {
        var latest = game.Store.GetNote<Gossiping>("gossip");
        if (game.Now - latest.Last < Pause) return;
        var isFirst = latest.Last == 0;
        latest.Last = game.Now;
        // The very first call only sets the time; news can begin a Pause later.
        if (isFirst) return;
        var teller = game.Role(Neighbours.IdOf(Random.Shared.Next(Neighbours.Count))).Display();
        // The time is already set, so an absent teller uses up this turn.
        if (!Neighbours.IsHere(game, teller.roleid)) return;
        var name = Named(teller);
        var (own, town, what) = Random.Shared.Next(3) switch
        {
            0 => (Met, TownMet, Param(BroadCastDefine.BroadCastType.HERO, int.Parse(Game.Any(Guests).id))),
            1 => (Found, TownFound, Param(BroadCastDefine.BroadCastType.ITEM_PROTOID, Game.Any(finds))),
            _ => (Grown, TownGrown, Param(BroadCastDefine.BroadCastType.NUM, teller.rolelevel)),
        };
        // One time in three the town tells it and must name the role; otherwise the teller is the
        // sender and needs no name.
        Announce(game, Random.Shared.Next(3) == 0 ? new system_broadcast_s2c(town, [name, what], new display_role { rolename = "" }) : new system_broadcast_s2c(own, [what], teller));
    }

    servant_hero_protoItem[] Guests => [.. game.Table<servant_hero_proto>()._table.Where(static row => row.Isopen == 1)];

    /// <summary>Tells everybody who is here.</summary>
    internal static void Announce(Game game, system_broadcast_s2c news)
    {
        foreach (var listener in Talks.Listeners(game)) game.Role(listener).Send(news);
    }

    internal static rkv Named(display_role role) => new((int)BroadCastDefine.BroadCastType.ROLE,
    [
        kvobject.Of(BroadCastDefine.SYSTEM_BROAD_TYPE_KEY_DEFAULT_INT64, role.roleid),
        new kvobject { key = BroadCastDefine.SYSTEM_BROAD_TYPE_KEY_DEFAULT_STRING, value = role.rolename },
    ]);

    internal static rkv Param(BroadCastDefine.BroadCastType type, int value) => new((int)type, [kvobject.Of(BroadCastDefine.SYSTEM_BROAD_TYPE_KEY_DEFAULT_INT, value)]);

    [GeneratedRegex(@"^\W*(hello|hi|hey|good (morning|day|evening)|hallo|hola|ciao|salut|bonjour|olá|merhaba|привет|你好|こんにちは|안녕)", RegexOptions.IgnoreCase)]
    private static partial Regex Hello();

    public sealed class Gossiping
    {
        public int Last;
    }

    public sealed class Replies
    {
        public int Count;
        public List<Reply> Due = [];
    }

    public sealed class Reply
    {
        public long From;
        public int Time;
        public string Text = "";
    }
}
