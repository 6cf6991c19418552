using static Shared.ItemAttrKey;

namespace Client;

/// <summary>A hero's robot slot. Shows the robot or, if the slot is empty, an invitation to choose one.</summary>
[Template("HeroInfo/GearPlace")]
public sealed partial class GearPlace : WoxComponent
{
    const int MaxStars = 5;

    [Node("ChoseEquip")] Node m_emptyGo;
    [Node("NormalCell")] UISprite m_frameSp;
    [Node("NormalCell/Icon")] UISprite m_iconSp;
    [Node("chosenSp")] Node m_chosenSp;
    [Node("Label")] UILabel m_titleLb;

    string m_effectname = "";
    int m_effect;

    public void SetChosen(bool isChosen) => m_chosenSp.Active = isChosen;

    public void PlayChange() => Node.Get<UIEffect>()?.play();

    /// <summary>Shows the robot that the hero uses as gear. The robot glows if it was made for this hero.</summary>
    public void Show(ItemVo? gear, BaseData hero)
    {
        (m_emptyGo.Active, m_frameSp.Node.Active) = (gear is null, gear is not null);
        var isSpecial = gear is not null && ItemManager.Instance.IsSpecialEquip(hero, gear.getValueInt32(ITEM_ATTR_PROTO));
        m_titleLb.Text = Text(isSpecial ? "SPECIAL_EQUIP_STR" : "MainUI_BUILDING_BREAKDOWN_STR");
        m_titleLb.Color = isSpecial ? ColorDefine.NORMALYELLO : ColorDefine.NORMAL_WHITE;
        if (gear is null) return;
        var stars = gear.getValueInt32(ITEM_ATTR_STARLEVEL);
        (m_iconSp.SpriteName, m_frameSp.SpriteName) = (gear.getValueString(ITEM_ATTR_ICON) ?? "", RobotManage.Instance.getrobotHerobg(stars));
        SetGlowEffect(!isSpecial ? "" : stars == MaxStars ? "UI_zhuanshuzhuangbei_gold" : "UI_zhuanshuzhuangbei_purple");
    }

    protected override void onDestroyed() => SetGlowEffect("");

    void SetGlowEffect(string effect)
    {
        if (effect == m_effectname) return;
        if (m_effectname.Length > 0) Global.uiEffectMgr?.removeFXByKey(m_effect);
        m_effectname = effect;
        if (effect.Length > 0)
            m_effect = UIParticleEffectManager.Instance.addUIParticleFX(WndNameDefine.HERO_INFO_WND, "", effect, m_frameSp.Node, 0, RQAdd: -1);
    }
}
