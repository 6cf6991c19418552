using System.Text.Json;

namespace Shared;

/// <summary>
/// Generates the crates that the calendar, the fair and weekly tasks give. Rows of rewards name the smallest crate. The servers replace it with the one
/// for the player's level, so that daily rewards keep their value.
/// </summary>
[NotForScripts]
public sealed class CrateRows : IRowGenerator
{
    public const int SmallestCrate = 7201;

    /// <summary>The contents grow as fast as the cost of a hero's level, from this level on.</summary>
    const int GrowthStart = 20;
    const int LevelsPerCrate = 5, Rounding = 10;

    JsonElement contents;

    public string File => "crates.json";

    /// <summary>Returns the ID of the crate for a player's level.</summary>
    public static int CrateFor(long playerLevel) => SmallestCrate + (int)Math.Max(0, playerLevel - GrowthStart) / LevelsPerCrate;

    public void Make(JsonElement file, GeneratedRows rows) => contents = file.GetProperty("contents").Clone();

    public void Finish(GeneratedRows rows)
    {
        if (contents.ValueKind == JsonValueKind.Undefined) return;
        for (var level = GrowthStart; level <= HeroRows.LastLevel; level += LevelsPerCrate)
        {
            var id = CrateFor(level);
            rows.Add("item_proto", id, new
            {
                called = id == SmallestCrate ? "SupplyCrate" : $"SupplyCrate{level}", name = "SUPPLY_CRATE_NAME", simple_des = "SUPPLY_CRATE_DES", des = "SUPPLY_CRATE_DES",
                type = (int)ItemDefine.ItemType.CHOOSEBOX, quality = 4, starlevel = 4, icon = "thing_crate", iscanuse = 1,
                use_param = contents.EnumerateArray().Select(each => new[] { each[0].GetInt32(), each[1].GetInt32() * CostOf(level) / CostOf(GrowthStart) / Rounding * Rounding }),
            });
        }

        int CostOf(int level) => rows.Find("level_proto", level).GetProperty("hero_exp").GetInt32();
    }
}
