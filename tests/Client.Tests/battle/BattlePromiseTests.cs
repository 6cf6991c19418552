using static Shared.AttrKeyDefine;
using static Shared.BattleDefine;

namespace Client.Tests.Battle;

/// <summary>Tests that skills work in battle as their texts promise.</summary>
public class BattlePromiseTests : BattleFixture
{
    const int FlockSkill = 3_010_103, AllySkill = 4_100_102, BackRowSkill = 3_060_102, FrontRowSkill = 3_020_102, HiddenBuff = 115, GuardBuff = 129;
    const long FighterHealth = 900_000;

    static readonly int[] stunEffects = [SpellEffectDefine.SPELL_EFFECT_DEACTIVE_PARALYSIS, SpellEffectDefine.SPELL_EFFECT_COMA, SpellEffectDefine.SPELL_EFFECT_HOCUS];

    static hero_bdata StrongFighter(int position, bool isMonster, params int[] skills) =>
        Fighter(position, isMonster, skills, (ATTR_HP, FighterHealth), (ATTR_HPMAX, FighterHealth));

    static BattleCore Fight(int[] skills) => Begin(Data([.. Enumerable.Range(1, 3).Select(position => StrongFighter(position, false, skills))],
        [.. Enumerable.Range(1, 3).Select(static position => StrongFighter(position, true, AttackSkill))]));

    static void RunUntil(BattleCore core, Func<bool> isReached)
    {
        for (var step = 0; step < 20_000 && !isReached(); step++) Step(core);
        Assert.True(isReached());
    }

    static long HealthLostBy(BattleCore core, long id) => FighterHealth - core.getCreatureById(id)!.p_data.getCurHp();

    [Fact]
    public void Each_planned_command_hits_its_own_target()
    {
        var core = Fight([AttackSkill]);
        RunUntil(core, () => core.IsInSelfChooseSkillCommand);
        var team = core.getSelfTeamInfo();
        SetBeads(team, "ABCABC");
        foreach (var foe in new[] { 102, 103 })
        {
            core.SetTargetChooseController(core.getCreatureById(foe));
            var hero = core.getCreatureById(team.GetAllActionUnits()[0].P_ControllerId)!;
            var skill = hero.getNormalSkillData();
            team.AddCommandByChooseUnit(hero, skill, 0, 0, hero.GetAutoTargetBySkill(skill));
        }
        RunUntil(core, () => team.GetHadRunActionTimes == 2 && core.isNoActionNow(false));
        Assert.Equal([false, true, true], new[] { 101, 102, 103 }.Select(foe => HealthLostBy(core, foe) > 0));
    }

    [Fact]
    public void Skills_for_allies_never_reach_enemies()
    {
        var core = Fight([AllySkill]);
        var (hero, skill) = (core.getCreatureById(1)!, ActiveSkillData.Of(AllySkill));
        core.SetTargetChooseController(core.getCreatureById(102));
        var reached = hero.getSkillTargetsList(skill, hero.GetAutoTargetBySkill(skill), false);
        Assert.Equal(BATTLE_TEAM_ATTACK_INDEX, Assert.Single(reached).p_teamIndex);
        Assert.NotSame(hero, reached[0]);
    }

    [Fact]
    public void Attacker_moves_to_the_guarding_fighter()
    {
        var core = Fight([AttackSkill]);
        var guard = core.getCreatureById(103)!;
        var target = core.getCreatureById(101)!;
        target.ChangeHp(-1000, true);
        guard.addSpellReflectEffect(SpellReflectType.ADD_BUFF, GuardBuff, guard, 1, 99);
        core.setIsAuto(true);
        var attacker = core.getCreatureById(1)!;
        RunUntil(core, () =>
        {
            if (target.Statu.getStatu() != BattleStatu.STATU_BEGUARD) return false;
            attacker = core.getSelfTeamInfo().getMembers().Find(static hero => hero.Statu.getStatu() == BattleStatu.STATU_SKILL && !hero.isMoving);
            return attacker is not null;
        });
        Assert.InRange(Vector3Ext.Distance(attacker.getLogicLocation(), guard.getLogicLocation()), 0, 2600);
    }

    /// <summary>
    /// Monster 101 is a large leader. It is the first monster in its team's data, but is displayed behind the others. It must therefore count as the
    /// back row.
    /// </summary>
    [Theory]
    [InlineData(BackRowSkill, new long[] { 101 })]
    [InlineData(FrontRowSkill, new long[] { 102, 103 })]
    public void Front_and_back_rows_follow_the_visible_positions(int skill, long[] reached)
    {
        var leader = creature_proto.Instance._table.First(static row => row.type == CreatureDefine.TYPE_BOSS).Number;
        var core = Begin(Data([StrongFighter(1, false, skill)], [Fighter(1, true, [AttackSkill], (ATTR_PROTOID, leader)), StrongFighter(2, true, AttackSkill), StrongFighter(3, true, AttackSkill)]));
        Assert.Equal(reached, core.getCreatureById(1)!.getSkillTargetsList(ActiveSkillData.Of(skill), null, false).Select(static foe => foe.p_id).Order());
    }

