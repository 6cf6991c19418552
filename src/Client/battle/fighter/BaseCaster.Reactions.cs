namespace Client;

// Adds and removes buffs for effects.
public abstract partial class BaseCaster
{
    protected static SkillBuffData BuffOf(int buffid)
    {
        var data = new SkillBuffData();
        data.initSkillBuffData(buffid, 1);
        return data;
    }

    /// <summary>If the change has a negative number of levels, removes these levels of the buff and returns true.</summary>
    protected bool TakesLevels(SpellReflect reflect)
    {
        if (reflect.p_arg2 is null || Convert.ToInt32(reflect.p_arg2) is not (< 0 and var levels)) return false;
        p_buffMgr.removeBuffLevel((int)reflect.p_value, -levels);
        return true;
    }

    protected void AddBuff(SpellReflect reflect, BattleBuff buff)
    {
        if (reflect.p_arg2 is not null) buff.p_origionLevel = Convert.ToInt32(reflect.p_arg2);
        if (reflect.p_arg3 is not null) buff.p_origionRound = Convert.ToInt32(reflect.p_arg3);
        if (reflect.p_arg4 is not null) buff.setDurationValue(Convert.ToInt64(reflect.p_arg4));
        if (reflect.p_arg5 is not null) buff.p_origionRound += Convert.ToInt32(reflect.p_arg5);
        p_buffMgr.addBuff(buff, buff.p_caster, false);
    }

    protected void useRemoveBuffReflect(SpellReflect reflect)
    {
        var id = (int)reflect.p_value;
        if (reflect.p_arg2 is null) p_buffMgr.removeBuffsByBuffIds([id]);
        else p_buffMgr.removeBuffLevel(id, Math.Abs(Convert.ToInt32(reflect.p_arg2)));
    }
}
