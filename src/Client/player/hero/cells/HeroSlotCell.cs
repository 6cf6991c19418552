namespace Client;

/// <param name="index">The number of the slot (counted from 1).</param>
public class HeroSlot(int index)
{
    public int p_index => index;
    public BaseData? p_herodata;
}

public abstract partial class HeroSlotCell : NewQorBaseCell<HeroSlot>
{
    // These callbacks must be set before SetData is called.
    public Action<HeroSlot>? p_choosecallFunc;
    public Func<int, bool>? p_getIsLocked;

    [Node("chooseBtn")] Node m_chooseBtn;
    [Node("chooseBtn/heronode")] Node m_heronode;
    [Node("chooseBtn/heronode/heropos")] Node m_heropos;
    [Node("chooseBtn/emptynode")] Node m_emptynode;
    [Node("chooseBtn/emptynode/unlocknode")] Node m_unlocknode;
    [Node("chooseBtn/emptynode/locknode")] Node m_locknode;

    BaseHeroHalfCell m_herohalfcell = null!;

    public override object? GetDataId() => m_data?.p_index;

    public virtual void SetHeroHalfCellGo(Template card)
    {
        m_herohalfcell = card.Create(m_heropos).Add<BaseHeroHalfCell>();
        m_herohalfcell.p_canclick = false;
        m_chooseBtn.OnClick(OnClickCell);
    }

    protected override void initCell() => Draw();

    public void Draw()
    {
        if (m_data is null) return;
        var hero = m_data.p_herodata;
        (m_heronode.Active, m_emptynode.Active) = (hero is not null, hero is null);
        m_locknode.Active = p_getIsLocked?.Invoke(m_data.p_index) == true;
        m_unlocknode.Active = !m_locknode.Active;
        if (hero is not null) ShowHero(hero);
    }

    protected virtual void ShowHero(BaseData hero) => m_herohalfcell.SetData(hero);

    public void OnClickCell()
    {
        if (m_data is not null) p_choosecallFunc?.Invoke(m_data);
    }
}