    /// <summary>The skill targets the enemy with the least health. Normally, this is enemy 103.</summary>
    [Fact]
    public void Hidden_enemies_are_targeted_last_unless_the_player_chooses_them()
    {
        var core = SmallFight.Begin(SmallFight.Plain, byMonster: false);
        var blow = ActiveSkillData.Of(SmallFight.Plain[0]);
        Assert.Equal([103], Aimed(null));
        SmallFight.Give(core, 103, HiddenBuff);
        Assert.Equal([101], Aimed(null));
        Assert.Equal([103], Aimed(core.getCreatureById(103)));
        core.SetTargetChooseController(core.getCreatureById(103));
        Assert.Equal(103, core.GetChooseTarget()!.p_id);

        IEnumerable<long> Aimed(BattleBaseController? chosen) =>
            core.getCreatureById(1)!.getSkillTargetsList(blow, chosen, false).Select(static foe => foe.p_id);
    }

    /// <summary>
    /// The skill shoots four arrows at random targets. Like an attack on a whole team, it must do 1.8 to 4 times the total damage of a blow against
    /// one target.
    /// </summary>
    [Fact]
    public void Arrows_at_random_targets_share_the_skills_damage()
    {
        Assert.InRange(Damage(FlockSkill) / (double)Damage(AttackSkill), 1.8, 4);

        static long Damage(int skill)
        {
            var core = Fight([skill]);
            var hero = core.getCreatureById(1)!;
            core.pushJoinCommand(new BattleActionCommand(hero, new BattleBaseControllerCommand(ActiveSkillData.Of(skill), null, DAMAGE_FROM_TYPE.DIRECT_SELF, null, 0)));
            RunUntil(core, () => hero.Statu.getStatu() == BattleStatu.STATU_SKILL);
            RunUntil(core, () => core.isNoActionNow(false));
            return new[] { 101, 102, 103 }.Sum(foe => HealthLostBy(core, foe));
        }
    }

    /// <summary>
    /// A buff loses a round once both sides have acted. Monsters act second, so a stun effect of one round would end before the heroes' next turn.
    /// Monsters must therefore stun heroes for at least two rounds.
    /// </summary>
    [Fact]
    public void Stun_effects_outlast_the_monsters_turn()
    {
        var states = creature_proto.Instance._table.SelectMany(static monster => monster.skills).Distinct().Select(static skill => active_skill_proto.Instance.Find($"{skill}")?.buffid ?? 0)
            .Distinct();
        var holding = states.Select(static id => buff_proto.Instance.Find($"{id}")).OfType<buff_protoItem>()
            .Where(static state => stunEffects.Contains(effect_proto.Instance.Find($"{state.effectid}")!.type_1)).ToArray();
        Assert.NotEmpty(holding);
        Assert.All(holding, static state => Assert.InRange(state.duration_time, 2, 9));
    }

    [Fact]
    public void Every_amulet_does_something()
    {
        foreach (var amulet in amulet_proto.Instance._table)
        {
            var data = Data([StrongFighter(1, false, AttackSkill), StrongFighter(2, false, AttackSkill)], [StrongFighter(1, true, AttackSkill)]);
            data.p_attack[0].amulet_skillid = amulet.mainskill;
            var core = Begin(data);
            RunUntil(core, () => core.IsInSelfChooseSkillCommand);
            core.teamMembersForeach(static member => member.ChangeHp(-FighterHealth / 2, true));
            var before = State();
            Assert.True(core.getSelfTeamInfo().p_summoner.CaseTeamSkill());
            Step(core, 100);
            Assert.NotEqual((amulet.id, before), (amulet.id, State()));

            string State()
            {
                List<string> all = [];
                core.teamMembersForeach(member => all.Add($"{member.p_data.getCurHp()} {string.Join(' ', member.p_buffMgr.getAllBuffIds())}"));
                return string.Join(", ", all);
            }
        }
    }

    [Fact]
    public void Amulet_costs_no_energy_if_the_wave_ends_first()
    {
        var core = Begin(Data([Hero(1)], [Monster(1)], [Monster(1)]));
        var team = core.getSelfTeamInfo();
        team.p_summoner.AddEnergyNum(BATTLE_TEAM_SKILL_COST_ENERGY_NUM);
        team.AddTeamSkillCommand();
        Assert.Equal(0, team.p_summoner.GetCurEnergyNums());
        team.onReStartBattle();
        Assert.Equal(BATTLE_TEAM_SKILL_COST_ENERGY_NUM, team.p_summoner.GetCurEnergyNums());
    }
}
