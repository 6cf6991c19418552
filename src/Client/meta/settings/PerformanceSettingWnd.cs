using System.Numerics;

namespace Client;

/// <summary>Offers three qualities of pictures, and recommends one by how fast the game runs just then.</summary>
public sealed partial class PerformanceSettingWnd : BaseWnd
{
    const float Look = 0.5f;
    const int CellWidth = 320;
    const float Fast = 28.5f, Fair = 25, Slow = 20;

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
        base.init();
    }

    protected override void initWnd()
    {
        var (pictures, time) = (FrameRates, World.Clock.RealTime);
        DelayCall(Look, () => InitRecommand((float)((FrameRates - pictures) / (World.Clock.RealTime - time))));
    }

    long FrameRates => World.Clock.Frame - World.Clock.LeftOut;

    /// <param name="rate">The frames a second that the player has just seen.</param>
    void InitRecommand(float rate)
    {
        var recommended = Recommend(rate, GamePerformance.Instance.m_Level);
        foreach (var cell in m_cells) cell.SetRecommend(cell.GetData() == recommended);
    }

    /// <param name="rate">Frames a second.</param>
    public static int Recommend(float rate, int current) => rate switch
    {
        > Fast => Math.Min(current + 1, GamePerformance.HIGH_LEVEL),
        < Slow => GamePerformance.LOW_LEVEL,
        < Fair => Math.Max(current - 1, GamePerformance.LOW_LEVEL),
        _ => current,
    };

    void OnChooseLevel(int level)
    {
        SettingManager.Instance.setGraphicsQuality(level);
        if (BattleManager.Instance is { IsInbattleScene: true, Rules.IsStory: true }) PrologueProgress.Pass(PrologueProgress.Question);
        Hide();
    }

    /// <summary>The opening battle waits for this.</summary>
    protected override void onDestroyed()
    {
        base.onDestroyed();
        if (Global.isSessionOpen) Event.ON_BATTLE_PERFORM_SETEND.Publish();
    }
}

/// <summary>One quality, with a picture of it: what the player sees behind the window, drawn as it would be.</summary>
[Template("Setting/PerformanceSettingWnd", "shownode/cellpos/PerformanceCell")]
public sealed partial class PerformanceSettingCell : BaseComponent
{
    [Node("bgsp")] UISprite m_bgSp;
    [Node("bgsp/performanceLb")] UILabel m_performLb;
    [Node("bgsp/recommend")] Node m_recommendnode;
    [Node("bgsp/stillTex")] UITexture m_still;

    const float Near = 0.34f;

    int m_level;

    public Action<int>? p_onChooseLevel;

    public void SetData(int level)
    {
        m_level = level;
        m_performLb.Text = Text($"PERFORMANCE_SETTING_LEVEL_{level}");
        m_bgSp.SpriteName = $"{level}";
        m_bgSp.Node.OnClick(() => p_onChooseLevel?.Invoke(m_level));
        SetRecommend(false);
        ShowStill();
    }

    public int GetData() => m_level;

    /// <summary>Without a place to look at, the painted picture stays.</summary>
    void ShowStill()
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return;
        var surroundings = World.Service<RenderScene>();
        var (usual, seen, view) = (surroundings.Quality, camera.CullingMask, camera.FieldOfView);
        surroundings.Quality = SceneQuality.Of(m_level);
        // From afar all three look the same.
        camera.FieldOfView = view * Near;
        // In town it sees the interface, too.
        camera.CullingMask &= ~Layers.Mask(Layer.UI);
        // As many pixels as on the screen, so that each is as sharp as it will be.
        m_still.Source = CaptureBG.Instance.CaptureTextureByCamera(camera, PixelsOf(m_still.Width), PixelsOf(m_still.Height));
        (surroundings.Quality, camera.CullingMask, camera.FieldOfView) = (usual, seen, view);
    }

    int PixelsOf(int units) => Math.Max(1, (int)(units * World.Ui.View.PixelHeight / World.Ui.View.Height));

    protected override void onDestroyed()
    {
        if (m_still.Source is RenderTarget still && Global.isSessionOpen) CaptureBG.Instance.GiveBack(still);
        base.onDestroyed();
    }

    public void SetRecommend(bool isRecommended) => m_recommendnode.Active = isRecommended;
}
