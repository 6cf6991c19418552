namespace Client;

// Health. The part above the creature's health at the start of the battle is temporary.
public sealed partial class BaseData
{
    // The value 0, boxed only once, since nearly every change sets the temporary health to it.
    static readonly object none = 0L;

    long HpMax => getValueInt64(AttrKeyDefine.ATTR_HPMAX);

    public long getCurHp() => getValueInt64(AttrKeyDefine.ATTR_HP);

    public long getCurTempHp() => getValueInt64(AttrKeyDefine.ATTR_TEMP_HP);

    public long getCurFixHp() => getCurHp() - getCurTempHp();

    /// <summary>Returns the health per thousand of the maximum.</summary>
    public int getCurHpPrecnet() => HpMax == 0 ? 0 : (int)(getCurHp() * Units.PerMille / HpMax);

    /// <summary>Whether health is missing or the hero is wounded.</summary>
    public bool GetIsNeedRecover() => getCurHp() < HpMax || get(AttrKeyDefine.ATTR_SELF_ABNORMALS) is Array { Length: > 0 };

    /// <summary>Changes the health within its limits, and returns the difference.</summary>
    public long ChangeHp(long change, long firstHp, params object?[] args)
    {
        var old = getCurHp();
        var now = Limited(old + change);
        SetTempHp(now - firstHp);
        update(AttrKeyDefine.ATTR_HP, now, args);
        return now - old;
    }

    /// <summary>Turns permanent health into temporary health.</summary>
    public void ChangeHpFixToTemp(long change, params object?[] args)
    {
        SetTempHp(getCurTempHp() + Math.Min(change, getCurFixHp()));
        update(AttrKeyDefine.ATTR_HP, get(AttrKeyDefine.ATTR_HP), args);
    }

    /// <summary>Removes all temporary health, and adds permanent health.</summary>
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
