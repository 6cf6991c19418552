namespace Client;

/// <summary>The infirmary. No hero lies in it yet.</summary>
public sealed partial class TreatManager : BaseManager<TreatManager>
{
    public bool heroInCureRoom(long heroid) => false;

    /// <summary>Hurt or wounded.</summary>
    public bool GetNeedBeTreat(BaseData hero) =>
        hero.getValueInt64(AttrKeyDefine.ATTR_HPMAX) != hero.getCurHp() || hero.get(AttrKeyDefine.ATTR_SELF_ABNORMALS) is Array { Length: > 0 };
}
