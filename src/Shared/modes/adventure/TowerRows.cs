using System.Text.Json;

namespace Shared;

/// <summary>Generates the towers, their floors and the loan heroes from towers.json.</summary>
[NotForScripts]
public sealed class TowerRows : IRowGenerator
{
    /// <summary>The ID of the first loan hero. The other loan heroes have the IDs that follow. Battles use the same IDs for these heroes.</summary>
    public const int FirstLoanHeroId = 900_001;
    /// <summary>The number of successive floors on which loan heroes are equally strong. After that, they become stronger.</summary>
    public const int FloorsPerHelper = 5;

    const int FloorCount = 20, FloorsPerBoss = 5;
    const int MonstersPerFloor = 6, MonstersWithBoss = 3, MonstersOfTrial = 5;
    const int Stamina = 6, PrizeCount = 2, LastPrizeCount = 10, InitialHealthPermille = 800;
    const int TrialId = 1, MonsterIdsPerKind = 1000, HeroShardOffset = 200_000;

    JsonElement source;

    public string File => "towers.json";

    public void Make(JsonElement file, GeneratedRows rows) => source = file.Clone();

    public void Finish(GeneratedRows rows)
    {
        if (source.ValueKind == JsonValueKind.Undefined) return;
        var top = source.Numbers("top");
        foreach (var tower in source.GetProperty("towers").EnumerateObject())
            AddTower(rows, int.Parse(tower.Name, CultureInfo.InvariantCulture), tower.Value, top);
        AddTrial(rows, source.GetProperty("trial"));
        AddHelpers(rows, source.Numbers("helpers"));
    }

    /// <summary>The level of the loan heroes on a floor, and of the monsters, except on the top floors.</summary>
    static int LevelOf(int floor) => 6 + 2 * floor + floor * floor / 8;

    static void AddTower(GeneratedRows rows, int tower, JsonElement source, int[] topLevels)
    {
        rows.Add("instance_explore_proto", tower, new { name = $"TOWER_{tower}_NAME", icon = $"tower_{source.GetProperty("icon").GetString()}" });
        var monsters = source.Numbers("monsters");
        var bosses = source.Numbers("bosses");
        var heroes = source.Numbers("heroes");
        int[] crowd = [.. source.Numbers("crowd").Select(static kind => kind + MonsterRows.EliteOffset)];
        for (var floor = 1; floor <= FloorCount; floor++)
        {
            var id = tower * 100 + floor;
            var isTop = floor > FloorCount - topLevels.Length;
            var leader = floor % FloorsPerBoss == 0 ? bosses[floor / FloorsPerBoss - 1] : monsters[floor % monsters.Length] + MonsterRows.EliteOffset;
            rows.Add("instance_explore_level_proto", id, new
            {
                name = $"TOWER_{id}_NAME", own_id = tower, index = floor, pre_Id = floor == 1 ? 0 : id - 1,
                showresId = leader, rewards = source.GetProperty(floor > FloorCount / 2 ? "treasures" : "finds"),
                teamskills = source.GetProperty("lessons"), cost_res = Stamina,
                first_rewards = new int[][] { [HeroShardOffset + heroes[floor % heroes.Length], floor == FloorCount ? LastPrizeCount : PrizeCount] },
            });
            var count = floor % FloorsPerBoss == 0 ? MonstersWithBoss : isTop ? 1 + crowd.Length : MonstersPerFloor;
            ModeStages.Add(rows, BattleType.INSTANCE_EXPLORE, id, isTop ? topLevels[^(FloorCount - floor + 1)] : LevelOf(floor), count,
                [leader, .. isTop ? crowd.Take(count - 1) : [monsters[(floor + 1) % monsters.Length]]]);
        }
    }

    static void AddTrial(GeneratedRows rows, JsonElement source)
    {
        rows.Add("limit_explore_proto", TrialId, new { name = $"TRIAL_{TrialId}_NAME", des = $"TRIAL_{TrialId}_DES", icon = "scene_hubKiln" });
        var opens = source.Numbers("opens");
        var monsters = source.Numbers("monsters");
        var bosses = source.Numbers("bosses");
        foreach (var (i, level) in opens.Index())
        {
            var id = TrialId * 100 + i + 1;
            rows.Add("limit_explore_level_proto", id, new
            {
                name = $"TRIAL_{id}_NAME", own_id = TrialId, index = i + 1, pre_Id = i == 0 ? 0 : id - 1, conditionId = level, showresId = bosses[i], rewards = source.GetProperty("finds"),
                teamskills = source.GetProperty("lessons"), cost_res = Stamina,
            });
            // The floor's monsters are as strong as the boss of the exploration level that unlocks the floor. This boss is the first monster in the
            // level's last battle.
            var strength = rows.Find("battle_outpost_proto", level * 100 + 99).GetProperty("monter_pre")[0][0].GetInt32() % MonsterIdsPerKind;
            // Adds more monsters than fit into one wave, so that the fight has at least two. The player can only choose a skill for the team between
            // two waves.
            ModeStages.Add(rows, BattleType.LIMIT_ADVENTURE, id, strength, MonstersOfTrial, bosses[i], monsters[i % monsters.Length]);
        }
    }

    static void AddHelpers(GeneratedRows rows, int[] heroes)
    {
        int[] breaks = [20, 30, 40, 50, 65, 80];
        for (var stretch = 0; stretch < FloorCount / FloorsPerHelper; stretch++)
        {
            var level = LevelOf((stretch + 1) * FloorsPerHelper);
            foreach (var (i, hero) in heroes.Index())
            {
                var (id, row) = (FirstLoanHeroId + stretch * heroes.Length + i, rows.Find("servant_hero_proto", hero));
                var health = row.GetProperty("hp").GetInt32() + row.GetProperty("addhp").GetInt32() * (level - 1) / Units.PerMille;
                rows.Add("dummy_hero_proto", id, new { protoId = hero, level, breaktimes = breaks.Count(limit => limit < level) });
                rows.Add("adventure_assist_proto", id, new
                {
                    name_key = $"HELPER_{hero}_NAME", total_hp = health, init_hp = health * InitialHealthPermille / Units.PerMille, item_protoId = HeroShardOffset + hero,
                });
            }
        }
    }
}
