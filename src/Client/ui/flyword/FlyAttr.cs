namespace Client;

/// <summary>A changed attribute to show on the message layer.</summary>
public readonly record struct FlyAttr(int key, long value, int x, int y, FlyAttr.ATTR_TYPE type)
{
    public enum ATTR_TYPE
    {
        ATTR_KEY = 0,
        /// <summary>The effect of an item on the attribute.</summary>
        ATTR_EFFECT_KEY = 1,
    }

    public bool IsFightValue => key == AttrKeyDefine.ATTR_FIGHTFORCE;

    public void makeWord(UILabel attrstrLb, UILabel attrLb)
    {
        var isChange = type == ATTR_TYPE.ATTR_KEY;
        attrstrLb.Text = Text((isChange ? "Attr_Key_" : "Attr_Effect_") + key);
        attrLb.Text = isChange ? ItemUtil.getOnlyAttrChangeStr(key, value) : ItemUtil.getOnlyAttrEffectStr(key, value);
    }
}
