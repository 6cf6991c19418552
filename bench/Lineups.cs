using static Shared.AttrKeyDefine;

namespace Bench;

/// <summary>Creates random battles with heroes from the game's tables, for benchmarks and tests.</summary>
static class Lineups
{
    const int Thousand = 1000;

    /// <summary>Creates a battle against one to three waves of monsters, or a duel against another player's team.</summary>
    public static BattleData Draw(Random random, bool isDuel = false)
    {
        var data = new BattleData();
        byte[] key = [(byte)random.Next(256), (byte)random.Next(256), (byte)random.Next(256)];
        team_bdata[] waves = isDuel ? [Team(random, 2, 2, random.Next(1, 5), 2000)]
            : [.. Enumerable.Range(0, random.Next(1, 4)).Select(wave => Team(random, 2, 0, random.Next(1, 6), 1000 * (wave + 2)))];
        data.initBattle(1, [Team(random, 1, 1, random.Next(1, 5), 1000)], waves, key, null, null, null, null, 0, 0, null);
        return data;
    }

    static team_bdata Team(Random random, int index, long role, int count, int firstId)
    {
        var rows = servant_hero_proto.Instance._table;
        var members = Enumerable.Range(1, Math.Min(count, index == 1 ? 4 : 5)).Select(position => Member(rows[random.Next(rows.Count)], random.Next(1, 41), firstId + position, position, role != 0));
        return Team(index, role, members);
    }

    public static team_bdata Team(int index, long role, IEnumerable<hero_bdata> members) => new(index, role, new display_role(), [.. members], [], 0);

    static hero_bdata Member(servant_hero_protoItem row, int level, int id, int position, bool isHero) =>
        Member(row, level, id, position, isHero ? CreatureDefine.TYPE_PLAYER : CreatureDefine.TYPE_MONSTER, [row.skill_1, row.skill_2, row.skill_3, .. row.specialids], Thousand);

    /// <param name="share">The factor for attack, defence and health, in thousandths. Values above 1,000 simulate the bonuses that heroes earn in
    /// addition to their level.</param>
    public static hero_bdata Member(servant_hero_protoItem row, int level, int id, int position, int type, int[] skills, int share)
    {
        var health = Grown(row.hp, row.addhp) * share / Thousand;
        return BattleMember.Of(id, position, skills, new Dictionary<int, long>
        {
            [ATTR_STATE] = 1, [ATTR_TYPE] = type, [ATTR_LEVEL] = level, [ATTR_PROTOID] = type == CreatureDefine.TYPE_PLAYER ? int.Parse(row.id) : 0, [ATTR_CLOTH_DISPLAYID] = row.resId,
            [ATTR_ATTACK] = Grown(row.power, row.addattack) * share / Thousand, [ATTR_DEFENSE] = Grown(row.defense, row.adddefence) * share / Thousand, [ATTR_HP] = health, [ATTR_HPMAX] = health,
            [ATTR_HIT] = Grown(row.hit, row.addhit), [ATTR_DODGE] = Grown(row.dodge, row.adddodge), [ATTR_CRITICAL] = Grown(row.critica, row.addcritica),
            [ATTR_DECRITICAL] = Grown(row.decritica, row.adddecritica),
            [ATTR_SPEED] = row.speed,
        });

        long Grown(int column, int growth) => column + (long)growth * (level - 1) / Thousand;
    }
}
