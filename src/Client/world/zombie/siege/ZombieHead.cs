namespace Client;

/// <summary>The buttons for fighting a zombie: one above its head while it attacks a building, and one at its feet once it is weak.</summary>
public sealed class ZombieHead(ZombieVo data) : CitySign("NewZombie/ZombieHead")
{
    ZombieVo m_data = data;
    ZombieHeadUI? m_headUI;

    protected override Node? Layer => UIManager.Instance.mainUIUpHeadLayer;

    public void ReSetData(ZombieVo data)
    {
        m_data = data;
        m_headUI?.setData(data);
    }

    public void UpdateUI() => m_headUI?.UpdateUI();

    public override void updatePos()
    {
        Place(m_headUI?.GetTopForm(), m_topform, m_bottomform, SignRank.Call);
        Place(m_headUI?.GetBottomForm(), m_bottomform, m_bottomform, SignRank.Danger);
    }

    protected override void Fill(Node head)
    {
        m_headUI = head.Add<ZombieHeadUI>();
        m_headUI.setData(m_data);
    }
}

[Template("NewZombie/ZombieHead")]
public sealed partial class ZombieHeadUI : WoxComponent
{
    [Node("head")] Node m_top;
    [Node("bottom")] Node m_bottom;
    [Node("head/attack")] Node m_attack;
    [Node("bottom/weak")] Node m_weak;
    [Node("head/attack/chooseBtn")] Node m_attackBtn;
    [Node("bottom/weak/chooseBtn")] Node m_weakBtn;

    ZombieVo m_data = null!;

    public Node GetTopForm() => m_top;
    public Node GetBottomForm() => m_bottom;

    public void setData(ZombieVo zombievo)
    {
        m_data = zombievo;
        UpdateUI();
    }

    public void UpdateUI() => (m_attack.Active, m_weak.Active) = (m_data.GetIsInAttack(), m_data.GetIsInWeak());

    protected override void onCreated()
    {
        m_attackBtn.OnClick(() => ZombieManager.Instance.send_zombie_click_kill_c2s(m_data.p_id));
        m_weakBtn.OnClick(() => ZombieManager.Instance.send_zombie_clean_weak_c2s(m_data.p_id));
    }
}
