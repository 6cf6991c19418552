namespace Client;

/// <summary>
/// The light that links the selected beads, and a background behind the row of beads. The background is only visible while a breakthrough (an attack
/// by the whole team) is possible.
/// </summary>
[Template("Battle/BattleLink")]
public sealed partial class BattleCommandUnitChooseLinkTip : WoxComponent
{
    const int CellWidth = BattleCommandUnitSetWnd.UNIT_CELL_WIDTH, HalfCell = CellWidth / 2;
    const int BackgroundWidthPerUnit = 100, BackgroundMargin = 110;

    static readonly (Color Line, Color Link) special = (new(255, 255, 234), new(255, 253, 236));

    [Node("linkshow")] Node m_linkshownode;
    [Node("linkshow/linesp")] UISprite m_tipLineSp;
    [Node("linkshow/linneeffect")] Node m_linkGo;
    [Node("breakshow")] Node m_breakshownode;
    [Node("breakshow/cancasteffectbg")] UISprite m_brealeffectBgSp;

    /// <summary>The lights that link two neighbouring beads, by the index of the right one.</summary>
    readonly Dictionary<int, UISprite> m_linkAnims = [];

    public Func<int, Vector3> p_getPosByIndex = null!;
    public Func<int, int> p_LocalIndexByIndex = null!;

    CellPool<UISprite>? pool;
    int m_leftindex, m_rightindex;

    static BattleTeamInfo Team => BattleManager.Instance.p_BattleCore!.getSelfTeamInfo();

    public void Init()
    {
        SetData(-1, -1);
        UpdateCanCastBreakScheme();
    }

    public void OnBigRoundIn() => UpdateCanCastBreakScheme();
    public void OnHeroRoundOut() => UpdateCanCastBreakScheme();
    public void onHadTriggerBreakThrough() => UpdateCanCastBreakScheme();
    public void onNewTriggerBreakThrough() => UpdateCanCastBreakScheme();
    public void OnBattleBreakSchemeEnd() => UpdateCanCastBreakScheme();

    void UpdateCanCastBreakScheme()
    {
        m_brealeffectBgSp.Node.Active = Team.GetBreakThroughCondition();
        m_brealeffectBgSp.Width = BackgroundWidthPerUnit * Team.GetAllActionUnits().Count + BackgroundMargin;
    }

    public void SetData(int leftindex, int rightindex)
    {
        (m_leftindex, m_rightindex) = (leftindex, rightindex);
        var isLinked = leftindex >= 0 && rightindex > leftindex;
        m_linkshownode.Active = isLinked;
        m_breakshownode.Active = !isLinked;
        foreach (var index in m_linkAnims.Keys.Where(index => !isLinked || index < leftindex || index >= rightindex).ToArray()) RemoveLink(index);
        if (isLinked) Draw();
    }

    void RemoveLink(int index)
    {
        m_linkAnims.Remove(index, out var link);
        pool!.Return(link!);
    }

    void Draw()
    {
        var (line, light) = GetColours();
        Place(m_tipLineSp.Node, m_leftindex);
        m_tipLineSp.Width = CellWidth * (m_rightindex - m_leftindex + 1);
        m_tipLineSp.Color = line;
        pool ??= new(m_linkGo, Node, static link => Animate(link, link.SpriteName));
        for (var index = m_leftindex; index < m_rightindex; index++)
        {
            if (!m_linkAnims.TryGetValue(index, out var link)) m_linkAnims[index] = link = pool.Take();
            Place(link.Node, index);
            link.Color = light;
        }
    }

    void Place(Node node, int index) => node.LocalPosition = node.LocalPosition with { X = p_getPosByIndex(index).X + HalfCell };

    /// <param name="images">The name prefix of the animation's images.</param>
    internal static void Animate(UISprite light, string images)
    {
        var animation = light.Node.GetOrAdd<QorSpriteAnimation>();
        (animation.namePrefix, animation.framesPerSecond) = (images, 25);
    }

    (Color Line, Color Link) GetColours()
    {
        if (Team.GetIsSpecialActionUnit(Team.GetUnitsFromToIndex(m_leftindex, m_rightindex), out _)) return special;
        return p_LocalIndexByIndex(m_leftindex) switch
        {
            1 => (new(255, 51, 84), new(255, 5, 0)),
            2 => (new(106, 216, 101), new(0, 255, 65)),
            3 => (new(255, 206, 75), new(255, 195, 0)),
            _ => (new(55, 149, 255), new(0, 86, 255)),
        };
    }
}
