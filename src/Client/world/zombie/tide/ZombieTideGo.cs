namespace Client;

/// <summary>The marker of a zombie group in the town. A click shows the group, or removes its remains if it has been beaten.</summary>
public sealed class ZombieTideGo(ZombieTideRemainsPointVo data) : CitySign("Zombie/ZombieTideGo")
{
    static readonly Vector3 over = new(0, 1.5f, 0);

    Vector3 m_worldPos;
    ZombieTideGoUI? m_headUI;

    public ZombieTideRemainsPointVo GetData() => data;
    public int GetPointId() => data.p_id;

    public void AddToPlace(Vector3 worldPos)
    {
        m_worldPos = worldPos;
        Begin();
    }

    public void UpdateZombie() => m_headUI?.Show(data);

    public override void updatePos()
    {
        // Other markers make way for the dangerous group, since it is the best fight of the day.
        if (m_head.Exists())
            HeadManager.Instance.Layout.Add(m_head, m_worldPos + over, m_worldPos, data.IsDangerous && !data.GetIsDeaded() ? SignRank.Answer : SignRank.Danger);
    }

    protected override void Fill(Node head)
    {
        m_headUI = head.Add<ZombieTideGoUI>();
        m_headUI.Show(data);
    }
}

[Template("Zombie/ZombieTideGo")]
public sealed partial class ZombieTideGoUI : WoxComponent
{
    [Node("bgsp")] Node m_checkBtn;
    [Node("bgsp/tagsp")] UISprite m_tagSp;
    /// <summary>Warns that this group may be too strong for the player's team. At most one group in the town has this mark.</summary>
    [Node("bgsp/dangerSp")] Node m_dangerSp;

    public void Show(ZombieTideRemainsPointVo data)
    {
        m_dangerSp.Active = data.IsDangerous && !data.GetIsDeaded();
        m_tagSp.SpriteName = data.GetIsDeaded() ? "sowang" : data.IsDangerous ? "jiangshidanger" : "jiangshitu";
        m_checkBtn.OnClick(() => ZombieTideManager.Instance.OpenGroup(data));
    }
}
