namespace Client;

/// <summary>A tooltip that lists the goals for a loan hero: what the hero should achieve in fights. Pauses the game while it is open.</summary>
[Template("Adventure/AdventureAssistantTargetTip")]
public sealed partial class AdventureAssistantTargetTipWnd : BaseWnd
{
    const int GoalHeight = 40;

    [Argument] AdventureAssistVo m_data;
    [Argument] Vector3 m_worldpos;
    [Node("bg")] UISprite bg;
    [Node("bg/titleLb")] UILabel titleLb;
    [Node("bg/targetpos")] Node targetpos;
    [Node("bg/targetpos/TargetCell")] Node targetCell;

    protected override void init()
    {
        Global.schedulerMgr.pauseGame(this);
        AtEnd(() => Global.schedulerMgr?.resumeGame(this));
        targetCell.Active = false;
    }

    protected override void initWnd()
    {
        foreach (var (i, hope) in m_data.p_targets.Index())
        {
            var row = targetCell.Clone(targetpos);
            (row.Active, row.LocalPosition) = (true, new Vector3(0, -GoalHeight * i, 0));
            row.Child("nameLb").Get<UILabel>()!.Text = hope.GetDesStr();
        }
        TipsManager.Instance.doArrowLimitInScreen(bg.Node, m_worldpos, bg.Width, bg.Height, 0, 0, 0, 0);
    }
}
