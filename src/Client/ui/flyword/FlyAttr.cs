namespace Client;

/// <summary>A change of an attribute, such as a hero's attack. It is shown as a text that rises in front of all windows.</summary>
public readonly record struct FlyAttr(int key, long value, int x, int y, FlyAttr.ATTR_TYPE type)
{
    public enum ATTR_TYPE
    {
        ATTR_KEY = 0,
        /// <summary>The key identifies an item's effect on an attribute, not the attribute itself.</summary>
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
