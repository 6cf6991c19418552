namespace Client;

/// <summary>
/// Shows the player's new level, the stamina that comes with it, and the game features that it unlocks. Closes automatically or with a click.
/// </summary>
[Template("Tips/RoleUpLevelTips")]
public sealed partial class RoleUpLevelTips : BaseWnd
{
    /// <summary>
    /// Durations in seconds. The window stays open for StaySeconds, or for StaysWithNews if it shows newly unlocked features. It ignores clicks until
    /// ClickDelay has passed, since the player aimed them at something that the window now covers.
    /// </summary>
    const float StaySeconds = 3, StaysWithNews = 5, ClickDelay = 0.5f;

    [Node] Node ClickArea;
    [Node("bg")] Node bg;
    [Node("bg/levelLb")] UILabel levelLb;
    [Node("bg/AddNode/iconSp")] UISprite iconSp;
    [Node("bg/AddNode/nameLb")] UILabel nameLb;
    [Node("bg/AddNode/addvalueLb")] UILabel valueLb;
    [Node("bg/openNode")] Node openNode;
    [Node("bg/openNode/iconSp")] UISprite openIconSp;
    [Node("bg/openNode/nameLb")] UILabel openNameLb;
    [Node("bg/openNode/desLb")] UILabel openDesLb;
    [Node("bg/tipsLb")] UILabel tipsLb;

    readonly Queue<funcopen_protoItem> opened = [];
    QorPlayAnimtion tween = null!;
    int lastlevel;
    int newlevel;
    double cameAt;
    bool isLeaving;

    public override void setData(object?[]? list)
    {
        (lastlevel, newlevel) = (Convert.ToInt32(list![0], CultureInfo.InvariantCulture), Convert.ToInt32(list[1], CultureInfo.InvariantCulture));
        base.setData(list);
    }

    protected override void init()
    {
        tween = bg.Add<QorPlayAnimtion>();
        ClickArea.OnClick(() =>
        {
            if (World.Clock.RealTime - cameAt >= ClickDelay) GoOn(isTapped: true);
        });
    }

    protected override void initWnd()
    {
        // Restarts the timer. The player may have reached another level while the window was still open.
        StopDelayCall();
        (cameAt, isLeaving) = (World.Clock.RealTime, false);
        tween.PlayAndReset("RoleUpLevelTips");
        levelLb.Text = newlevel - lastlevel > 1 ? $"{lastlevel} » {newlevel}" : $"{newlevel}";
        (iconSp.SpriteName, nameLb.Text) = (ItemUtil.getIconPath(ResourceTypeDefine.PHYSICAL), ItemUtil.getItemName(ResourceTypeDefine.PHYSICAL));
        valueLb.Text = $"+{Enumerable.Range(lastlevel + 1, newlevel - lastlevel).Sum(static level => level_proto.Instance.FindById(level)?.addplysical ?? 0)}";
        opened.Clear();
        foreach (var function in FunctionOpenManager.Instance.OpenedSilently(lastlevel, newlevel)) opened.Enqueue(function);
        openNode.Active = opened.Count > 0;
        ShowOpened();
    }

    /// <summary>Shows the next unlocked feature of the game. Leaves out features that have an announcement of their own.</summary>
    void ShowOpened()
    {
        if (opened.TryDequeue(out var function)) (openIconSp.SpriteName, openNameLb.Text, openDesLb.Text) = (function.icon, Text(function.funcname_key), Text(function.des_key));
        DelayCall(openNode.Active ? Math.Max(StaysWithNews, ReadingTime.Of(openNameLb.Text + openDesLb.Text)) : StaySeconds, () => GoOn(isTapped: false));
    }

    void GoOn(bool isTapped)
    {
        if (isLeaving) return;
        StopAllRoutines();
        if (opened.Count > 0) ShowOpened();
        else Leave(isTapped);
    }

    void Leave(bool isTapped)
    {
        isLeaving = true;
        tween.PlayAndReset("RoleUpLevelTips_chu", () =>
        {
            if (isTapped) DoubleTapGuard.OnUncovered();
            else DoubleTapGuard.OnVanished();
            TipsManager.Instance.OnLevelsRead();
            TipsManager.Instance.DirectCloseRoleUplevelTips();
        });
    }
}
