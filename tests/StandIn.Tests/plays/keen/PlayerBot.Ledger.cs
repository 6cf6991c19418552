using System.Globalization;

namespace StandIn.Tests;

// Records how much each activity earns. docs/balance.md has the numbers.
sealed partial class PlayerBot
{
    /// <summary>
    /// The activity for which each request counts. Begin is the prefix of the request's name. Requests that are not listed earn nothing, since they
    /// only exchange one thing for another.
    /// </summary>
    static readonly (string Begin, string Source)[] sources =
    [
        ("explore_", "the road"), ("adventure_", "the towers"), ("limit_", "the Kiln Trial"), ("flexible_", "the Night Market"), ("expedition_", "the Long Way Round"), ("sally_", "errands"),
        ("mirror_", "the arena"), ("group_challenge_", "the Undertown"), ("zombie_", "the Night Watch"), ("farmland_", "the field"), ("fruit_", "the field"), ("sell_", "the field"),
        ("building_", "the works"), ("auto_benefit_", "the Barge"), ("guild_myster_", "the Storm Hunt"), ("guild_", "the guild"), ("friend_", "friends"),
        ("board_girl_", "heroes' wishes"), ("hero_time_", "heroes' wishes"),
        ("month_", "calendars and meals"), ("seven_", "calendars and meals"), ("three_", "calendars and meals"), ("christmas_", "calendars and meals"),
        ("wish_", "calendars and meals"), ("gas_", "calendars and meals"),
        ("linkage_", "the Lamp Pass"), ("novice_", "the fair"), ("special_", "the fair"), ("DAY_TASK", "tasks"), ("WEEK_TASK", "tasks"), ("ACHIEVEMENT", "achievements"),
        ("achieve_", "achievements"),
        ("STAGE", "the story"), ("BRANCH", "the story"), ("step_", "the story"), ("card_", "offers"), ("charge_", "offers"), ("acc_", "offers"), ("mail_", "the post"),
    ];

    static readonly string[] tradeRequests = ["_buy", "_mall"];

    readonly SortedDictionary<string, Gain> gainsBySource = [];
    Dictionary<int, long>? wealth;
    Prices? prices;
    string currentSource = "";

    /// <summary>The earnings from one activity. The field Gold is the value of everything gained, including items, converted to gold.</summary>
    public readonly record struct Gain(long Experience, long Essence, double Gold)
    {
        public static Gain operator +(Gain one, Gain other) => new(one.Experience + other.Experience, one.Essence + other.Essence, one.Gold + other.Gold);
        public static Gain operator -(Gain one, Gain other) => new(one.Experience - other.Experience, one.Essence - other.Essence, one.Gold - other.Gold);
    }

    public Dictionary<string, Gain> Gains => new(gainsBySource);

    /// <summary>The total income of each resource and item so far, including what has been spent.</summary>
    public Dictionary<int, long> Income { get; } = [];

    /// <summary>Sends a request, records what it has earned, and returns the server's responses.</summary>
    async Task<base_message[]> AskAndRecord(base_message request)
    {
        // The requests that start and end a battle are not activities of their own. Their earnings count for the request that has led to the battle.
        if (request is not (battle_start_c2s or battle_result_c2s)) currentSource = SourceOf(request);
        wealth ??= WithRole(Wealth);
        var answers = await player.Ask(request);
        var now = WithRole(Wealth);
        if (currentSource.Length > 0) gainsBySource[currentSource] = gainsBySource.GetValueOrDefault(currentSource) + GainOf(wealth, now);
        foreach (var (thing, count) in now) Income[thing] = Income.GetValueOrDefault(thing) + Math.Max(0, count - wealth.GetValueOrDefault(thing));
        wealth = now;
        return answers;
    }

    /// <summary>Starts a new visit. Resources that have grown since the last visit do not count as earnings of any activity.</summary>
    async Task StartVisit()
    {
        await player.Ask(null);
        wealth = WithRole(Wealth);
    }

    string SourceOf(base_message request)
    {
        var name = request is quest_recv_rewards_c2s claim ? $"{(TASK_TYPE)WithRole(role => role.Task(claim.protoid).type)}" : request.GetType().Name[..^"_c2s".Length];
        return Array.Exists(tradeRequests, name.Contains) ? "" : Array.Find(sources, source => name.StartsWith(source.Begin, StringComparison.Ordinal)).Source ?? "";
    }

    Gain GainOf(Dictionary<int, long> before, Dictionary<int, long> after)
    {
        prices ??= servers.Host.Server.Run(static game => new Prices(game));
        var gold = 0.0;
        foreach (var (thing, count) in after)
        {
            if (count - before.GetValueOrDefault(thing) is > 0 and var more) gold += prices.Of(thing) * more;
        }
        return new Gain(Grown(ResourceTypeDefine.EXPRES), Grown(ResourceTypeDefine.ESSENCE), gold);

        long Grown(int resource) => Math.Max(0, after.GetValueOrDefault(resource) - before.GetValueOrDefault(resource));
    }

    /// <summary>Everything that the player owns. Experience is the total over all levels.</summary>
    static Dictionary<int, long> Wealth(Role role)
    {
        var things = Enumerable.Range(ResourceTypeDefine.GOLD, ResourceTypeDefine.LIMIT_SCORE_SCORE - 1).ToDictionary(static resource => resource, resource => role.Count(resource));
        var levels = role.Game.Table<level_proto>();
        things[ResourceTypeDefine.EXPRES] = Enumerable.Range(1, (int)role[RoleKey.Level] - 1).Sum(passed => (long)levels.FindById(passed)!.lord_exp) + role.Count(ResourceTypeDefine.EXPRES);
        foreach (var item in role.Bag.Items) things[item.Proto] = things.GetValueOrDefault(item.Proto) + item.Count;
        return things;
    }

    public IEnumerable<string> GainRows() => gainsBySource.OrderByDescending(static line => line.Value.Experience).ThenByDescending(static line => line.Value.Essence)
        .Select(static line => string.Create(CultureInfo.InvariantCulture, $"| {line.Key} | {line.Value.Experience} | {line.Value.Essence} | {line.Value.Gold:0} |"));
}
