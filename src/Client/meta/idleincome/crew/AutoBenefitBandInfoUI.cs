namespace Client;

/// <summary>
/// Shows the heroes of a band and the bonus that they earn together, next to the band's cell. Heroes who have not been chosen for the crew are
/// darkened.
/// </summary>
[Template("AutoBenefit/AutoBenefitChangeMemberWnd", "toppanel/bandinfo")]
public sealed partial class AutoBenefitBandInfoUI : WoxComponent
{
    const int HeroesInRow = 3, HeroWidth = 120, HeroHeight = 140, RowHeight = 140;
    const float HeroSize = 0.8f;

    // Returns whether a hero of this type has been chosen. Must be set before the first band is shown.
    public Func<int, bool>? p_getIsHadChooseProtoFunc;
    public Action? p_OnCloseInfoFunc;
    public Action<int>? p_callHeroFunc;

    [Node("collider")] Node m_collider;
    [Node("infonode")] Node m_infonode;
    [Node("infonode/bgsp")] UISprite m_bgSp;
    [Node("infonode/titlebgsp/BandCell/bgsp/bandsp")] UISprite m_bandSp;
    [Node("infonode/titlebgsp/bangnameLb")] UILabel m_bandnameLb;
    [Node("infonode/effect/effecttitleLb")] UILabel m_effecttitleLb;
    [Node("infonode/effect/effectpos")] Node m_effectpos;
    [Node("infonode/effect/effectpos/effectcell")] Node m_effectcell;
    [Node("infonode/rolenode/roletitleLb")] UILabel m_roletitleLb;
    [Node("infonode/rolenode/rolepos")] Node m_rolepos;
    [Node("infonode/rolenode/nameLb")] Node m_nameLb;

    NodePool effects = null!, heroes = null!;
    auto_benefit_band_protoItem? band;
    Template m_roleCellGo = null!;
    int m_bgorigionheight;

    public void SetHeroCellGo(Template tile) => m_roleCellGo = tile;

    /// <param name="worldpos">The lower left corner of the panel, in world coordinates.</param>
    public void SetData(int bandid, Vector3 worldpos)
    {
        band = auto_benefit_band_proto.Instance.FindById(bandid)!;
        Node.Active = true;
        (m_bandSp.SpriteName, m_bandnameLb.Text) = (band.icon, Text(band.name_key));
        effects.Show(band.addition.Count, (node, i, _) =>
        {
            node.LocalPosition = new Vector3(AutoBenefitBandEffectCell.RESCELL_WIDTH * i, 0, 0);
            node.Get<AutoBenefitBandEffectCell>()!.SetData(bandid, band.addition[i].list[0], band.addition[i].list[1]);
        });
        heroes.Show(band.bands.Count, (node, i, _) =>
        {
            node.LocalPosition = new Vector3(i % HeroesInRow * HeroWidth, -(i / HeroesInRow) * HeroHeight, 0);
            node.Get<BaseHeroCell>()!.SetData(BaseData.OfHero(band.bands[i]));
            node.Child(m_nameLb.Name).Get<UILabel>()!.Text = Text(servant_hero_proto.Instance.FindById(band.bands[i])?.namekey);
        });
        m_bgSp.Height = m_bgorigionheight + (band.bands.Count - 1) / HeroesInRow * RowHeight;
        UpdateHeroState();
        var position = m_infonode.Parent!.ToLocal(worldpos) + new Vector3(m_bgSp.Width / 2, m_bgSp.Height, 0);
        // Moves the panel to the left if it would extend beyond the screen. This happens for the last bands in the list.
        m_infonode.LocalPosition = position with { X = Math.Min(position.X, (World.Ui.View.Width - m_bgSp.Width) / 2) };
    }

    public void UpdateHeroState()
    {
        if (band is null) return;
        var here = 0;
        foreach (var cell in m_rolepos.GetAll<BaseHeroCell>())
        {
            var isChosen = p_getIsHadChooseProtoFunc?.Invoke(((BaseData)cell.GetData()!).getValueInt32(AttrKeyDefine.ATTR_PROTOID)) == true;
            cell.SetIsBlack(!isChosen);
            if (isChosen) here++;
        }
        var count = HtmlUtils.getUIColorText(Text("COMMON_KUOHAO_STR", here, band.bands.Count), ColorDefine.NEW_YELLOW_HTML);
        m_roletitleLb.Text = HtmlUtils.getUIColorText(Text("AUTO_BENEFIT_CHANGE_MEMBER_BAND_STR", count), ColorDefine.NEW_WHITE_HTML);
    }

