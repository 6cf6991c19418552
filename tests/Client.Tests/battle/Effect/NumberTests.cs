/*
 * Pins down the numbers that effects feed into a battle, read either from the damage of a hit or
 * straight from a fighter's values after the play. Each theory sends its rows to the inherited
 * `Try`. An empty play means that the value must be right as soon as the effect is in place.
 * Attack starts at 1,000, and rates are in thousandths, so 500 adds half. Rows often name a second
 * fighter without the effect, whose unchanged result shows that the effect reaches no further than
 * it should.
 */
using static Client.SpellEffectDefine;

namespace Client.Tests.Battle;

/// <summary>
/// Effects that change accuracy, damage, critical hits and other values of hits, buffs and skills. A plain hit does 1,000 damage, and plain healing
/// restores 1,000 health.
/// </summary>
public class NumberTests : BattleEffectCases
{
    /// <summary>
    /// `SPELL_EFFECT_HITVALUE_CHANGE_WHEN_ATTACK_HPLESS` tests a strict limit. At exactly half
    /// health the first attack lands, 5,000 + 1,000; one more point is then taken away, the second
    /// attack misses, and 6,001 remains as the loss. Fixed amounts come on top of the hit: 30 gives
    /// 1,030, and 10 thousandths of the 5,000 health left gives 1,050. For the ignored defence,
    /// fighter 1 does the full 1,000 and fighter 2 only 500, which makes 1,500.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_DEACTIVE_HITVALUECHANGE, "1000", "1", "101@dodge=2000000 1>101", "101-1000")]
    [InlineData(SPELL_EFFECT_DODGE_CHANGE_WHEN_BETARGETS, "2000", "101", "1>101 1>101/2", "101-1000")]
    [InlineData(SPELL_EFFECT_HITVALUE_CHANGE_WHEN_ATTACK_HPLESS, "500,-2000", "1", "101-5000 1>101 101-1 1>101", "101-6001")]
    [InlineData(SPELL_EFFECT_EXTRA_UNIT_ADD_HIT, "-1000", "1", "1>101/3 1>101/5", "101-1000")]
    [InlineData(SPELL_EFFECT_DEACTIVE_DAMAGEVALUEADD, "30", "1", "1>101 2>101", "101-2030")]
    [InlineData(SPELL_EFFECT_DEACTIVE_DAMAGEVALUEADD, "30", "skill", "1>101", "101-1030")]
    [InlineData(SPELL_EFFECT_DEACTIVE_DAMAGEVALUEDEC, "30", "101", "1>101", "101-1030")]
    [InlineData(SPELL_EFFECT_DAMAGE_ADDITIONAL_BY_POWER, "1000,100", "1#3", "1>101", "101-1300")]
    [InlineData(SPELL_EFFECT_FIXDAMAGE_BY_BUFF_CAPACITY, "52,100", "1", "101#52 1>101 1>102", "101-1100 102-1000")]
    [InlineData(SPELL_EFFECT_FIXDAMAGE_BY_SELF_HP, "10", "1", "1-5000 1>101", "101-1050")]
    [InlineData(SPELL_EFFECT_REDUCE_FIXDAMAGE_BY_SELF_ATTACK, "100", "101", "1>101", "101-900")]
    [InlineData(SPELL_EFFECT_ACTIVE_IGNORETARGETDEFEND, "1000", "1", "101@defence=100 1>101 2>101", "101-1500")]
    [InlineData(SPELL_EFFECT_CHANGE_BEDAMAGEVALUE, "200", "101", "1>101", "101-1000")]
    [InlineData(SPELL_EFFECT_CRITICAL_CHANGE_BY_TARGET_HP, "200000,2", "1", "1>101 1>101", "101-2500")]
    [InlineData(SPELL_EFFECT_CRITICAL_CHANGE_BE_ATTACK, "2000000", "101", "1>101 1>102", "101-1500 102-1000")]
    public void Effects_change_the_damage_of_a_hit(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// These effects take no values, so the second string is empty. The rows set an extreme value
    /// to make the outcome certain: with a dodge of 2,000,000 only the hit of the holder lands, and
    /// with a huge critical value fighter 1 still does 1,000 while fighter 2 does 1,500. Splitting
    /// a hit among three targets drops the fraction, so each loses 333.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_ABSOLUTELY_HIT, "", "1", "101@dodge=2000000 1>101 2>101", "101-1000")]
    [InlineData(SPELL_EFFECT_CANNOT_DODGE, "", "101", "1>101", "101-1000")]
    [InlineData(SPELL_EFFECT_CANNOT_CRITICAL, "", "1", "1@critical=9000000 2@critical=9000000 1>101 2>102", "101-1000 102-1500")]
    [InlineData(SPELL_EFFECT_SKILLPERCENT_CHANGE_BY_TARGETNUM, "", "1", "1*", "101-333 102-333 103-333")]
    [InlineData(SPELL_EFFECT_IGNORE_TARGET_DAMAGE_REDUCE, "", "1", "101@reduce=500 1>101 2>101", "101-1500")]
    [InlineData(SPELL_EFFECT_CHANGE_ATTACK_BY_TARGET_ATTACK, "", "1", "1>101", "101-2000")]
    [InlineData(SPELL_EFFECT_MARK_POJIA, "", "101", "", "101!300")]
    [InlineData(SPELL_EFFECT_MARK_BURN, "", "101", "", "101!301")]
    [InlineData(SPELL_EFFECT_MARK_FROZEN, "", "101", "", "101!303")]
    public void Effects_apply_by_their_presence_alone(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// Rows give two buffs or fighters and expect one to change. Buff 50 lasts 3 + 2 = 5 rounds
    /// while 51 keeps 3, and 20 levels are cut to 9 + 2 = 11 for buff 50 but to 9 for 51.
    /// `SPELL_EFFECT_DEACTIVE_ATTR_IGNORE_LEVEL` is held at level three on purpose: the change
    /// stays at 500, so the results are 1,500 and not 2,500.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_RESISTANT_DEBUFF_RATE, "1000,1", "1", "1#50 1#51", "1#50x1 1#51x0")]
    [InlineData(SPELL_EFFECT_RESISTANT_DEBUFF_RATE, "1000,0,50", "1", "1#50 1#51", "1#50x0 1#51x1")]
    [InlineData(SPELL_EFFECT_CHANGE_BUFFROUND_WHEN_BEADD, "50,2", "1", "1#50 1#51", "1#50r5 1#51r3")]
    [InlineData(SPELL_EFFECT_CHANGE_BUFF_MAXLEVEL, "50,2", "1", "1#50x20 1#51x20", "1#50x11 1#51x9")]
    [InlineData(SPELL_EFFECT_CHANGE_SKILL_TARGET_NUM, "51,1", "1", "1>101 102#51 1>102", "101-2000 102-1000 103+0")]
    [InlineData(SPELL_EFFECT_SKILL_STRENGTHEN, "1,0", "1", "", "1:skill=1 2:skill=9")]
    [InlineData(SPELL_EFFECT_SKILL_CD_CHANGE_AFTER_CHOOSE_SKILL, "2", "101", "", "101:wait=3 102:wait=1")]
    [InlineData(SPELL_EFFECT_DEACTIVE_ATTR_IGNORE_LEVEL, "2;42:3,500", "1#3", "1>101", "101-1500")]
    [InlineData(SPELL_EFFECT_DEACTIVE_ATTR_IGNORE_LEVEL, "1;1:1,500", "1#3", "", "1@attack=1500")]
    [InlineData(SPELL_EFFECT_ADD_SERISEATTACK_RATE, "300", "1#", "", "1:again=300")]
    [InlineData(SPELL_EFFECT_IGNORE_SPECIAL_UNUSUAL, "2", "1", "1^1 1^2", "1:wounds=1")]
    [InlineData(SPELL_EFFECT_TEAM_CHANGE_ENERGY_VALUE, "1,3", "1", "101x2", "0:energy=1")]
    public void Effects_change_buffs_targets_and_skills(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// Separate changes to one attribute multiply: two levels of "1,200,101,100" give 1,000 x 1.4 x
    /// 1.2 = 1,680, where adding them would give 1,600. `SPELL_EFFECT_ATTRCHANGE_BY_SELFTEAMNUM`
    /// follows the living team: 1,020 when 2 is dead, and 1,030 again once 2 is back or the holder
    /// itself returns. `SPELL_EFFECT_ATTR_INHIBIT` works on the difference in attack, so (1,000 -
    /// 400) x 500 thousandths adds 300. The last row shows that the attack returns to normal after
    /// one skill: 2,000, then 1,000.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_DEACTIVE_ATTR, "1,200,101,100", "1#2", "", "1@attack=1680")]
    [InlineData(SPELL_EFFECT_DEACTIVE_ATTR_ADD_BY_ATTR, "1,3,10", "1", "", "1@attack=1100")]
    [InlineData(SPELL_EFFECT_ATTRCHANGE_BY_CREATURE_LEVEL, "1,70", "1", "", "1@attack=1070")]
    [InlineData(SPELL_EFFECT_ATTR_ADD_TO_MAXLOCATION, "1,70", "1", "round", "1@attack=1000 3@attack=1070")]
    [InlineData(SPELL_EFFECT_ATTR_ADD_TO_ODDEVEN, "1,70,1,30", "1", "round", "1@attack=1070 2@attack=1030 3@attack=1070")]
    [InlineData(SPELL_EFFECT_ATTR_ADD_BY_ROUNDADD, "2,1,2,0,10", "1", "round round round", "1@attack=1000 2@attack=1020")]
    [InlineData(SPELL_EFFECT_ATTR_ADD_BY_ROUNDADD, "1,1,2,0,10", "1", "round round round 2x1 2r1", "1@attack=1020")]
    [InlineData(SPELL_EFFECT_ATTR_CHANGE_BY_ODDEVENROUND, "0,1,70", "1", "round round", "1@attack=1070")]
    [InlineData(SPELL_EFFECT_ATTR_CHANGE_BY_ODDEVENROUND, "0,1,70", "1", "round", "1@attack=1000")]
    [InlineData(SPELL_EFFECT_ATTR_CHANGE_BY_HP_PERCENT, "1,10000,2", "1", "101>1", "1@attack=1100")]
    [InlineData(SPELL_EFFECT_ATTRCHANGE_BY_SELFTEAMNUM, "1,10", "1", "1x2", "1@attack=1020")]
    [InlineData(SPELL_EFFECT_ATTRCHANGE_BY_SELFTEAMNUM, "1,10", "1", "1x2 1r2", "1@attack=1030")]
    [InlineData(SPELL_EFFECT_ATTRCHANGE_BY_SELFTEAMNUM, "1,10", "1", "2x1 2r1", "1@attack=1030")]
    [InlineData(SPELL_EFFECT_ATTRCHANGE_BY_BUFF_CAPACITY, "1", "1#", "", "1@attack=2000")]
    [InlineData(SPELL_EFFECT_ATTR_INHIBIT, "2,1,1,1,1,-1,500", "1", "101@attack=400 1>101", "1@attack=1300")]
    [InlineData(SPELL_EFFECT_ATTR_INHIBIT, "2,1,1,-1,2,51,2", "1", "101@attack=400 1>101 1>102", "101#51x0 102#51x2")]
    [InlineData(SPELL_EFFECT_CHANGE_ATTACK_AND_RESUME_AFTER_SKILL, "1", "1#", "1>101 1>102", "101-2000 102-1000")]
    public void Effects_change_attributes(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);
}
