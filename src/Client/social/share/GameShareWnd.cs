namespace Client;

/// <summary>A list of things that the player can share for a reward.</summary>
[Template("Charge/GameShareWnd")]
public sealed partial class GameShareWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemcellGo;
    [Node("closeBtn")] Node close;
    [Node("InfoNode/Node")] QorGridList m_grid;

    protected override void init() => m_closeBtn = close;

    protected override void onInitLoadCompleted()
    {
        m_grid.OnCreateCell += node => node.GetOrAdd<GameShareCell>().setItemCell(m_itemcellGo);
        m_grid.init();
    }

    /// <summary>Empty, so that scripts can fill the list.</summary>
    protected override void initWnd() { }
}

/// <summary>An entry in the list of things to share.</summary>
[Template("Charge/GameShareWnd", "InfoNode/CellGo")]
public sealed partial class GameShareCell : NewQorBaseCell
{
    [Node("bg/ItemNode")] Node m_itemPos;
    [Node("bg/titleLb")] public UILabel m_titleLb;
    [Node("bg/desLb")] public UILabel m_desLb;
    [Node("bg/BtnNode")] public UISprite m_btnSp;
    [Node("bg/BtnNode/Label")] public UILabel m_btnLb;

    Template m_itemcellGo = null!;

    public BaseItemCell? m_itemcell { get; private set; }

    public void setItemCell(Template cell) => m_itemcellGo = cell;

    public override void init() => m_itemcell = m_itemcellGo.Create(m_itemPos).Add<BaseItemCell>();

    /// <summary>Empty, so that scripts can set the texts and the reward.</summary>
    protected override void initCell() { }
}
