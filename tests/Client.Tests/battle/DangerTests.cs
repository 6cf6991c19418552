using Client.Tests.Windows;

namespace Client.Tests.Battle;

/// <summary>Tests the mark on heroes who are especially suitable for fighting a dangerous group of enemies.</summary>
public sealed class DangerTests : WindowFixture
{
    const int Level = 40, TalentOffset = 10;

    /// <summary>Gives the player one hero of each kind, without any learnt skills.</summary>
    static List<BaseData> OwnAllHeroes()
    {
        var heroes = Heroes.Heroes.SetOwned([.. servant_hero_proto.Instance._table.Where(static row => row.Isopen == 1).Select(static (row, i) => Heroes.Heroes.Of(i + 1, row.Number))]);
        SkillManager.Instance.recv_skill_init_s2c(new skill_init_s2c([.. heroes.Select(static hero =>
            new hero_skill(hero.getValueInt64(AttrKeyDefine.ATTR_ID), [.. ((int[])[1, 2, 3, TalentOffset]).Select(skill => new magic_skill(100 * KindOf(hero) + skill, 1, []))]))]));
        return heroes;
    }

    static int KindOf(BaseData hero) => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID);

    static int StageOf(int leader) => WatchRows.StageOfGroup(1000 * leader + Level);

    /// <param name="leader">The kind of monster that leads the group.</param>
    /// <param name="helps">A hero who has the ability that the game recommends against this leader.</param>
    /// <param name="doesNot">A hero who lacks this ability.</param>
    [Theory]
    [InlineData(125, 50501, 50701)] // Trait "Nimble": accuracy helps. Kestrel aims well, but Brisca does not.
    [InlineData(126, 40301, 30401)] // Trait "Soft": strong hits help. Sigrun strikes hard, but Dag does not.
    [InlineData(130, 40201, 40301)] // Trait "Pack": Morwen burns all enemies at once, but Sigrun hits only one.
    [InlineData(131, 41001, 40201)] // Trait "Hardened": shields or cracked armour help. Hetty gives shields, but Morwen can do neither.
    [InlineData(134, 30401, 30101)] // Trait "Thorns": Dag is sturdy, but Linnet is not.
    [InlineData(137, 40801, 50101)] // Trait "Hardened": Maren cracks armour, but Rowan does not.
    public void Marked_heroes_match_the_advice(int leader, int helps, int doesNot)
    {
        int[] marked = [.. OwnAllHeroes().Where(hero => DangerousFights.IsCounteredBy(hero, StageOf(leader))).Select(KindOf)];
        Assert.Contains(helps, marked);
        Assert.DoesNotContain(doesNot, marked);
        // Only some heroes may have the mark. If most had it, it would be of no use.
        Assert.InRange(marked.Length, 3, servant_hero_proto.Instance._table.Count / 3);
    }

    [Fact]
    public void Every_dangerous_group_has_a_suitable_hero()
    {
        var heroes = OwnAllHeroes();
        int[] stages = [.. battle_outpost_proto.Instance._table.Select(static row => row.Number).Where(DangerousFights.Waits)];
        Assert.NotEmpty(stages);
        Assert.DoesNotContain(stages, stage => !heroes.Exists(hero => DangerousFights.IsCounteredBy(hero, stage)));
    }

    [Theory]
    [InlineData(45, false)]
    [InlineData(70, true)]
    public void Hero_far_below_the_best_ones_is_not_marked(int level, bool isMarked)
    {
        const int kestrel = 50501;
        var heroes = OwnAllHeroes();
        foreach (var hero in heroes)
            Heroes.Heroes.Change(hero.getValueInt64(AttrKeyDefine.ATTR_ID), AttrKeyDefine.ATTR_LEVEL, (short)(KindOf(hero) == kestrel ? level : 85));
        Assert.Equal(isMarked, DangerousFights.IsCounteredBy(heroes.Single(static hero => KindOf(hero) == kestrel), StageOf(125)));
    }

    [Fact]
    public void Hero_who_learns_to_aim_is_marked_against_dangerous_groups()
    {
        const int piet = 41101, sharpEye = piet * 100 + 40;
        var hero = OwnAllHeroes().Single(static hero => KindOf(hero) == piet);
        Assert.False(DangerousFights.IsCounteredBy(hero, StageOf(125)));
        SkillManager.Instance.recv_skill_add_s2c(new skill_add_s2c(hero.getValueInt64(AttrKeyDefine.ATTR_ID), new magic_skill(sharpEye, 1, [])));
        Assert.True(DangerousFights.IsCounteredBy(hero, StageOf(125)));
    }
}
