using static Client.AttrKeyDefine;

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

    /// <summary>The remaining rounds and the level of each buff after a buff of three rounds has met a second one.</summary>
    [Theory]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_ADD, 1, 5, "5/1")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_ADD, 2, 5, "3/1 5/1")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_NODUP, 2, 5, "3/1")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_REPLACE, 2, 5, "5/1")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_DURATIONADD, 2, 5, "8/1")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD, 2, 5, "5/2")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_TIMEMAX, 1, 2, "3/1")]
    [InlineData(BuffDefine.BUFF_COMBINTYPE_TIMEMAX, 1, 3, "3/1")]
    public void Second_state_meets_the_first_as_its_row_says(int combine, int secondCaster, int secondRounds, string expected)
    {
        Row(combine);
        Put(1, 3);
        Put(secondCaster, secondRounds);
        Assert.Equal(expected, string.Join(' ', hero.p_buffMgr.getAllBuffs().Select(buff => $"{buff.getLeftRound()}/{buff.getLevel()}")));
    }

    [Fact]
    public void Attributes_come_with_each_level_and_go_with_the_state()
    {
        Row(BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD);
        Put(1, 1);
        Put(1, 9);
        Assert.Equal(1200, hero.p_data.getValueInt32(ATTR_ATTACK));

        hero.p_buffMgr.removeBuffLevel(1, 1);
        Assert.Equal(1100, hero.p_data.getValueInt32(ATTR_ATTACK));

        hero.p_buffMgr.clearAll(true);
        Assert.Equal(1000, hero.p_data.getValueInt32(ATTR_ATTACK));
        Assert.Empty(hero.p_buffMgr.getAllBuffs());
    }

    [Fact]
    public void Levels_that_end_leave_the_effects_of_the_others_once()
    {
        LoadRows(new effect_proto(), new effect_protoItem { id = "9", type_1 = SpellEffectDefine.SPELL_EFFECT_DEACTIVE_PARALYSIS, args_1 = [2] });
        Row(BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD);
        Put(1, 1);
        Put(1, 9);
        hero.p_buffMgr.onUpdateRound();
        Assert.Equal(1, hero.p_buffMgr.getAllBuffs()[0].getLevel());
        Assert.Single(hero.p_battleEffectMgr.getAllEffect(SpellEffectDefine.SPELL_EFFECT_DEACTIVE_PARALYSIS));
        Assert.Equal(8, hero.p_buffMgr.getAllBuffs()[0].getLeftRound());
    }

    [Fact]
    public void State_ages_by_big_rounds_and_goes_when_its_value_is_used_up()
    {
        Row(BuffDefine.BUFF_COMBINTYPE_ADD);
        Put(1, 1);
        hero.p_buffMgr.onUpdateRound();
        Assert.Empty(hero.p_buffMgr.getAllBuffs());

        Row(BuffDefine.BUFF_COMBINTYPE_ADD, BuffDefine.BUFF_DURATION_TYPE_TIME_CONTENT);
        var shield = Put(1, 9);
        Assert.Equal(100, shield.resumeDurationValue(150));
        Step(core);
        Assert.Empty(hero.p_buffMgr.getAllBuffs());
    }

    [Fact]
    public void Reactions_of_a_step_arrive_as_one_and_losses_first()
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

    BattleBuff Put(int caster, int rounds)
    {
        var data = new SkillBuffData();
        data.initSkillBuffData(1, 1);
        var buff = new BattleBaseControllerBuff(hero, core.getCreatureById(caster)!, data, true, null) { p_origionRound = rounds };
        hero.p_buffMgr.addBuff(buff, buff.p_caster, false);
        return buff;
    }
}
