using static Shared.ZombieDefine;

namespace Client;

/// <summary>The window during guard duty: the progress of the attack, the rewards so far, and the time until the next bomb.</summary>
public sealed partial class ZombieRegistUI : BaseWnd
{
    const int PermillePerPercent = 10;
    /// <summary>The number of seconds for which a hint is shown.</summary>
    const float Read = 8;

    /// <summary>
    /// The text keys of the hints. They explain how to fight attacking zombies, how to remove weak ones, and that bombs are thrown automatically.
    /// </summary>
    static readonly string[] hints = ["ZOMBIETIDE_REGIST_TAP_STR", "ZOMBIETIDE_REGIST_BROOM_STR", "ZOMBIETIDE_REGIST_POT_STR"];
    static readonly int[] resources = [ResourceTypeDefine.ELECTOR, ResourceTypeDefine.ESSENCE, ResourceTypeDefine.ALPHA, ResourceTypeDefine.BETA, ResourceTypeDefine.GAMMA];

    [Node("topleft/closeBtn")] Node closeBtn;
    [Node("topright/toprightpos/resnode")] Node resnode;
    [Node("topmiddle/middlepos/progressbg")] UIProgressBar m_progressBar;
    [Node("topmiddle/middlepos/progressbg/percentLb")] UILabel m_progressLb;
    [Node("bottomright/pos/fire/cd")] Node m_firecdnode;
    [Node("bottomright/pos/fire/cd/bgsp")] UIProgressBar m_firecdbar;
    [Node("bottomright/pos/fire/cd/cdLb")] UILabel m_firecdLb;
    [Node("bottomright/pos/fire/hint")] Node hint;
    [Node("bottomright/pos/fire/hint/hintLb")] UILabel hintLb;

    readonly List<ZombieRegistResCell> m_rescells = [];
    float m_firecdtime;
    bool m_infirecd;

    static int m_firecdtotaltime => ZombieManager.GetCommonValue(COMMON_FIRE_CD_TIME);

    public override void completeLoadAndOpen()
    {
        base.completeLoadAndOpen();
        UICenterManager.Instance.AddMainUIShowType(MainUIDefine.MainUIShowType.WITHOUT_TOUCHAREA);
        UICenterManager.Instance.SetIsInZombieRegist(true);
        AtEnd(() =>
        {
            Global.uiCenterMgr?.RemoveMainUIShowType(MainUIDefine.MainUIShowType.WITHOUT_TOUCHAREA);
            Global.uiCenterMgr?.SetIsInZombieRegist(false);
        });
    }

    protected override void init()
    {
        m_closeBtn = closeBtn;
        foreach (var (i, resource) in resources.Index())
        {
            var cell = resnode.Child($"resnode{i + 1}").Add<ZombieRegistResCell>();
            cell.setResType(resource);
            m_rescells.Add(cell);
        }
    }

    protected override void registEvent()
    {
        ShowHint(0);
        Subscribe(Event.ZOMBIETIDE_PROGRESS_UPDATE, ShowProgress);
        Subscribe(Event.ZOMBIETIDE_REWARD_UPDATE, (resource, count, before) => m_rescells.Find(cell => cell.GetResType() == resource)?.OnResChange(before, count));
        Subscribe(Event.ZOMBIETIDE_UPDATE_FIRE_TIME, () =>
        {
            (m_infirecd, m_firecdtime) = (true, 0);
            ShowBomb();
        });
    }

    protected override void initWnd()
    {
        ShowProgress();
        ShowBomb();
    }

    protected override void OnUpdate()
    {
        if (!getIsInit() || !m_infirecd) return;
        m_firecdtime += World.Clock.Delta;
        if (m_firecdtime >= m_firecdtotaltime) (m_infirecd, m_firecdtime) = (false, 0);
        ShowBomb();
    }

    void ShowHint(int line)
    {
        hint.Active = line < hints.Length;
        if (!hint.Active) return;
        hintLb.Text = Text(hints[line]);
        DelayCall(Read, () => ShowHint(line + 1));
    }

    void ShowProgress()
    {
        var progress = ZombieManager.Instance.GetTideProgress();
        (m_progressBar.Value, m_progressLb.Text) = (progress / (float)Units.PerMille, Text("COMMON_PERCENT_STR", progress / PermillePerPercent));
    }

    void ShowBomb()
    {
        m_firecdnode.Active = m_infirecd;
        if (!m_infirecd) return;
        var left = Math.Max(0, m_firecdtotaltime - m_firecdtime);
        (m_firecdbar.Value, m_firecdLb.Text) = (left / m_firecdtotaltime, $"{(int)MathF.Ceiling(left)}");
    }
}
