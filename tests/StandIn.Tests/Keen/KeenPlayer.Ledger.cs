using System.Globalization;
using Client;

namespace StandIn.Tests;

// What each thing that he does is worth. docs/balance.md has the numbers.
sealed partial class KeenPlayer
{
    readonly SortedDictionary<string, (long Experience, long Essence)> ledger = [];
    string doing = "";

    /// <summary>The answers of the servers.</summary>
    async Task<base_message[]> Hear(base_message request)
    {
        // A battle belongs to what led into it.
        if (request is not (battle_start_c2s or battle_result_c2s)) doing = NameOf(request);
        var before = See(Wealth);
        var answers = await player.Ask(request);
        var after = See(Wealth);
        var (experience, essence) = ledger.GetValueOrDefault(doing);
        ledger[doing] = (experience + after.Experience - before.Experience, essence + Math.Max(0, after.Essence - before.Essence));
        return answers;
    }

    string NameOf(base_message request) => request is quest_recv_rewards_c2s claim ? $"{(TASK_TYPE)See(role => role.Task(claim.protoid).type)}" : request.GetType().Name[..^"_c2s".Length];

    static (long Experience, long Essence) Wealth(Role role)
    {
        var levels = role.Game.Table<level_proto>();
        var level = (int)role[RoleKey.Level];
        return (Enumerable.Range(1, level - 1).Sum(passed => (long)levels.FindById(passed)!.lord_exp) + role.Count(ResourceTypeDefine.EXPRES), role.Count(ResourceTypeDefine.ESSENCE));
    }

    /// <summary>Where experience and essence have come from so far, the greatest first.</summary>
    public IEnumerable<string> Ledger() => ledger.Where(static line => line.Value != default).OrderByDescending(static line => line.Value.Experience).ThenByDescending(static line => line.Value.Essence)
        .Select(static line => string.Create(CultureInfo.InvariantCulture, $"| {line.Key} | {line.Value.Experience} | {line.Value.Essence} |"));
}
