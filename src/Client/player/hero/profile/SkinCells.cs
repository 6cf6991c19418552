namespace Client;

/// <summary>A group of clothing parts that are unlocked together, after enough breakthroughs or awakenings.</summary>
[Template("HeroInfo/SkinNode", "BodyNode/Node1")]
public sealed partial class SkinBodyCell : WoxComponent
{
    [Node("nameLb")] UILabel m_nameLb;
    [Node("LockState")] Node m_lockState;

    bool isOpen;

    public void Show(int group, bool isOpen)
    {
        this.isOpen = isOpen;
        m_lockState.Active = !isOpen;
        m_nameLb.Text = Text($"SKIN_BODY_NAME_{group}");
        SetSelected(false);
    }

    public void SetSelected(bool isSelected) => Node.Get<UISprite>()!.SpriteName = !isOpen ? "ranse_anniu2" : isSelected ? "ranse_anniu" : "ranse_anniu1";
}

[Template("HeroInfo/SkinNode", "BodyNode/bodycolornode/ColorCell")]
public sealed partial class SkinBodyColorCell : WoxComponent
{
    [Node("bgsp")] UISprite m_bgSp;
    [Node("colorsp")] UISprite m_colorSp;

    public int Part { get; private set; }

    public void Show(int part, Action<int> choose)
    {
        Part = part;
        m_bgSp.Node.OnClick(() => choose(part));
    }

    public void SetSelected(bool isSelected) => m_bgSp.SpriteName = isSelected ? "ranse_buweixuanzhong" : "ranse_buwei";

    public void SetColour(Color colour) => m_colorSp.Color = colour;
}

[Template("HeroInfo/SkinNode", "ColorNode/ChooseNode/cellposnode/CellNode")]
public sealed partial class SkinCell : WoxComponent
{
    [Node("bgsp")] Node m_bgSp;
    [Node("bgsp/icon")] UISprite m_icon;
    [Node("locksp")] Node m_lockSp;
    [Node("ChooseIcon")] Node m_chooseIcon;

    public void Bind(Action choose) => m_bgSp.OnClick(choose);

    public void SetIsLocked(bool isLocked) => (m_lockSp.Active, m_bgSp.Active) = (isLocked, !isLocked);

    public void SetIsChoosed(bool isChosen) => m_chooseIcon.Active = isChosen;

    public void SetColour(Ternary<int>? colour)
    {
        Node.Active = colour is not null;
        if (colour is not null) m_icon.Color = ColorUtils.hsvInt2rgbC(colour);
    }
}
