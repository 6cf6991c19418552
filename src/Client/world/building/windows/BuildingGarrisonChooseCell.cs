namespace Client;

/// <summary>
/// A hero whom the player can select as a guard for a building. Selected heroes have a mark, and heroes who are busy elsewhere have an icon.
/// </summary>
[Template("Building/BuildingGarrisonWnd", "BuildingChooseRoleCell")]
public sealed partial class BuildingGarrisonChooseCell : NewQorBaseCell<BaseData>
{
    public const int Columns = 2;

    // These three callbacks must be set before SetData is called. The first one runs when the player taps the hero. The second one returns whether
    // the hero is selected.
    public Action<BaseData>? p_choosecallFunc;
    public Func<BaseData, bool>? p_getIsChooseFunc;
    /// <summary>Whether a hero guards the building now, before the player confirms the new selection.</summary>
    public Func<BaseData, bool>? p_getIsGrassionFunc;

    [Node("choosenode")] Node m_chooseNode;
    [Node("choosenode/heropos")] Node m_heropos;
    [Node("choosenode/choosenode")] Node m_mark;
    [Node("choosenode/usednode")] Node m_usednode;
    [Node("choosenode/usednode/statuSp")] UISprite m_herostatuSp;

    BaseHeroCell m_herocell = null!;
    bool m_isplayedappera;

    public override object? GetDataId() => m_data?.getValueInt64(ATTR_ID);

    public void SetHeroCell(Template tile)
    {
        m_herocell = tile.Create(m_heropos).Add<BaseHeroCell>();
        m_herocell.setTouchEnable(false);
        m_chooseNode.OnSingleClick(() => p_choosecallFunc?.Invoke(m_data));
    }

    protected override void initCell()
    {
        m_herocell.SetData(m_data);
        UpdateChooseState();
    }

    /// <summary>Returns what a hero is doing. Ignores serious wounds, since wounded heroes can guard a building, too.</summary>
    static HeroDefine.HeroStatu StateOf(BaseData hero) =>
        HeroListManager.Instance.GetHeroStatu(hero.getValueInt64(ATTR_ID), [(int)HeroDefine.HeroStatu.SeriousInjury]);

    /// <summary>
    /// Whether the hero is exploring, on an errand or in the Infirmary. The player must call such heroes back before they can guard a building.
    /// </summary>
    public static bool IsAway(BaseData hero) => StateOf(hero) is not (HeroDefine.HeroStatu.Normal or HeroDefine.HeroStatu.Room);

    public void UpdateChooseState()
    {
        if (m_data is null || p_getIsChooseFunc is null) return;
        m_mark.Active = p_getIsChooseFunc(m_data);
        var state = StateOf(m_data);
        m_usednode.Active = !m_mark.Active && p_getIsGrassionFunc?.Invoke(m_data) != true && state != HeroDefine.HeroStatu.Normal;
        if (m_usednode.Active) HeroUtil.setHeroState(m_herostatuSp, state, false);
        m_herocell.SetIsGray(m_usednode.Active);
    }

    public override void OnCellPosFinish(int showindex)
    {
        if (m_isplayedappera) return;
        m_isplayedappera = true;
        var row = (showindex - 1) / Columns;
        Node.GetOrAdd<CellBounceAppearTween>().PlayForwad(row switch { 0 => 10, 1 => 80, _ => 100 }, row * 0.05f, 0.15f, 10, 0.1f, 1, null);
    }
}
