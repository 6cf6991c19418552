namespace Client;

// Health. What lies above the health with which a creature came into the battle is temporary.
public sealed partial class BaseData
{
    // Nearly every change leaves no temporary health: that value is not made anew each time.
    static readonly object none = 0L;

    long HpMax => getValueInt64(AttrKeyDefine.ATTR_HPMAX);

    public long getCurHp() => getValueInt64(AttrKeyDefine.ATTR_HP);

    public long getCurTempHp() => getValueInt64(AttrKeyDefine.ATTR_TEMP_HP);

    public long getCurFixHp() => getCurHp() - getCurTempHp();

    /// <summary>Health in thousandths of the most.</summary>
    public int getCurHpPrecnet() => HpMax == 0 ? 0 : (int)(getCurHp() * Units.PerMille / HpMax);

    /// <summary>Hurt or wounded.</summary>
    public bool GetIsNeedRecover() => getCurHp() < HpMax || get(AttrKeyDefine.ATTR_SELF_ABNORMALS) is Array { Length: > 0 };

    /// <summary>Changes the health within its limits and returns by how much.</summary>
    public long ChangeHp(long change, long firstHp, params object?[] args)
    {
        var old = getCurHp();
        var now = Limited(old + change);
        SetTempHp(now - firstHp);
        update(AttrKeyDefine.ATTR_HP, now, args);
        return now - old;
    }

    /// <summary>Turns health that would stay into temporary health.</summary>
    public void ChangeHpFixToTemp(long change, params object?[] args)
    {
        SetTempHp(getCurTempHp() + Math.Min(change, getCurFixHp()));
        update(AttrKeyDefine.ATTR_HP, get(AttrKeyDefine.ATTR_HP), args);
    }

    /// <summary>Gives up the temporary health for some that stays.</summary>
    public void ChangeHpTempToFix(long change, params object?[] args)
    {
        var now = Limited(getCurFixHp() + change);
        SetTempHp(0);
        update(AttrKeyDefine.ATTR_HP, now, args);
    }

    public void ReInitHp(long newHp, long origionHp)
    {
        SetTempHp(newHp - origionHp);
        update(AttrKeyDefine.ATTR_HP, newHp, true);
    }

    long Limited(long health) => Math.Min(Math.Max(0, health), HpMax);

    void SetTempHp(long health) => update(AttrKeyDefine.ATTR_TEMP_HP, health > 0 ? health : none, noArgs);
}
