namespace Client;

public enum ActiveTopType { Firstcharge = 1, Shop = 2, Active = 3 }

/// <summary>A button in the upper right corner of the main screen.</summary>
public sealed record ActiveTopVo(ActiveTopType p_type, string p_iconname, string p_namekey, Action? p_clickAction);

[Template("MainUI/MainActivity")]
public sealed partial class ActiveTopBtn : WoxComponent
{
    [Node("iconsp")] UISprite icon;
    [Node] UILabel nameLb;
    [Node] Node tips;

    ActiveTopVo m_data = null!;

    public ActiveTopVo GetData() => m_data;

    /// <summary>The area that the tutorial points at.</summary>
    public UIWidget GetGuideArea() => Node.Get<UIWidget>()!;

    public void setData(ActiveTopVo vo)
    {
        m_data = vo;
        (icon.SpriteName, nameLb.Text) = (vo.p_iconname, Text(vo.p_namekey));
    }

    /// <summary>Shows or hides the badge if the button has the given type.</summary>
    public void UpdateTips(ActiveTopType type, bool isshow)
    {
        if (m_data.p_type == type) tips.Active = isshow;
    }

    protected override void onCreated()
    {
        tips.Active = false;
        Node.OnClick(() => m_data.p_clickAction?.Invoke());
    }
}