    public void onClickClose()
    {
        Node.Active = false;
        p_OnCloseInfoFunc?.Invoke();
    }

    protected override void onCreated()
    {
        m_bgorigionheight = (int)m_bgSp.Height;
        m_effecttitleLb.Text = Text("AUTO_BENEFIT_CHANGE_MEMBER_EFFECT_STR");
        m_effectcell.Active = false;
        effects = new NodePool(() => m_effectcell.Clone(m_effectpos).Add<AutoBenefitBandEffectCell>().Node);
        heroes = new NodePool(MakeHero);
        m_collider.OnClick(onClickClose);
    }

    Node MakeHero()
    {
        var cell = m_roleCellGo.Create(m_rolepos).Add<BaseHeroCell>();
        cell.setButtomState(false);
        cell.OnChooseCellFunc = hero => p_callHeroFunc?.Invoke(hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID));
        cell.Node.LocalScale = new Vector3(HeroSize);
        m_nameLb.Clone(cell.Node).Active = true;
        return cell.Node;
    }
}

/// <summary>A bonus that the crew gets for a complete band of heroes.</summary>
[Template("AutoBenefit/AutoBenefitChangeMemberWnd", "toppanel/bandinfo/infonode/effect/effectpos/effectcell")]
public sealed partial class AutoBenefitBandEffectCell : BaseComponent
{
    public const int RESCELL_WIDTH = 200;

    [Node("ressp")] Node m_resSp;
    [Node("resLb")] UILabel m_resLb;

    public void SetData(int bandid, int resId, int count)
    {
        m_resSp.GetOrAdd<BaseResTips>().setProtoId(resId, 0, true);
        m_resLb.Text = Text(auto_benefit_band_proto.Instance.FindById(bandid)!.effectdes_key, count);
    }
}

/// <summary>A band: heroes who earn more if all of them are in the crew. It has a badge until the player has looked at it.</summary>
[Template("AutoBenefit/AutoBenefitBandCell")]
public sealed partial class AutoBenefitBandCell : QorBaseCell
{
    // Called when the player selects this band.
    public Action<AutoBenefitBandCell>? p_choosecallFunc;
    /// <summary>Returns how many heroes of a band have been chosen.</summary>
    public Func<int, int>? p_getIsActiveFunc;

    [Node("bgsp")] UISprite m_bgSp;
    [Node("bgsp/bandsp")] UISprite m_bandSp;
    [Node("bgsp/tipsp")] Node m_tipSp;
    [Node("bgsp/choosesp")] Node m_chooseSp;
    [Node("bgsp/bandcountLb")] UILabel m_bandcountLb;

    int m_bandId;
    auto_benefit_band_protoItem m_protodata = null!;

    public override object? GetData() => m_bandId;
    public override object? GetDataId() => m_bandId;

    public override void SetData(object data)
    {
        m_bandId = (int)data;
        m_protodata = auto_benefit_band_proto.Instance.FindById(m_bandId)!;
        m_bandSp.SpriteName = m_protodata.icon;
        SetIsSelected(false);
        UpdateActive();
        UpdateTip();
    }

    public void UpdateActive()
    {
        var (here, all) = (p_getIsActiveFunc?.Invoke(m_bandId) ?? 0, m_protodata.bands.Count);
        UIUtils.SetEnabledColor(m_bandSp, here >= all);
        m_bgSp.SpriteName = here < all ? "tray" : "tray_ember";
        m_bandcountLb.Text = Text("COMMON_FENHAO_STR", here, all);
    }

    public void UpdateTip() => m_tipSp.Active = !AutoBenefitManager.Instance.GetBandIsHadChecked(m_bandId);

    public void SetIsSelected(bool isselected) => m_chooseSp.Active = isselected;

    public void OnChooseCell() => p_choosecallFunc?.Invoke(this);

    protected override void onCreated() => m_bgSp.Node.OnClick(OnChooseCell);
}
