using System.Text.Json;
using static Shared.ExpeditionDefine;

namespace Shared;

/// <summary>Generates the sites of the expedition for each difficulty and weekday, with their enemies, from expedition.json.</summary>
[NotForScripts]
public sealed class ExpeditionRows : IRowGenerator
{
    const int IdsPerRoute = 1000, IdsPerDay = 100, MonstersWithBoss = 3, Monsters = 6;
    const int RestSiteScore = 10, FinalSiteScore = 20;

    static readonly SITE_TYPE[] siteTypes =
    [
        SITE_TYPE.NORMAL_BATTLE, SITE_TYPE.NORMAL_BATTLE, SITE_TYPE.NORMAL_BATTLE, SITE_TYPE.REWARD,
        SITE_TYPE.NORMAL_BATTLE, SITE_TYPE.NORMAL_BATTLE, SITE_TYPE.BOSS_BATTLE, SITE_TYPE.FIANLE_SITE,
    ];

    JsonElement source;

    public string File => "expedition.json";

    /// <param name="day">The day of the week, where 1 is Monday.</param>
    /// <param name="index">The site's position in the expedition (counted from 1).</param>
    public static int IdOf(int difficulty, int day, int index) => difficulty * IdsPerRoute + day * IdsPerDay + index;

    public static int RouteOf(int site) => site / IdsPerRoute;

    public static int SiteCount => siteTypes.Length;

    public void Make(JsonElement file, GeneratedRows rows)
    {
        source = file.Clone();
        foreach (var luck in file.GetProperty("luck").EnumerateObject())
            rows.Add("expedition_lucky_proto", luck.Name,
                new { improve = luck.Value.GetProperty("adds").GetInt32(), models = luck.Value.GetProperty("heroes").EnumerateArray().Select(static hero => new[] { hero.GetInt32() }) });
    }

    public void Finish(GeneratedRows rows)
    {
        if (source.ValueKind == JsonValueKind.Undefined) return;
        var days = source.GetProperty("days");
        foreach (var (i, route) in source.GetProperty("routes").EnumerateArray().Index())
        {
            int[][] chest = [[ResourceTypeDefine.EXPEDITION_SCORE, FinalSiteScore], .. route.GetProperty("chest").EnumerateArray()
                .Select(static prize => prize.EnumerateArray().Select(static number => number.GetInt32()).ToArray())];
            rows.Add("expedition_difficulty_proto", i + 1, new { limit = route.GetProperty("heroes").GetInt32(), name = $"EXPEDDITION_DIFFICULTY_{i + 1}", drop_rewards = chest });
            foreach (var (day, enemies) in days.EnumerateArray().Index()) AddSites(rows, i + 1, day + 1, route.GetProperty("level").GetInt32(), enemies, chest);
        }
    }

    static void AddSites(GeneratedRows rows, int difficulty, int day, int level, JsonElement enemies, int[][] chest)
    {
        int[] kinds = [.. enemies.GetProperty("monsters").EnumerateArray().Select(static kind => kind.GetInt32())];
        foreach (var (i, type) in siteTypes.Index())
        {
            var id = IdOf(difficulty, day, i + 1);
            var isFight = type is SITE_TYPE.NORMAL_BATTLE or SITE_TYPE.BOSS_BATTLE;
            rows.Add("expedition_site_proto", id, new
            {
                difficulty, type = (int)type, outpostId = isFight ? ModeStages.IdOf(BattleType.EXPEDITION, id) : 0, rewards = type == SITE_TYPE.REWARD ? RestSiteScore : 0,
                final_rewards = type == SITE_TYPE.FIANLE_SITE ? chest : [], index = i + 1, datenum = day,
            });
            if (type == SITE_TYPE.BOSS_BATTLE)
                ModeStages.Add(rows, BattleType.EXPEDITION, id, level, MonstersWithBoss, enemies.GetProperty("boss").GetInt32(), kinds[0]);
            // In the second half of the expedition, an elite monster leads the enemies.
            else if (isFight) ModeStages.Add(rows, BattleType.EXPEDITION, id, level, Monsters,
                kinds[i % kinds.Length] + (i > siteTypes.Length / 2 ? MonsterRows.EliteOffset : 0), kinds[(i + 1) % kinds.Length]);
        }
    }
}
