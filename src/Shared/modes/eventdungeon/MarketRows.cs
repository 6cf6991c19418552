using System.Text.Json;

namespace Shared;

/// <summary>Generates the sites of the event dungeon from market.json.</summary>
[NotForScripts]
public sealed class MarketRows : IRowGenerator
{
    const int DungeonId = 1, Stamina = 6, Monsters = 6, MonstersWithBoss = 3, LateLevelBonus = 30;

    JsonElement source;

    public string File => "market.json";

    public void Make(JsonElement file, GeneratedRows rows) => source = file.Clone();

    public void Finish(GeneratedRows rows)
    {
        if (source.ValueKind == JsonValueKind.Undefined) return;
        var (monsters, skills) = (source.Numbers("monsters"), source.Numbers("skills"));
        var last = 2 * skills.Length;
        for (var site = 1; site <= last; site++)
        {
            var (isLate, number) = (site > skills.Length, (site - 1) % skills.Length + 1);
            var id = DungeonId * 100 + site;
            rows.Add("flexible_ins_site_proto", id, new
            {
                name = $"MARKET_{DungeonId * 100 + number}_NAME", own_Id = DungeonId, difficulty = isLate ? 2 : 1,
                cost_phy = Stamina, pre_id = site == 1 ? 0 : id - 1, nex_id = site == last ? 0 : id + 1,
                battle_outpostId = ModeStages.IdOf(BattleType.FLEXIBLE, id), skillId = skills[number - 1], dropIds = source.GetProperty("finds"),
            });
            var isLast = number == skills.Length;
            var leader = isLast ? source.GetProperty("boss").GetInt32() : monsters[number % monsters.Length] + MonsterRows.EliteOffset;
            var other = monsters[(number + 1) % monsters.Length];
            ModeStages.Add(rows, BattleType.FLEXIBLE, id, 10 + 3 * number + (isLate ? LateLevelBonus : 0), isLast ? MonstersWithBoss : Monsters, leader, other);
        }
    }
}
