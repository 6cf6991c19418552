using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

/// <summary>
/// Tests the damage and healing of single skills. With the random seed 1, 2, 3, the first two random numbers from 1 to 1,000 are 51 and 673. The
/// first one decides whether an attack misses, and the second one whether it is a critical hit.
/// </summary>
public class CastDamageTests : BattleFixture
{
    readonly List<(long Change, int Time)> changes = [];

    public CastDamageTests()
    {
        LoadRows(new skill_proto(), new skill_protoItem { id = "1", type = 1 });
        LoadRows(new active_skill_frame_proto(), [.. new[] { 30, 30, 40 }.Index()
            .Select(frame => new active_skill_frame_protoItem { id = $"1_{frame.Index + 1}", damage_type = 2, damage_percent = frame.Item })]);
        Skill(1000);
    }

    [Fact]
    public void Damage_is_split_over_the_skills_hit_frames()
    {
        Cast(Fighter(1, false, [1]), Fighter(1, true, [1]), target: 101);
        Assert.Equal([-150, -150, -200], changes.Select(change => change.Change));
        Assert.Equal([165, 165], changes.Zip(changes.Skip(1), (one, next) => next.Time - one.Time));
    }

    /// <summary>
    /// Both cases have the same hit, but its damage is dealt in one frame or in three. Each frame's share is rounded down to whole points, so the
    /// totals differ slightly.
    /// </summary>
    [Theory]
    [InlineData(1, new long[] { -2202 })]
    [InlineData(3, new long[] { -660, -660, -880 })]
    public void Critical_hit_applies_defence_before_fixed_reductions(int frames, long[] expected)
    {
        Skill(1500, amount: 120, frames: frames);
        Cast(Fighter(1, false, [1], (ATTR_LEVEL, 20), (ATTR_ATTACK, 2400), (ATTR_CRITICAL, 1000), (ATTR_CRITICAL_DAMAGE, 300), (ATTR_DAMAGE_ADD, 50)),
            Fighter(1, true, [1], (ATTR_DEFENSE, 390), (ATTR_DAMAGE_REDUCE, 80)), target: 101);
        Assert.Equal(expected, changes.Select(change => change.Change));
    }

    [Theory]
    [InlineData(5000, 9000, 3000, 1325, 0)]
    [InlineData(1000, 1200, 100, 300, 200)]
    public void Healing_beyond_the_initial_health_is_temporary(int first, int max, int hurt, int cured, int temporary)
    {
        Skill(1200, amount: 100, type: SkillDefine.SKILL_TYPE_CURESKILL, side: 4, frames: 1);
        var hero = Cast(Fighter(1, false, [1], (ATTR_ATTACK, 800), (ATTR_TREAT_RECOVERY, 250), (ATTR_HP, first), (ATTR_HPMAX, max)), Fighter(1, true, [1]), target: 1, hurt);
        Assert.Equal([cured], changes.Select(change => change.Change));
        Assert.Equal(temporary, hero.p_data.getCurTempHp());
    }

    [Fact]
    public void Projectiles_hit_by_their_own_timing()
    {
        Skill(1000, frames: 1);
        Strike();
        var thrown = changes.Single().Time;
        changes.Clear();

        LoadRows(new vitro_display_proto(), new vitro_display_protoItem { id = "5", affect_time = 30, damage_interval = 10, vitro_type = VitroDefine.VITRO_TYPE_FLYVITRO });
        LoadRows(new active_skill_frame_proto(), new active_skill_frame_protoItem { id = "1_1", damage_type = 2, damage_percent = 100, vitro_type = 1, vitro_id = 5, vitro_time = 10 });
        Strike();
        Assert.Equal([(-333, 330), (-333, 660), (-333, 990)], changes.Select(change => (change.Change, change.Time - thrown)));

        void Strike() => Cast(Fighter(1, false, [1], (ATTR_ATTACK, 2000)), Fighter(1, true, [1]), target: 101);
    }

    [Fact]
    public void Healer_keeps_facing_the_enemy()
    {
        Skill(1000, type: SkillDefine.SKILL_TYPE_CURESKILL, side: 1, move: true);
        var core = Begin(Data([Fighter(1, false, [1], (ATTR_CLOTH_DISPLAYID, 50101)), Hero(4, (ATTR_HP, 10))], [Monster(1)]));
        var (caster, hurt) = (core.getCreatureById(1)!, core.getCreatureById(4)!);
        core.pushJoinCommand(new BattleActionCommand(caster, caster.getNormalSkillData(), hurt));
        var (home, enemies) = (caster.getLogicLocation(), core.getTeamInfo(2)!.location);
        for (var i = 0; i < 100 && (caster.isMoving || caster.getLogicLocation() == home); i++) Step(core);
        Assert.NotEqual(home, caster.getLogicLocation());
        Assert.Equal(MathF.Atan2(enemies.x - home.x, enemies.z - home.z) * 180 / MathF.PI, caster.p_yaw, 0);
    }

    BattleBaseController Cast(hero_bdata hero, hero_bdata monster, long target, int hurt = 0)
    {
        var core = Begin(Data([hero], [monster]));
        var caster = core.getCreatureById(1)!;
        var watched = core.getCreatureById(target)!;
        if (hurt > 0) watched.ChangeHp(-hurt, true);
        watched.p_data.addUpdateListener(ATTR_HP, (_, old, now, _) => changes.Add(((long)now! - (long)old!, core.BattleTime)));
        BattleRandom.seed(1, 2, 3);
        core.pushJoinCommand(new BattleActionCommand(caster, caster.getNormalSkillData(), null));
        for (var i = 0; i < 100; i++) Step(core);
        Assert.Empty(Errors);
        return caster;
    }

    void Skill(int rate, int amount = 0, int type = SkillDefine.SKILL_TYPE_SKILL, int side = 2, int frames = 3, bool move = false) => LoadRows(new active_skill_proto(), new active_skill_protoItem
    {
        id = "1", type = type, effect_type = side == 2 ? SkillDefine.SKILL_EFFECT_TYPE_DEBUFF
            : SkillDefine.SKILL_EFFECT_TYPE_BUFF, cost_magic = 1, choose_type = 1, target_type = [side], target_effect_num = 1, target_priority = 5, base_damage = amount,
        damage_rate = rate, bufftype = 1, needmove = move ? 1 : 0, full_frame = 30, frame_list = [.. new[] { 5, 10, 15 }.Take(frames)], frameid_list = [.. Enumerable.Range(1, frames)],
    });
}
