namespace Client;

/// <summary>A slot of the crew.</summary>
/// <param name="index">From 1.</param>
public sealed class AutoBenefitHeroSelectShowCellData(int index)
{
    public int p_index => index;
    /// <summary>Null while the slot is free.</summary>
    public BaseData? p_herodata;

    public bool GetIsHadHeroData() => p_herodata is not null;

    public BaseData? GetHeroData() => p_herodata;

    public void AddHeroData(BaseData hero) => p_herodata = hero;

    public void RemoveHeroData() => p_herodata = null;
}

/// <summary>A slot of the crew: with a hero, free, or locked.</summary>
[Template("AutoBenefit/AutoBenefitChangeMemberWnd", "infonode/HeroSelectShowCell")]
public sealed partial class AutoBenefitHeroSelectShowCell : QorBaseCell
{
    /// <summary>Must be set before the first slot is shown.</summary>
    public Action<AutoBenefitHeroSelectShowCellData>? p_choosecallFunc;

    [Node("chooseBtn")] Node m_chooseBtn;
    [Node("chooseBtn/heronode")] Node m_heronode;
    [Node("chooseBtn/heronode/heropos")] Node m_heropos;
    [Node("chooseBtn/heronode/closeBtn")] Node m_closeBtn;
    [Node("chooseBtn/emptynode")] Node m_emptynode;
    [Node("chooseBtn/emptynode/unlocknode")] Node m_unlocknode;
    [Node("chooseBtn/emptynode/locknode")] Node m_locknode;

    BaseHeroHalfCell m_herohalfcell = null!;
    AutoBenefitHeroSelectShowCellData? m_data;

    public override object? GetData() => m_data;
    public override object? GetDataId() => m_data?.p_index;

    public void SetHeroHalfCellGo(Template card)
    {
        m_herohalfcell = card.Create(m_heropos).Add<BaseHeroHalfCell>();
        m_herohalfcell.setClickState(false);
        m_chooseBtn.OnClick(OnClickCell);
        m_closeBtn.OnClick(OnClickCell);
    }

    public override void SetData(object data)
    {
        m_data = (AutoBenefitHeroSelectShowCellData)data;
        InitUI();
    }

    public void InitUI()
    {
        if (m_data is null) return;
        var hero = m_data.GetHeroData();
        (m_heronode.Active, m_emptynode.Active) = (hero is not null, hero is null);
        m_unlocknode.Active = AutoBenefitManager.Instance.GetPositionIsOpen(m_data.p_index);
        m_locknode.Active = !m_unlocknode.Active;
        if (hero is not null) m_herohalfcell.SetData(hero);
    }

    public void AddHeroData(Action? endcall)
    {
        InitUI();
        endcall?.Invoke();
    }

    public void RemoveHeroData() => InitUI();

    public void OnClickCell()
    {
        if (m_data is not null) p_choosecallFunc?.Invoke(m_data);
    }
}
