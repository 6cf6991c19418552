/*
 * Clones one cell per quality level and marks the recommended one after a short measurement. init
 * creates the cells without a mark; initWnd then counts drawn frames for half a second, and
 * Recommend turns the rate and the current level into the level to mark. A click on a cell applies
 * its level through SettingManager and hides the window. Destroying the window publishes the event
 * for the waiting battle, whether or not a level was chosen.
 */
namespace Client;

/// <summary>Offers three graphics qualities and recommends one, based on the current frame rate.</summary>
public sealed partial class PerformanceSettingWnd : BaseWnd
{
    const float MeasureSeconds = 0.5f;
    const int CellWidth = 320;
    /// <summary>
    /// A rate above 28.5 recommends one level up, 25 to 28.5 the current level, 20 to just under 25
    /// one level down, and less than 20 the lowest level. Recommend must test SlowFrameRate before
    /// FairFrameRate, because a rate of 15 is below both and would otherwise go down only one
    /// level.
    /// </summary>
    const float FastFrameRate = 28.5f, FairFrameRate = 25, SlowFrameRate = 20;

    [Node("shownode/cellpos")] Node m_performpos;
    [Node("shownode/cellpos/PerformanceCell")] Node m_performCellGo;

    readonly List<PerformanceSettingCell> m_cells = [];

    protected override void init()
    {
        m_performCellGo.Active = false;
        for (var level = GamePerformance.LOW_LEVEL; level <= GamePerformance.HIGH_LEVEL; level++)
        {
            var node = m_performCellGo.Clone(m_performpos);
            node.Name += level;
            node.Active = true;
            node.LocalPosition = new Vector3(UIUtils.GetCellPosByMiddle(CellWidth, level, GamePerformance.HIGH_LEVEL), 0, 0);
            var cell = node.Add<PerformanceSettingCell>();
            cell.p_onChooseLevel = OnChooseLevel;
            cell.SetData(level);
            m_cells.Add(cell);
        }
    }

    protected override void initWnd()
    {
        var (pictures, time) = (DrawnFrames, World.Clock.RealTime);
        // Divides by the time that has really passed, not by MeasureSeconds, since the call can
        // come late: 16 frames in 0.6 seconds are about 26.7 per second, which keeps the current
        // level.
        DelayCall(MeasureSeconds, () => InitRecommand((float)((DrawnFrames - pictures) / (World.Clock.RealTime - time))));
    }

    long DrawnFrames => World.Clock.Frame - World.Clock.SkippedFrames;

    /// <param name="rate">The measured frames per second.</param>
    void InitRecommand(float rate)
    {
        var recommended = Recommend(rate, GamePerformance.Instance.m_Level);
        foreach (var cell in m_cells) cell.SetRecommend(cell.GetData() == recommended);
    }

    /// <param name="rate">In frames per second.</param>
    public static int Recommend(float rate, int current) => rate switch
    {
        > FastFrameRate => Math.Min(current + 1, GamePerformance.HIGH_LEVEL),
        < SlowFrameRate => GamePerformance.LOW_LEVEL,
        < FairFrameRate => Math.Max(current - 1, GamePerformance.LOW_LEVEL),
        _ => current,
    };

    void OnChooseLevel(int level)
    {
        SettingManager.Instance.setGraphicsQuality(level);
        // A choice made during a story battle also passes the question step of the prologue.
        if (BattleManager.Instance is { IsInbattleScene: true, Rules.IsStory: true }) PrologueProgress.Pass(PrologueProgress.Question);
        Hide();
    }

    /// <summary>Continues the opening battle, which waits until this window is closed.</summary>
    protected override void onDestroyed()
    {
        if (Global.isSessionOpen) Event.ON_BATTLE_PERFORM_SETEND.Publish();
    }
}

/// <summary>A graphics quality that the player can choose. Its image shows the same scene in this quality.</summary>
[Template("Setting/PerformanceSettingWnd", "shownode/cellpos/PerformanceCell")]
public sealed partial class PerformanceSettingCell : BaseComponent
{
    [Node("bgsp")] UISprite m_bgSp;
    [Node("bgsp/performanceLb")] UILabel m_performLb;
    [Node("bgsp/recommend")] Node m_recommendnode;

    int m_level;

    public Action<int>? p_onChooseLevel;

    public void SetData(int level)
    {
        m_level = level;
        m_performLb.Text = Text($"PERFORMANCE_SETTING_LEVEL_{level}");
        m_bgSp.SpriteName = $"{level}";
        m_bgSp.Node.OnClick(() => p_onChooseLevel?.Invoke(m_level));
        SetRecommend(false);
    }

    public int GetData() => m_level;

    public void SetRecommend(bool isRecommended) => m_recommendnode.Active = isRecommended;
}
