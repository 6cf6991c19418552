namespace Client;

/// <summary>
/// Shows the player's new level, the stamina that comes with it, and the game features that it unlocks. Closes automatically or with a click.
/// </summary>
[Template("Tips/RoleUpLevelTips")]
public sealed partial class RoleUpLevelTips : BaseWnd
{
    const float StaySeconds = 3, StaySecondsWithNewFeature = 5;
    /// <summary>
    /// For this many seconds after the window opens, clicks are ignored, because the player probably aimed them at something that the window now
    /// covers.
    /// </summary>
    const float ClickDelay = 0.5f;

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

    readonly Queue<funcopen_protoItem> unlockedFeatures = [];
    QorPlayAnimtion tween = null!;
    int lastlevel;
    int newlevel;
    double shownAt;
    bool isClosing;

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
            if (World.Clock.RealTime - shownAt >= ClickDelay) Continue(isTapped: true);
        });
    }

    protected override void initWnd()
    {
        // Restarts the timer. The player may have reached another level while the window was still open.
        StopDelayCall();
        (shownAt, isClosing) = (World.Clock.RealTime, false);
        tween.PlayAndReset("RoleUpLevelTips");
        levelLb.Text = newlevel - lastlevel > 1 ? $"{lastlevel} » {newlevel}" : $"{newlevel}";
        (iconSp.SpriteName, nameLb.Text) = (ItemUtil.getIconPath(ResourceTypeDefine.PHYSICAL), ItemUtil.getItemName(ResourceTypeDefine.PHYSICAL));
        valueLb.Text = $"+{Enumerable.Range(lastlevel + 1, newlevel - lastlevel).Sum(static level => level_proto.Instance.FindById(level)?.addplysical ?? 0)}";
        unlockedFeatures.Clear();
        foreach (var function in FunctionOpenManager.Instance.UnlockedWithoutAnnouncement(lastlevel, newlevel)) unlockedFeatures.Enqueue(function);
        openNode.Active = unlockedFeatures.Count > 0;
        ShowNextFeature();
    }

    /// <summary>Shows the next unlocked feature of the game. Leaves out features that have an announcement of their own.</summary>
    void ShowNextFeature()
    {
        if (unlockedFeatures.TryDequeue(out var function))
        {
            openIconSp.SpriteName = function.icon;
            openNameLb.Text = Text(function.funcname_key);
            openDesLb.Text = Text(function.des_key);
        }
        DelayCall(openNode.Active ? Math.Max(StaySecondsWithNewFeature, ReadingTime.Of(openNameLb.Text + openDesLb.Text)) : StaySeconds, () => Continue(isTapped: false));
    }

    void Continue(bool isTapped)
    {
        if (isClosing) return;
        StopAllRoutines();
        if (unlockedFeatures.Count > 0) ShowNextFeature();
        else CloseWithAnimation(isTapped);
    }

    void CloseWithAnimation(bool isTapped)
    {
        isClosing = true;
        tween.PlayAndReset("RoleUpLevelTips_chu", () =>
        {
            if (isTapped) DoubleTapGuard.IgnoreSecondTap();
            else DoubleTapGuard.OnVanished();
            TipsManager.Instance.OnLevelsRead();
            TipsManager.Instance.DirectCloseRoleUplevelTips();
        });
    }
}
