/*
 * Checks how far one effect raises or lowers a hit, by the health that is missing after a scripted
 * battle. Each theory passes its row to the inherited `Try`, and the theories are split by what
 * the change depends on: the hit, health, the fighters, buffs or earlier events. Fighters have
 * 10,000 health and a plain hit costs 1,000. An expected loss counts from full health, so it
 * includes losses the script sets up itself: after "101-5000", a hit of 1,500 is expected as
 * "101-6500". Many rows add a second hit or target that must stay at 1,000, to show where the
 * effect stops.
 */
using static Client.SpellEffectDefine;

namespace Client.Tests.Battle;

/// <summary>
/// Tests effects that change damage or healing. In most cases, the effect's values end with two numbers. The first one selects the damage dealt (3),
/// the damage taken (19) or healing (11). The second one is the change in thousandths. For example, "3,500" increases the damage dealt by half.
/// </summary>
public class DamageChangeTests : BattleEffectCases
{
    /// <summary>
    /// Levels multiply the change: two levels of 500 turn 1,000 into 2,000, while fighter 2, who
    /// lacks the buff, still does 1,000. A critical hit multiplies on top, so 1,000 x 1.5 x 1.5
    /// gives 2,250. "/3" after a target is the number of units spent, and 3 x 100 thousandths gives
    /// 1,300. The loss of 1,015 from `SPELL_EFFECT_RANDOM_ADD_DAMAGE` is an exact figure, so that
    /// row relies on the battle drawing the same random numbers on each run.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_DEACTIVE_DAMAGEADD, "0,-1,3,500", "1#2", "1>101 2>102", "101-2000 102-1000")]
    [InlineData(SPELL_EFFECT_DEACTIVE_DAMAGEADD, "2,-1,3,500", "1", "1>101 102@uncritical=0 1@critical=2000 1>102", "101-1000 102-2250")]
    [InlineData(SPELL_EFFECT_DEACTIVE_DAMAGEADD, "3,-1,3,100", "1", "1>101", "101-1300")]
    [InlineData(SPELL_EFFECT_DEACTIVE_BEDAMAGEADD, "0,19,500", "101", "1>101", "101-1500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_WHEN_ATTACK, "3,500", "1", "1>101", "101-1500")]
    [InlineData(SPELL_EFFECT_RANDOM_ADD_DAMAGE, "2,300", "1", "1>101", "101-1015")]
    [InlineData(SPELL_DAMAGE_CHANGE_RANDOM_VALUE, "2,300,300", "1", "1>101", "101-1300")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BYHITNUM, "3,500,500,500,500", "1", "1>101", "101-1000")] // This effect never changes the damage, because the number of hits is only known after the damage has been calculated.
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_TARGETSELF, "11,500", "1", "1-5000 2-5000 1+1 1+2", "1-3500 2-4000")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_COSTUNITS, "3,100", "1", "1-5000 1>101/3", "101-1300")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_SKILLEFFECTNUM, "3,500", "1", "1>101 1*", "101-2500 102-1000")]
    [InlineData(SPELL_EFFECT_CRITICAL_MUST_AND_DAMAGECHANGE, "3,10", "1", "101@uncritical=0 1>101", "101-1575")]
    [InlineData(SPELL_EFFECT_DAMAGE_CHANGE_BY_TARGETNUM, "1,3,500", "1", "1>101 1*", "101-2500 102-1000")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_TO_MAINTARGET, "3,500", "1", "1*", "101-1500 102-1000")]
    public void Damage_depends_on_the_hit(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// With "2,3,10" the hit grows by 10 thousandths for each per cent of health the target has
    /// lost: 50 x 10 adds 500, and 5,000 + 1,500 makes 6,500. With "100,3,100" only whole steps
    /// count: a loss of 5,500 holds five steps of 1,000, so the hit does 1,500 and the remaining
    /// 500 adds nothing. Where one target is hit twice, the expected loss is the sum, so 2,500
    /// stands for one raised hit and one plain hit, or an equal total.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_DEACTIVE_TARGET_HP_DAMAGEADD, "2,3,10", "1", "101-5000 1>101", "101-6500")]
    [InlineData(SPELL_EFFECT_DAMAGEADD_BY_TARGET_HP, "2,500,3,500", "1", "101-5000 1>101 1>102", "101-6500 102-1000")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_TO_HPPERCENT_MIN, "3,500", "1", "102-5000 1*", "101-1000 102-6500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_SELF_HP, "500,2,3,500", "1", "1>101 1-6000 1>101", "101-2500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_HP_PERCENT, "3,500", "1", "1>101 1-5000 1>101", "101-2500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BEATTACK_BY_HPPERCENT, "19,500", "101", "1>101 1>101", "101-2500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_SELFLOSEHP, "100,3,100", "1", "1-5500 1>101", "101-1500")]
    public void Damage_depends_on_health(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// The attack comparison is strict: 101 with 900 against 1,000 takes 1,500, but 102 with an
    /// equal attack takes 1,000. `SPELL_EFFECT_DAMAGECHANGE_BY_ALLNUM` counts both sides, so six
    /// fighters at 100 each give 1,600. The two guard rows differ in who is hurt beforehand. When 2
    /// is down to half, 1 takes the blow for it and loses 500; when the guard itself is down to
    /// half, 2 takes the full 1,000.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_COMPARE_ATTR, "1,1,3,500", "1", "101@attack=900 1>101 1>102", "101-1500 102-1000")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_LOCATION, "2,3,500", "1", "1*", "101-1000 103-1500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_SPECIALTEXING_NUM, "2,0,-1,3,3,500", "1", "1>101 1x102 1>101", "101-2500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_SPECIALTEXING, "90,-1,3,500", "1", "1>101", "101-1500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_ALLNUM, "3,100", "1", "1>101", "101-1600")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BEATTACK_SPECIAL_MONSTER, "11,19,500", "101", "1>101 102>101", "101-2500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_ATTACK_SPECIAL_MONSTER, "1,3,500", "1", "1>101 1>2", "101-1500 2-1000")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BYTEAMNUM, "3,100", "1", "1>101 1x102 1x103 1>101", "101-2200")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_TO_ATTACK_MAX, "3,500", "1", "102@attack=2000 1*", "101-1000 102-1500")]
    [InlineData(SPELL_EFFECT_GUARD, "1000,19,-500", "1", "2-5000 101>2", "1-500 2-5000")]
    [InlineData(SPELL_EFFECT_GUARD, "1000,19,-500", "1", "1-5000 101>2", "1-5000 2-1000")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_TEAM_EFFECT, "50,3,100,-1,3,50", "2", "1>101 2#50x3 1>101", "101-2350")]
    public void Damage_depends_on_the_fighters(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// Some effects look at the target and others at a whole side.
    /// `SPELL_EFFECT_DAMAGECHANGE_BY_ENEMY_BUFFS` raises a hit on 103 to 1,200 because 101 and 102
    /// carry buff 51, though 103 does not. Levels are read at the moment of each hit: with "3,100"
    /// and three levels, the last row does 1,300, loses a level when 101 strikes back, then does
    /// 1,200, which makes 2,500. The consuming effect spends its three levels on the first hit, so
    /// it totals 1,300 + 1,000.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_APPLYDAMAGE_BY_USEFULBUFFNUMS, "2,2,1,50,51,-1,3,500", "1", "101#50 101#51 1>101 1>102", "101-1500 102-1000")]
    [InlineData(SPELL_EFFECT_APPLYDAMAGE_BY_USEFULBUFFNUMS, "1,1,0,50,-1,3,500", "1", "1#50 1#52 1>101", "101-1500")]
    [InlineData(SPELL_EFFECT_DAMAGEADD_BY_SPECIAL_BUFFID, "51,3,500", "1", "101#51 1>101 1>102", "101-1500 102-1000")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_HAD_BUFFS, "50,52,-1,3,500", "1", "1>101 1#52 1>101", "101-2500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_ENEMY_BUFFS, "51,3,100", "1", "101#51 102#51 1>103", "103-1200")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_BUFFLEVEL, "50,3,100", "1", "1#50x3 1>101", "101-1300")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_TARGET_EFFECT, "300,301,-1,3,500", "1", "101#54 1>101 1>102", "101-1500 102-1000")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_CONSUME_BUFF, "3,100", "1#3", "1>101 1>101", "101-2300 1#90x0")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_BUFFLEVEL_BEAFFECT_KILL, "3,500", "1#", "1x103 1>101", "101-1500 1#90x2")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_BUFFLEVEL_BEAFFECT_BEATTACK, "3,100", "1#3", "1>101 101>1 1>101", "101-2500 1#90x2")]
    public void Damage_depends_on_buffs(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    /// <summary>
    /// The order of moves matters here, as each hit depends on what came before it.
    /// `SPELL_EFFECT_DAMAGECHANGE_BY_SAMETARGET` and `SPELL_EFFECT_DAMAGECHANGE_FIRST_ATTACK` share
    /// a play and the same 2,500 on 101; only the hit on 102 tells them apart, with 1,000 for a new
    /// target against 1,500 for a first attack. With "3,300,200" the bonus falls by 200 after each
    /// skill but not below zero: 1,300 + 1,100 + 1,000 = 3,400. After "wave" the enemies are new,
    /// so the target becomes 201.
    /// </summary>
    [Theory]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_WAVEROUND, "0,3,3,100", "1", "1>101 round 1>101", "101-2300")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_ROUNDS, "1,1,3,500", "1", "1>101 round 1>101", "101-2500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_ENERGY, "3,100", "1", "101x2 1>101", "101-1400")]
    [InlineData(SPELL_EFFECT_DAMAGEADD_REDUCE_AFTERSKILL, "3,300,200", "1", "1>101 1>101 1>101", "101-3400")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_DIF_SKILL_SAMEWAVE, "11,500", "1", "1-9000 1+1/2 1+1/3 1+1", "1-5500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_UNBEDAMAGE_SAMEWAVE, "3,500", "1", "1>101 101>1 1>101", "101-2500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BYSELF_FIRST_BEATTACK, "3,500", "1", "1>101 2+1 1>101 wave 1>201", "201-1500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_SAMETARGET, "3,500", "1", "1>101 1>101 1>102", "101-2500 102-1000")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_FIRST_ATTACK, "3,500", "1", "1>101 1>101 1>102", "101-2500 102-1500")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_WAVE_FIRST_SKILL, "3,500", "1", "1>101 1>101 1>101/2", "101-4000")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_BEATTACK_TIMES, "1,100,50,3,300,0,-1,19,1", "101", "1>101 1>101 round 1>101", "101-3350")]
    [InlineData(SPELL_EFFECT_DAMAGECHANGE_BY_BATTLEDEADNUMS, "3,100", "1", "1>101 1x103 1>101", "101-2100")]
    public void Damage_depends_on_earlier_events(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);
}
