using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

public class BuffTests : BattleFixture
{
    readonly BattleCore core;
    readonly BattleBaseController hero;

    public BuffTests()
    {
        LoadRows(new effect_proto(), new effect_protoItem { id = "9", type_1 = 1, args_1 = [1, 100] });
        core = Begin(Data([Hero(1), Hero(2)], [Monster(1)]));
        hero = core.getCreatureById(1)!;
    }

    /// <summary>
    /// A fighter with a buff of three rounds gets a second buff. The expected text lists the resulting buffs, each with its remaining rounds and its
    /// level.
    /// </summary>
    [Theory]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_ADD, 1, 5, "5/1")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_ADD, 2, 5, "3/1 5/1")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_NODUP, 2, 5, "3/1")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_REPLACE, 2, 5, "5/1")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_DURATIONADD, 2, 5, "8/1")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD, 2, 5, "5/2")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_TIMEMAX, 1, 2, "3/1")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_TIMEMAX, 1, 3, "3/1")]
    public void Repeated_buff_is_combined_as_its_row_defines(int combine, int secondCaster, int secondRounds, string expected)
    {
        Row(combine);
        AddBuff(1, 3);
        AddBuff(secondCaster, secondRounds);
        Assert.Equal(expected, string.Join(' ', hero.p_buffMgr.getAllBuffs().Select(buff => $"{buff.getLeftRound()}/{buff.getLevel()}")));
    }

    [Fact]
    public void Buff_attributes_grow_with_each_level_and_end_with_the_buff()
    {
        Row(BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD);
        AddBuff(1, 1);
        AddBuff(1, 9);
        Assert.Equal(1200, hero.p_data.getValueInt32(ATTR_ATTACK));

        hero.p_buffMgr.removeBuffLevel(1, 1);
        Assert.Equal(1100, hero.p_data.getValueInt32(ATTR_ATTACK));

        hero.p_buffMgr.clearAll(true);
        Assert.Equal(1000, hero.p_data.getValueInt32(ATTR_ATTACK));
        Assert.Empty(hero.p_buffMgr.getAllBuffs());
    }

    [Fact]
    public void Remaining_buff_levels_apply_their_effect_once_after_one_expires()
    {
        LoadRows(new effect_proto(), new effect_protoItem { id = "9", type_1 = SpellEffectDefine.SPELL_EFFECT_DEACTIVE_PARALYSIS, args_1 = [2] });
        Row(BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD);
        AddBuff(1, 1);
        AddBuff(1, 9);
        hero.p_buffMgr.onUpdateRound();
        Assert.Equal(1, hero.p_buffMgr.getAllBuffs()[0].getLevel());
        Assert.Single(hero.p_battleEffectMgr.getAllEffect(SpellEffectDefine.SPELL_EFFECT_DEACTIVE_PARALYSIS));
        Assert.Equal(8, hero.p_buffMgr.getAllBuffs()[0].getLeftRound());
    }

    [Fact]
    public void Buff_expires_after_its_full_rounds_or_when_its_value_is_used_up()
    {
        Row(BuffDefine.BUFF_COMBINTYPE_ADD);
        AddBuff(1, 1);
        hero.p_buffMgr.onUpdateRound();
        Assert.Empty(hero.p_buffMgr.getAllBuffs());

        Row(BuffDefine.BUFF_COMBINTYPE_ADD, BuffDefine.BUFF_DURATION_TYPE_TIME_CONTENT);
        var shield = AddBuff(1, 9);
        Assert.Equal(100, shield.resumeDurationValue(150));
        Step(core);
        Assert.Empty(hero.p_buffMgr.getAllBuffs());
    }

    [Fact]
    public void Health_losses_of_a_step_apply_before_its_combined_gains()
    {
        hero.ChangeHp(-1000, true);
        List<long> changes = [];
        hero.p_data.addUpdateListener(ATTR_HP, (_, old, now, _) => changes.Add((long)now! - (long)old!));
        hero.addSpellReflectEffect(SpellReflectType.HP_CHANGE, 100);
        hero.addSpellReflectEffect(SpellReflectType.HP_CHANGE, -30);
        hero.addSpellReflectEffect(SpellReflectType.HP_CHANGE, 50);
        hero.addSpellReflectEffect(SpellReflectType.HP_CHANGE, -80, null, false);
        Step(core);
        Assert.Equal([-80, -30, 150], changes);
    }

    void Row(int combine, int duration = BuffDefine.BUFF_DURATION_TYPE_TIME) =>
        LoadRows(new buff_proto(), new buff_protoItem { id = "1", type = 1, combintype = combine, duration_type = duration, duration_value = 100, max_level = 3, effectid = 9 });

    BattleBuff AddBuff(int caster, int rounds)
    {
        var data = new SkillBuffData();
        data.initSkillBuffData(1, 1);
        var buff = new BattleBaseControllerBuff(hero, core.getCreatureById(caster)!, data, true, null) { p_origionRound = rounds };
        hero.p_buffMgr.addBuff(buff, buff.p_caster, false);
        return buff;
    }
}
