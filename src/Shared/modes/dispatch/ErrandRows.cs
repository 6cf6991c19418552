using System.Text.Json;

namespace Shared;

/// <summary>Generates the errands of all grades from errands.json. Each grade has the same errands, but higher grades need stronger heroes.</summary>
[NotForScripts]
public sealed class ErrandRows : IRowGenerator
{
    const int ErrandIdsPerGrade = 100, MaxGrade = 9, LevelsPerGrade = 10, Hour = 3600;
    /// <summary>
    /// The recommended strength per hero rises with the player level that unlocks the errand's grade. For the highest grades, it rises even more, so
    /// that players have a reason to equip a second team with robots.
    /// </summary>
    const int ForceAtStart = 500, ForcePerLevel = 45, ForcePerMasterGrade = 800;

    /// <summary>The usual rewards. An errand brings one of these resources.</summary>
    public static readonly int[] Goods =
        [ResourceTypeDefine.ALPHA, ResourceTypeDefine.ESSENCE, ResourceTypeDefine.BETA, ResourceTypeDefine.ELECTOR, ResourceTypeDefine.GAMMA];

    /// <summary>
    /// From this grade on, players have plenty of the usual goods. Errands therefore bring gold or, if they are long enough, materials for
    /// breakthroughs.
    /// </summary>
    const int AdvancedGrade = 5;
    /// <summary>From this grade on, the longest errands bring the best materials.</summary>
    const int MasterGrade = 7;
    const int MinHoursForMaterials = 6, MinHoursForBestMaterials = 8;

    static readonly int[] fineMaterials = [Things.FineWhetstone, Things.SteelRivet, Things.ClearLampBead], bestMaterials = [Things.StarWhetstone, Things.StarRivet, Things.StarLampBead];

    public string File => "errands.json";

    /// <summary>Returns the reward that replaces the usual goods, and its count. Null if the grade is too low for such a reward.</summary>
    public static (int Thing, int Count)? PrizeOf(int grade, int kind, int hours) =>
        grade < AdvancedGrade ? null
        : hours < MinHoursForMaterials ? (ResourceTypeDefine.GOLD, 2 * hours)
        : hours < MinHoursForBestMaterials || grade < MasterGrade ? (fineMaterials[kind / 2 % fineMaterials.Length], 1)
        : (bestMaterials[kind / 2 % bestMaterials.Length], grade < MaxGrade ? 1 : 2);

    public static int IdOf(int grade, int kind) => grade * ErrandIdsPerGrade + kind;

    public static int GradeOf(int id) => id / ErrandIdsPerGrade;

    public static int KindOf(int id) => id % ErrandIdsPerGrade;

    public static int GradeFor(int level) => Math.Clamp(level / LevelsPerGrade, 0, MaxGrade);

    public static IEnumerable<int> Kinds(sally_data_proto table) => table._table.Select(static row => KindOf(row.Number)).Distinct();

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var errand in file.EnumerateObject())
        {
            var kind = int.Parse(errand.Name, CultureInfo.InvariantCulture);
            var hours = errand.Value.GetProperty("hours").GetInt32();
            var heroes = errand.Value.GetProperty("heroes").GetInt32();
            for (var grade = 0; grade <= MaxGrade; grade++)
            {
                rows.Add("sally_data_proto", IdOf(grade, kind), new
                {
                    name = $"ERRAND_{kind}_NAME", star = heroes + (hours > 4 ? 1 : 0), icon = "errand_" + errand.Value.GetProperty("place").GetString(),
                    recommend_fight = heroes * (ForceAtStart + ForcePerLevel * LevelsPerGrade * grade + ForcePerMasterGrade * Math.Max(0, grade - MasterGrade)),
                    costres = hours, costtime = hours * Hour, limit_nums = heroes,
                });
            }
        }
    }
}
