namespace Client;

[Template("Battle/BattleResult/BattleResultWnd", "secondnode/BattleResultHeroCell")]
public sealed partial class BattleResultHeroCell : WoxComponent
{
    [Node("heronode")] Node m_heronode;
    [Node("hpform")] Node m_hpform;
    [Node("hpform/hpbgsp")] UIProgressBar m_hpbar;
    [Node("hpform/hpbgsp/hpsp")] UISprite m_hpSp;
    [Node("hpform/hppercentLb")] UILabel m_hppercentLb;
    [Node("EffectNode")] Node m_EffectNode;

    public bool p_isshowHp = true;
    public bool IsWounded => m_EffectNode.Active;
    public long HeroId { get; private set; }
    /// <summary>The name of the sprite with the cheering or fallen hero. Empty if there is none.</summary>
    public string Picture { get; private set; } = "";

    BaseHeroCell m_herocell = null!;
    AilmentRow ailments = null!;

    /// <summary>Sets the template of the hero's tile. Must be called before SetData.</summary>
    public void SetHeroCellGo(Template tile)
    {
        m_herocell = tile.Create(m_heronode).Add<BaseHeroCell>();
        ailments = new AilmentRow(m_EffectNode);
    }

    /// <summary>Shows a hero's state after the battle. If the hero does not belong to the player, the data comes from the battle itself.</summary>
    public void SetData(battle_result_hero_info info, BattleType battletype)
    {
        var hero = BattleManager.Instance.ModeOf(battletype).HeroOf(info.heroid) ?? BattleManager.Instance.p_BattleCore?.getCreatureById(info.heroid)?.p_data;
        if (hero is not null) m_herocell.SetData(hero);
        var isFallen = p_isshowHp && info.left_hp == 0;
        m_herocell.SetIsBlack(isFallen);
        HeroId = info.heroid;
        Picture = hero is not null && model_config.Instance.FindById(HeroUtil.getHeroResId(hero)) is { } model ? (isFallen ? "weary_" : "cheer_") + model.role_path : "";
        m_hpform.Active = p_isshowHp;
        if (p_isshowHp) UIUtils.SetHeroHpPercentShow(info.left_hp, info.hp_max, m_hpSp, m_hpbar, m_hppercentLb);
        ailments.Show(p_isshowHp ? hero : null);
    }
}
