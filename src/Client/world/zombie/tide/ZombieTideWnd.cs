using static Shared.ZombieTideDefine;

namespace Client;

/// <summary>Shows the progress towards the next zombie attack, in three stages, and how often the town has survived.</summary>
public sealed partial class ZombieTideWnd : BaseWnd
{
    [Node("shownode/closeBtn")] Node closeBtn;
    [Node("shownode/desnode/desLb")] UILabel desLb;
    [Node("shownode/stagenode/stage1")] Node stage1;
    [Node("shownode/stagenode/stage2")] Node stage2;
    [Node("shownode/stagenode/stage3")] Node stage3;
    [Node("shownode/stagenode/progress")] Node progress;
    [Node("shownode/stagenode/progress/normal")] Node normal;
    [Node("shownode/stagenode/progress/normal/yellowbarsp")] UIProgressBar yellowBar;
    [Node("shownode/stagenode/progress/normal/yellowbarsp/foreSp")] UISprite yellowFill;
    [Node("shownode/stagenode/progress/normal/redbarsp")] UIProgressBar redBar;
    [Node("shownode/stagenode/progress/clean")] Node clean;
    [Node("shownode/stagenode/progress/clean/cleanbarsp")] UIProgressBar cleanBar;
    [Node("shownode/stagenode/progress/clean/searchBtn")] Node searchBtn;
    [Node("shownode/stagenode/progress/progressLb")] UILabel progressLb;
    [Node("shownode/stagenode/recordnode/resisttimeLb")] UILabel resisttimeLb;
    [Node("shownode/stagenode/recordnode/perfectresisttimeLb")] UILabel perfectresisttimeLb;

    /// <summary>The opacity of the previous stage's bar, which is always full. An opaque full bar would look like the current stage's bar.</summary>
    const float PreviousStageAlpha = 0.3f;

    Node[] m_stages = [];
    float m_stagedis, m_stagebigdis, m_dis_stage_to_progress;

    static ZombieTideManager Tide => ZombieTideManager.Instance;

    protected override void init()
    {
        m_closeBtn = closeBtn;
        m_stages = [stage1, stage2, stage3];
        (m_stagedis, m_stagebigdis) = (LocalYOf(stage2) - LocalYOf(stage3), LocalYOf(stage1) - LocalYOf(stage2));
        m_dis_stage_to_progress = LocalYOf(stage1) - LocalYOf(progress);
    }

    protected override void initFixLb()
    {
        foreach (var (i, stage) in m_stages.Index()) stage.Child("stageLb").Get<UILabel>()!.Text = Text($"ZOMBIETIDE_STAGE_{i + 1}");
    }

    protected override void registEvent() => searchBtn.OnClick(() =>
    {
        Hide();
        BuildingCityManager.Instance.SetFocusToGroup();
    });

    protected override void initWnd()
    {
        var (value, limit) = Tide.GetCurProgressShow();
        var count = Text("COMMON_FENHAO_STR", HtmlUtils.getUIColorText($"{value}", ColorDefine.NEW_YELLOW_HTML), limit);
        progressLb.Text = HtmlUtils.getUIColorText(count, ColorDefine.NEW_WHITE_HTML);
        var stage = Math.Clamp(Tide.GetCurStage(), 1, m_stages.Length);
        ShowBars((ZombieStage)stage, limit > 0 ? (float)value / limit : 0);
        ArrangeStages(stage);
        InitTimes();
    }

    void ShowBars(ZombieStage stage, float progress)
    {
        var isClean = stage == ZombieStage.CLEAN;
        (normal.Active, clean.Active) = (!isClean, isClean);
        desLb.Text = Text(isClean ? "ZOMBIETIDE_CLEAN_DES_STR" : "ZOMBIETIDE_NORMAL_DES_STR");
        cleanBar.Value = progress;
        yellowFill.Alpha = stage == ZombieStage.YELLOW ? 1 : PreviousStageAlpha;
        (yellowBar.Value, redBar.Value) = stage == ZombieStage.YELLOW ? (progress, 0f) : (1f, progress);
    }

    /// <summary>Moves the stages apart, so that the progress bars fit below the current stage.</summary>
    void ArrangeStages(int stage)
    {
        for (var i = 1; i < m_stages.Length; i++) SetLocalY(m_stages[i], LocalYOf(m_stages[i - 1]) - (i == stage ? m_stagebigdis : m_stagedis));
        SetLocalY(progress, LocalYOf(m_stages[stage - 1]) - m_dis_stage_to_progress);
    }

    void InitTimes()
    {
        resisttimeLb.Text = Text("ZOMBIETIDE_RESIST_TIMES_STR", Tide.GetResistTimes());
        perfectresisttimeLb.Text = Text("ZOMBIETIDE_PERFECT_RESIST_TIMES_STR", Tide.GetPerfectResistTimes());
    }

    static float LocalYOf(Node node) => node.LocalPosition.Y;
    static void SetLocalY(Node node, float height) => node.LocalPosition = node.LocalPosition with { Y = height };
}
