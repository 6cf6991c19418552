namespace Client;

/// <summary>The portrait of a player in its frame.</summary>
[Template("BaseHero/BaseRoleCell")]
public sealed partial class BaseRoleCell : NewQorBaseCell<BaseData>
{
    /// <summary>Handles taps. If null, the portrait does not react to taps.</summary>
    public Action<BaseData>? OnChooseCellCall
    {
        get;
        set
        {
            field = value;
            SetTouchEnable(value is not null);
        }
    }

    [Node("iconbgsp")] Node m_rolebgSp;
    [Node("iconbgsp")] HitBox m_collider;
    [Node("iconbgsp/iconsp")] UISprite m_roleSp;
    [Node("iconbgsp/FrameSp")] UISprite m_roleframeSp;

    public void SetTouchEnable(bool enable) => m_collider.Enabled = enable;

    protected override void initCell()
    {
        RoleUtil.SetRoleIconById(m_roleSp, m_data.getValueInt32(ATTR_ICON));
        RoleUtil.SetRoleFrameBgById(m_roleframeSp, m_data.getValueInt32(ATTR_ICON_FRAME));
    }

    protected override void onCreated()
    {
        m_rolebgSp.OnClick(() =>
        {
            if (m_data is not null) OnChooseCellCall?.Invoke(m_data);
        });
        SetTouchEnable(false);
    }
}
