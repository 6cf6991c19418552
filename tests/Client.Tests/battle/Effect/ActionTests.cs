using static Client.SpellEffectDefine;

namespace Client.Tests.Battle;

/// <summary>Effects that perform actions: repeated attacks, counterattacks, spreading, stealing, summoning and reviving.</summary>
public class ActionTests : BattleEffectCases
{
    [Theory]
    [InlineData(SPELL_EFFECT_SERISE_ATTACK, "1000,1,0,1,2,1", "1!", "1x102 1x103 101@dodge=2000000 1>101", "101-2000")]
    [InlineData(SPELL_EFFECT_SERISE_ATTACK, "1000,1,0,2,1,1", "1!", "1>101", "101-2500")]
    [InlineData(SPELL_EFFECT_DEACTIVE_SERISEATTACK_WHEN_KILL, "2,500", "1", "1x103 101-9500 1>101", "102-1000")]
    [InlineData(SPELL_EFFECT_DEACTIVE_SERISEATTACK_WHEN_KILL, "1,0,1000,2", "1", "1>101", "101-2000")]
    [InlineData(SPELL_EFFECT_DEACTIVE_SERISEATTACK_WHEN_KILL, "1,0,1000,3,51", "1", "1x103 101#51 1>101", "101-1000 102-1000")]
    [InlineData(SPELL_EFFECT_DEACTIVE_SERISEATTACK_WHEN_KILL, "1,0,1000,5,500", "1", "2-8000 1+2", "2-6000")]
    [InlineData(SPELL_EFFECT_SERISEATTACK_ADDOVER_FIX_DAMAGE, "500;15:1,0", "1", "1x103 101-9500 1>101", "102-1250")]
    [InlineData(SPELL_EFFECT_EXTRA_UNIT_ADD_SERISE_ATTACK, "1000", "1", "1>101/3 1>101/4", "101-3000")]
    public void Again(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    [Theory]
    [InlineData(SPELL_EFFECT_REFLECT_AFTER_BE_ATTACK, "1,1000,1", "101", "1>101", "1-1000")]
    [InlineData(SPELL_EFFECT_REFLECT_AFTER_BE_ATTACK, "2,1000,1", "101", "1>101 101#55 2@attack=300 2>101", "1+0 2-1000")]
    [InlineData(SPELL_EFFECT_REFLECT_AFTER_ENEMY_FIRSTATTACK, "1", "101", "1>102 2>102", "1-1000 2+0")]
    [InlineData(SPELL_EFFECT_REFLECT_CASTER_AFTER_CARRIER_BEATTACK, "1", "2#>1", "101>1", "101-1000")]
    [InlineData(SPELL_EFFECT_BE_ATTACK_AGAIN_BY_BUFF_CASTER, "1000,1", "2#>101", "1>101", "101-2000")]
    [InlineData(SPELL_EFFECT_DO_ACTION_WHEN_ATTACK, "1,1000,0,51,2", "1", "1>101", "101#51x1")]
    [InlineData(SPELL_EFFECT_DO_ACTION_WHEN_ATTACK, "4,1000,1,2,1", "1", "1x103 101-9500 1>101", "102-1000")]
    [InlineData(SPELL_EFFECT_DO_ACTION_WHEN_BEATTACK, "1,1000,0,51,2", "101", "1>101", "1#51x1")]
    [InlineData(SPELL_EFFECT_REACT_ONLY_DAMAGE, "500", "101", "1>101", "1-500")]
    [InlineData(SPELL_EFFECT_BACKTRACK, "1,500", "1", "1-2000 101-5000 round 1>101", "101-5000")]
    [InlineData(SPELL_EFFECT_INHIBIT, "", "1!#>101", "101>2 101>2", "101-1000")]
    public void Effects_react_to_attacks(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    [Theory]
    [InlineData(SPELL_EFFECT_DELETE_BUFF_ATTER_ROUNDOUT_WITHATTACK, "50", "101!", "101#50 round", "101#50x0")]
    [InlineData(SPELL_EFFECT_CLEAR_SPECIFIED_BUFFS_AFTERSKILL, "50,51", "1", "1#50 1#51 1>101", "1#50x0 1#51x0")]
    [InlineData(SPELL_EFFECT_CLEAR_SPECIFIED_BUFFS_BEATTACK, "50", "101", "101#50 1>101", "101#50x0")]
    [InlineData(SPELL_EFFECT_REMOVE_ALLBUFF_BY_CONDITION, "1001,1,2,51", "101", "1#51 2#51 round", "1#51x0 2#51x0")]
    [InlineData(SPELL_EFFECT_REMOVE_ALLBUFF_BY_CONDITION, "1001,2,1,51", "101", "102#51 1x101", "102#51x0")]
    [InlineData(SPELL_EFFECT_REMOVEALL_SPECIALBUFF_BYCONDITION, "1,500,1", "1#", "round 1-6000", "1#90x1")]
    [InlineData(SPELL_EFFECT_REMOVEALL_SPECIALBUFF_BYCONDITION, "1,500,1", "1#", "1-6000 round", "1#90x0")]
    [InlineData(SPELL_EFFECT_REMOVE_BUFF_WHEN_CRITICAL, "50", "1", "1#50 101@uncritical=0 1@critical=2000 1>101", "1#50x0")]
    [InlineData(SPELL_EFFECT_DISPERSE, "1,1,0,1000", "1", "101#50 101#51 1>101", "101#50x0 101#51x1")]
    [InlineData(SPELL_EFFECT_DISPERSE, "2,2,1,1000", "1", "1#50 1#51 1#53 1>101", "1#50x1 1#51x0 1#53x1")]
    [InlineData(SPELL_EFFECT_DISPERSE_BE_DODAMAGE, "100;68:2,1,0,1000", "101#", "101>1", "101-1000 101#90x0")]
    [InlineData(SPELL_EFFECT_STEAL_BUFF, "1", "1", "101x2 101x3 101#50x2 1>101", "1#50x2 101#50x0")]
    [InlineData(SPELL_EFFECT_SWITCH_BUFF, "50,50", "1", "1#50x2 1>101", "1#50x1")]
    [InlineData(SPELL_EFFECT_INFECTION, "1,51,1000,0", "1", "101#51x2 1>101", "101#51x2 102#51x2 103#51x2")]
    [InlineData(SPELL_EFFECT_INFECTION, "3,51,1000,0", "1", "101#51x2 101-9500 1>101", "102#51x2")]
    public void Effects_remove_or_transfer_buffs(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    [Theory]
    [InlineData(SPELL_EFFECT_CALL_ASSISTANT, "3,1,2", "1", "round", "1:assistants=3")]
    [InlineData(SPELL_EFFECT_CALL_DEAD_CONTROLLER, "200,500", "1", "1-4000 101x2 101x3 round", "1-6000 2+0 3-10000")]
    [InlineData(SPELL_EFFECT_RELIVE_MEMBEN, "7,2,500", "1", "101x1", "1-5000 0:stuff=4")]
    [InlineData(SPELL_EFFECT_RELIVE_WHEN_NOT_LAST_DEAD, "500", "1", "101x1", "1-10000")]
    [InlineData(SPELL_EFFECT_RELIVE_WHEN_NOT_LAST_DEAD, "500", "1", "101x1 101x2 101x3", "1-5000")]
    [InlineData(SPELL_EFFECT_SELF_DESTRUCT, "1,1,2,500,1", "1", "1>101", "101-2666 102-1666 1-10000")]
    [InlineData(SPELL_EFFECT_SELF_DESTRUCT, "2,1,2,100,0", "1", "101x1", "101-1000 102-1000")]
    [InlineData(SPELL_EFFECT_EXPERIMENT, "50,1000,1,52,0,53", "1", "round", "1#50x2 1#52x1 1#53x0")]
    [InlineData(SPELL_EFFECT_EXPERIMENT, "50,0,1,52,0,53", "1", "round", "1#50x1 1#52x0 1#53x1")]
    public void Effects_add_revive_and_destroy_fighters(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);

    [Theory]
    [InlineData(SPELL_EFFECT_DEACTIVE_DAMAGE_SPUTTER, "300", "1", "1>101", "101-1000 102-300 103-300")]
    [InlineData(SPELL_EFFECT_KILL_OVER_SPUTTERING, "1000,1", "1", "101-9500 1>101", "102-250 103-250")]
    [InlineData(SPELL_EFFECT_DEACTIVE_KILL_OVERFLOW_ADD_ATTACK, "1,1000,1", "1", "101-9500 1>101", "1@attack=1500")]
    [InlineData(SPELL_EFFECT_APPLYDAMAGE_WHEN_HIT_AGAIN, "500,1", "1", "1>101 1>101", "101-2500")]
    [InlineData(SPELL_EFFECT_SEGMENG_DAMAGE_ADD_BY_HITNUM, "500", "1", "1x102 1x103 1~", "101-2500")]
    [InlineData(SPELL_EFFECT_CHANGE_DAMAGE_ACTIVE, "", "1", "101-5000 1>101", "101-6500")]
    [InlineData(SPELL_EFFECT_ADDITIONAL_DAMAGE_BY_HP_BEFORE_ATTACK, "100", "1", "101-5000 1>101", "101-6500")]
    [InlineData(SPELL_EFFECT_ADD_FIXDAMAGE_BY_BUFFCAPACITY, "500", "1#", "1>101 1>101", "101-2500 1#90x0")]
    public void Damage(int type, string args, string owner, string play, string expected) => Try(type, args, owner, play, expected);
}
