using System.Text.Json;

namespace Shared;

/// <summary>Generates the table rows for the facilities that a guild can build on its territory, and for the costs of their levels.</summary>
[NotForScripts]
public sealed class LandRows : IRowGenerator
{
    const int MaxLevel = 5;
    /// <summary>The highest possible sum of the levels on a plot and its six neighbours.</summary>
    const int MaxLevelSum = 7 * MaxLevel;
    const int CostPerLevel = 20, FirstModel = 230_000;

    /// <summary>
    /// The bonuses for guarding a plot with a facility, in thousandths per level of the facility. Neighbouring plots get half of these bonuses.
    /// </summary>
    const int RewardAmountBonus = 250, RewardChanceBonus = 40;

    /// <summary>
    /// The ID of the table row for battles in a raid. The row does not define the enemies' strength, since they are as strong as the attackers.
    /// </summary>
    public const int RaidStage = 10_000_001;
    const int RaidEnemyCount = 6, HardDifficulty = 2;

    public string File => "land.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var kind in file.EnumerateObject())
        {
            var (type, look) = (int.Parse(kind.Name, CultureInfo.InvariantCulture), kind.Value);
            var text = $"FACILITY_{type}";
            var kit = look.GetProperty("kit").GetString();
            var model = FirstModel + type;
            rows.Add("territory_facility_proto", type, new { name = $"{text}_NAME", des = $"{text}_DES", icon = $"thing_{kit}", modelId = model });
            rows.Add("localization", $"{text}_NAME", look.GetProperty("name"));
            rows.Add("localization", $"{text}_DES", look.GetProperty("says"));
            rows.Add("model_single_config", model, new { type = 4, prefab = $"plots/{kit}" });
            rows.Add("model_config", model, new { main_modelId = model, width = 1000, height = 1000, depth = 1000, scale = look.GetProperty("size").GetSingle() });
            AddLevels(rows, type, look.GetProperty("thing").GetInt32(), look.TryGetProperty("rare", out _));
        }
        rows.Add("battle_outpost_proto", RaidStage, ModeStages.Row(HardDifficulty, RaidEnemyCount));
        for (var levelSum = 1; levelSum <= MaxLevelSum; levelSum++) rows.Add("territory_facility_cost_proto", levelSum, new { cost = CostPerLevel * levelSum });
    }

    static void AddLevels(GeneratedRows rows, int type, int thing, bool isRare)
    {
        var (bonus, step) = isRare ? (GuildTerritoryDefine.GuildTerritoryBonusType_Rate, RewardChanceBonus) : (GuildTerritoryDefine.GuildTerritoryBonusType_Income, RewardAmountBonus);
        for (var level = 1; level <= MaxLevel; level++)
        {
            rows.Add("territory_facility_level_proto", $"{type}_{level}", new
            {
                des = isRare ? $"FACILITY_RARE_{level}" : $"FACILITY_MORE_{level}",
                bonus = new[] { new[] { bonus, thing, step * level } },
                arround_bonus = new[] { new[] { bonus, thing, step * level / 2 } },
            });
        }
    }
}
