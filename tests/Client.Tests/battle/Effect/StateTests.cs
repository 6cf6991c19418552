/*
 * Checks effects that act on buffs, grouped by what triggers or changes them. Each row names an
 * effect type, its arguments, its owner, the steps to play and the expected state, and the
 * theories hand these to Try unchanged. In the expected state, x stands for the level of a buff, r
 * for its remaining rounds and = for its value. A level of 0 means that the fighter must not have
 * the buff, which catches effects that reach the wrong fighter.
 */
using static Client.SpellEffectDefine;

namespace Client.Tests.Battle;

/// <summary>Effects that give, remove or change buffs.</summary>
public class StateTests : BattleEffectCases
{
    /// <summary>
    /// The first row shows that the hit itself counts towards the health limit: 101 has 5,500 of
    /// 10,000 left before the attack and 4,500 after it, which is below 500 thousandths. Fighter
    /// 102 keeps 9,000 and gets nothing. In the row with a dodge of 2,000,000, the attack on 102
    /// misses, so hero 1 gets one level for the hit on 101 alone.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_DEACTIVE_ATTACK_HPLESS_ADDBUFF, "500,51", "1", "101-4500 1>101 1>102", "101#51x1 102#51x0")]
    [InlineData(SPELL_EFFECT_DEACTIVE_ADDBUFF_AFTERSKILL, "1000,3,1,51", "1", "1>101", "101#51x1 102#51x0")]
    [InlineData(SPELL_EFFECT_DEACTIVE_ADDBUFF_AFTERSKILL, "1000,2,2,50", "1", "1>101 1+2", "1#50x1 3#50x1")]
    [InlineData(SPELL_EFFECT_DEACTIVE_ADDSELFBUFF_AFTERSKILL_HIT, "50,1", "1", "102@dodge=2000000 1>102 1>101", "1#50x1")]
    [InlineData(SPELL_EFFECT_DEACTIVE_ADDSELFBUFF_AFTERSKILL_HIT, "51,4", "skill", "1*", "101#51x1 103#51x1")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEN_KILLTARGET, "50", "1", "1>101 102-9500 1>102", "1#50x1")]
    [InlineData(SPELL_EFFECT_ADD_BUFF_RATE_AFTER_SKILL, "5,1000,2,50,3", "1", "1>101 102-9500 1>102", "1#50x2 2#50x2")]
    [InlineData(SPELL_EFFECT_DAMAGE_ODDEVEN_ADDBUFF, "1,50,2,51", "1", "1>101 1@attack=999 1>102", "101#51x1 102#51x0 1#50x1")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHENTARGET_MORETHAN, "2,51", "1", "1>101 1*", "101#51x1 102#51x1")]
    [InlineData(SPELL_EFFECT_ADDBUFF_RANDOM_LIST, "1000,51", "1", "1>101", "101#51x1")]
    [InlineData(SPELL_EFFECT_ADDBUFF_RANDOM_AFTERSKILL, "50,1", "1", "1x102 1x103 101x2 101x3 1>101", "101#50x1")]
    [InlineData(SPELL_EFFECT_ADD_BUFF_BY_BOSS, "51,50", "1", "1>101", "101#50x1 101#51x0")]
    [InlineData(SPELL_EFFECT_ADD_BUFF_BY_CONDITION, "-1,2,1,50,2,51", "1", "2#51 1>101", "1#50x0 2#50x1 2#51x0 102#50x1")]
    [InlineData(SPELL_EFFECT_ADD_BUFF_BY_CAST_SKILL, "2,1000,1,50", "1", "1>101 1>101/2", "1#50x1")]
    [InlineData(SPELL_ADDBUFF_WHEN_CURE_FULLHP, "50", "1", "2-2000 1+2 1+3", "2#50x0 3#50x1")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEN_TARGET_STILL_ALIVE, "1,50,2", "1", "1>101 102-9500 1>102", "1#50x2")]
    [InlineData(SPELL_EFFECT_ADDBUFF_TO_TARGET_WHEN_BEHIT, "51,2,3", "1", "1x102 1x103 1>101 1~", "101#51x3")]
    public void Skills_add_buffs(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// The number after the slash is the number of beads used. The first argument of
    /// TO_CASTER_BY_COSTUNITS is not a plain minimum: with 2, commands of 1, 2 and 3 beads give one
    /// level, while with 3, commands of 2, 3 and 4 beads give two. In the CHANGEBUFFLEVEL row, two
    /// beads take two of five levels away and leave three.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_ADDBUFF_BY_COSTUNITS, "1001,51", "1", "1x102 1x103 1>101/3", "101#51x3")]
    [InlineData(SPELL_EFFECT_ADDBUFF_TO_CASTER_BY_COSTUNITS, "2,50", "1", "1>101/1 1>101/2 1>101/3", "1#50x1")]
    [InlineData(SPELL_EFFECT_ADDBUFF_TO_CASTER_BY_COSTUNITS, "3,50", "1", "1>101/2 1>101/3 1>101/4", "1#50x2")]
    [InlineData(SPELL_EFFECT_ADDBUFF_TO_CASTER_BY_SAME_COSTUNITS, "50", "1", "1>101/3", "1#50x0")]
    [InlineData(SPELL_EFFECT_ADDBUFF_TO_CASTER_BY_SAME_COSTUNITS, "50", "1", "round round 1>101/3", "1#50x1")] // In both rounds, automatic play chooses the commands. Its last two commands used the same number of beads, so hero 1 gets the buff.
    [InlineData(SPELL_EFFECT_EXTRA_UNIT_ADD_BUFF, "1000,50", "1", "101x2 101x3 1>101/3 1>101/5", "1#50x2")]
    [InlineData(SPELL_EFFECT_CHANGEBUFFLEVEL_BY_COSTUNITS, "2,50", "1", "1#50x5 1>101/2", "1#50x3")]
    [InlineData(SPELL_EFFECT_TEAM_ADDBUFF_CHANGE_BUFF_ROUND, "50", "1", "", "0#50x1")]
    [InlineData(SPELL_EFFECT_TEAM_ADDBUFF_CHANGE_BUFF_ROUND, "50", "1", "1>101/2 1>101/3", "0#50x2")]
    public void Buffs_depend_on_the_number_of_used_beads(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// These buffs last 3 rounds at first, so r4 and r5 mean one and two rounds more. In the last
    /// row, a round lowers both buffs to 2, and the hit sets the one on 101 back to 3. In the
    /// SERISE_ATTACK row, two levels turn into two more hits: 3 * 1,000 = 3,000. In the SUCK_HP
    /// row, two levels move 200 health from 101 to hero 1, whose loss shrinks from 5,000 to 4,800.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_ADD_BUFFROUND_AFTER_KILL, "1,2,50", "1", "1#50 2#50 1>101 102-9500 1>102", "1#50r5 2#50r5")]
    [InlineData(SPELL_EFFECT_ADD_BUFF_ROUND_BY_BUFFLIST, "50,51", "1", "101#51 1>101", "101#51r4")]
    [InlineData(SPELL_EFFECT_ADD_BUFF_DOUBLE_LEVEL, "51", "1", "101#51x2 1>101 1>102", "101#51x4 102#51x0")]
    [InlineData(SPELL_EFFECT_ADDBUFF_BYRANDOMLEVEL, "20,51", "1", "1>101", "101#51x2")]
    [InlineData(SPELL_EFFECT_ADDBUFFLEVEL_BY_ENEMY_WITHBUFF, "51,50", "1", "101#51 102#51 1>103", "1#50x2")]
    [InlineData(SPELL_EFFECT_ADDBUFF_LEVEL_AND_SERISE_ATTACK, "50,1,1001", "1", "1#50x2 1>101", "101-3000 1#50x0")]
    [InlineData(SPELL_EFFECT_ADDBUFF_LEVEL_AND_SUCK_HP, "51,10", "1", "1-5000 101#51x2 1>101", "1-4800 101-1200 101#51x0")]
    [InlineData(SPELL_EFFECT_ADDBUFF_BY_COST_BUFFLEVEL, "0,3,50,2,51,3,500,1", "1", "1>101 1#51x2 1>101", "1#50x2 1#50r4 1#51x0")]
    [InlineData(SPELL_EFFECT_ADDBUFF_BY_SELFBUFF, "50,51", "1", "101x2 101x3 1#50x2 1>101", "1#50x0 1#51x2")]
    [InlineData(SPELL_EFFECT_REDUCE_AND_TRIGGER_BUFFROUND_AFTERHIT, "1000,51", "1", "101#50 101#51 1>101", "101#50x1 101#51x0")]
    [InlineData(SPELL_EFFECT_ADD_BUFF_LEVEL, "50,2,1", "1", "", "1#50x2")]
    [InlineData(SPELL_EFFECT_ADD_BUFF_LEVEL, "51,2,2", "1#", "1*", "101#51x2 102#51x2")]
    [InlineData(SPELL_EFFECT_CHANGE_BUFF_BY_BUFF_STATE, "51,2,3,50,1,5", "1", "101#50 101#51 1>101", "101#51x3 101#50r5")]
    [InlineData(SPELL_EFFECT_CHANGE_BUFF_TO_ORIGION, "51", "1", "101#51 102#51 round 1>101", "101#51r3 102#51r2")]
    public void Effects_change_buff_levels_and_durations(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// Rates are in thousandths: 100 of a 1,000 hit gives 100. With the limit of 150 in the second
    /// row, two hits give 150 and not 200. In the CUREOVER row, a cure of 1,000 meets a loss of
    /// 400, and half of the excess of 600 gives 300. In the DIFFDAMAGE row, defence halves the hit,
    /// and half of the 500 prevented gives 250.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_ADD_BUFF_CAPACITY_BY_DAMAGE_PERCENT, "100,52,1,0", "1", "1>101", "1#52=100")]
    [InlineData(SPELL_EFFECT_ADD_BUFF_CAPACITY_BY_DAMAGE_PERCENT, "100,52,1,1,1,150", "1", "1>101 1>101", "1#52=150")]
    [InlineData(SPELL_EFFECT_ADDBUFF_CAPACITY_BYTARGET_MAXHP, "10,53,1", "1", "101@most=20000 1>101", "101#53=200")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEN_CURE, "100,52,5", "1", "2-5000 1+2", "2#52=50")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WITHDUARTION_WHEN_CUREOVER, "500,52", "1", "2-400 1+2", "2#52=300")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WITH_DURATION_AFTER_HIT, "100,52", "1", "101x2 101x3 1*", "1#52=300")]
    [InlineData(SPELL_EFFECT_ADDBUFF_AND_RECORD_COSTHP, "100,50", "1", "1>101", "1-1000 1#50x1")]
    [InlineData(SPELL_EFFECT_ADDBUFF_CAPACITY_BY_DIFFDAMAGE, "500,52", "101", "101@defence=100 1>101", "101-500 101#52=250")]
    [InlineData(SPELL_EFFECT_ADDBUFF_CAPACITY_BY_ATTRVALUE, "3,10,52", "101", "1x102 1x103 1~", "101#52=200")]
    [InlineData(SPELL_EFFECT_ADDBUFF_CAPACITY_BY_ATTRVALUE_ONCE, "3,10,52", "101", "1>101", "101#52=100")]
    [InlineData(SPELL_EFFECT_CHANGE_BUFF_CAPACITY_WHEN_HPLOSE, "", "101#", "1@attack=300 1>101", "101#90=700")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEN_BECURE, "500,52", "1#>101", "101-5000 101+101", "101-4500 101#90=500 1#52=500")]
    public void Values(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// The two HAD_BUFF rows differ in whose buff is used. The first takes both levels of buff 51
    /// from the target 101. The second takes one of hero 1's three levels and leaves the target's
    /// alone. In the last row, hitting 101 uses up both levels of buff 50, so the next attack has
    /// nothing left to give to 102.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEN_HPMORE, "2,500,51,2", "1", "101-6000 1>101 1>102", "101#51x1 102#51x0")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEN_HAD_BUFF, "51,50,5,1,1,2", "1", "101#51x2 1>101 1>102", "101#51x0 101#50x2 102#50x0")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEN_HAD_BUFF, "51,50,-1,2,1,1", "1", "101#51x2 1#51x3 1>101", "101#51x2 1#51x2 1#50x1")]
    [InlineData(SPELL_EFFECT_ADDBUFFTO_TARGET_WHEN_SELFHADBUFF, "50,51", "1", "1#50x2 1>101 1>102", "1#50x0 101#51x2 102#51x0")]
    public void Buffs_depend_on_existing_buffs(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// Several rows contrast an ordinary hit with a special one. In the CRITICAL row, hero 1
    /// attacks twice, but can only land a critical hit after the attributes change, so one level is
    /// expected. In the MISS row, 101 dodges the second attack, and its ally 102 gets the two
    /// levels while 101 gets none.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_DEACTIVE_BEATTACK_ADD_BUFF, "51,2,-1,1000,2", "101", "1>101", "1#51x2")]
    [InlineData(SPELL_EFFECT_DEACTIVE_MISS_ADD_BUFF, "50,2,1,1", "101", "1>101 101@dodge=2000000 1>101", "101#50x0 102#50x2")]
    [InlineData(SPELL_EFFECT_DEACTIVE_CRITICAL_ADD_BUFF, "50,2", "1", "1>101 101@uncritical=0 1@critical=2000 1>101", "1#50x1")]
    [InlineData(SPELL_EFFECT_ADD_BUFF_WHEN_HIT_NOT_CRITCAL, "50", "1", "1~ 101@uncritical=0 1@critical=2000 1>101", "1#50x2")]
    [InlineData(SPELL_EFFECT_SEGMENG_ADDBUFF_WHEN_CRITICAL, "51,2,51,3", "1", "1x102 1x103 101@uncritical=0 1@critical=2000 1~", "101#51x5")]
    [InlineData(SPELL_EFFECT_ADDBUFF_LEVEL_AFTERBE_ATTACK, "-1,-1", "101#3", "1>101", "101#90x2")]
    public void Buffs_change_with_hits(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// The first round begins before the steps are played, so a single round step already gives two
    /// levels in the first row. In the RANDOM row, heroes 2 and 3 fall first. This leaves hero 1 as
    /// the one possible choice, and three rounds give exactly three levels.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_DEACTIVE_ADD_BUFF, "1,1,50,1,0,-1,1000", "1", "round", "1#50x2")]
    [InlineData(SPELL_EFFECT_DEACTIVE_ADD_BUFF, "2,3,51,2,0,-1,1000", "1", "round", "101#51x2 103#51x2")]
    [InlineData(SPELL_EFFECT_DEACTIVE_ADD_BUFF, "3,4,50,1,0,-1,1000", "1", "round", "1#50x0 2#50x1")]
    [InlineData(SPELL_EFFECT_ADD_BUFF_RONDOM_ROUNDIN, "2,50,0,52,1", "1", "", "1#50x0 1#52x1")]
    [InlineData(SPELL_EFFECT_TEAM_ADDBUFF_RANDOM, "50", "1", "101x2 101x3 round round round", "1#50x3")]
    [InlineData(SPELL_EFFECT_TEAM_ADDBUFF_BY_TEAMSKILL, "50", "1", "amulet", "1#50x1 3#50x1")]
    [InlineData(SPELL_EFFECT_BUFF_CHANGE_LEVEL, "1000,2,1", "1#3", "round", "1#90x2")]
    [InlineData(SPELL_EFFECT_ADDBUFFLEVEL_WITH_COUNT, "1,1,50,51,1", "1", "round", "1#50x2 1#51x0")]
    [InlineData(SPELL_EFFECT_ADDBUFFLEVEL_WITH_COUNT, "2,-1,50,51,2", "1", "101>2", "1#50x0 1#51x3")]
    public void Buffs_change_with_rounds(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// Here 1x101 means that fighter 1 defeats 101. The rows check whose fall or whose kill counts.
    /// In the first, the fall of enemy 101 adds nothing, and that of hero 2 adds 10 thousandths of
    /// 10,000, which is 100. In the second, the kill by hero 2 does not count for hero 1. In the
    /// last, the effect sits on 101, but the buff goes to its caster, hero 1.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEN_SELF_TEAM_DEAD, "52,10", "1", "1x101 101x2", "1#52=100")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEN_KILLDEAD, "52,3,10", "1", "2x102 1x101", "1#52=100")]
    [InlineData(SPELL_ADDBUFF_AFTER_ENEMY_DEAD, "50", "1", "101x2 2x101", "1#50x1")]
    [InlineData(SPELL_ADDBUFF_AFTER_SELF_DEAD, "50", "1", "101x1", "2#50x1 3#50x1")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEN_DEAD, "52,1", "1#>101", "2x101", "1#52=1000")]
    public void Buffs_change_when_a_fighter_falls(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// Reaching a level must count once. In the ARRIVE_LEVEL_DE row, buff 51 is raised by 1, 2 and
    /// 1. The second step reaches the required 3, and the third must not add another level of buff
    /// 50. In the ENEMY_BUFFEFFECT row, the buff on ally 2 is ignored and the one on enemy 101
    /// counts.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEM_BUFFREMOVE, "50,-1,51", "1#", "1-100 round round round round round", "1#50x1 1#51x0")]
    [InlineData(SPELL_EFFECT_ADDBUFF_TO_CARRIER_WHEM_BUFFREMOVE, "2,50", "1#", "1#90x0", "1#50x1")]
    [InlineData(SPELL_ADDBUFF_WHEN_BUFF_ARRIVE_LEVEL, "3,50", "1#", "1#90 1#90 1#90", "1#50x1")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEN_BUFF_ARRIVE_LEVEL_DE, "51,3,50", "1", "1#51 1#51x2 1#51", "1#50x1")]
    [InlineData(SPELL_EFFECT_ADDBUFF_WHEN_ENEMY_BUFFEFFECT, "51,50", "1", "2#51 101#51", "1#50x1")]
    [InlineData(SPELL_EFFECT_CHANGE_BUFF_AFTER_SKILL, "50,51", "2", "2#50 2>101 1>101", "2#50x0 2#51x1")]
    public void Buffs_change_when_other_buffs_change(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);
}
