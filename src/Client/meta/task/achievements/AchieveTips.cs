namespace Client;

/// <summary>The banner that appears when an achievement is reached. Clicks outside it go to the game.</summary>
public sealed partial class AchieveTips : BaseComponent
{
    const float DisplaySeconds = 3, MinReadSeconds = 1;

    [Node("bg/NameLb")] UILabel m_nameLb;
    [Node("bg/DesLb")] UILabel m_desLb;
    [Node("bg/IconSp")] UISprite m_iconSp;
    [Node("bg/LevelBgSp")] UISprite m_iconBgSp;
    [Node("clickArea")] Node m_clickAreaGo;

    int quest;
    double shownAt;
    bool hasPlayedSound;

    public void setData(int questid)
    {
        quest = questid;
        shownAt = World.Clock.Time;
        hasPlayedSound = false;
        var task = new TaskVo(questid);
        m_clickAreaGo.OnClick(CloseItem);
        // Ignores clicks right after the banner has appeared, since the player aimed them at something below the banner.
        m_clickAreaGo.Get<UIWidget>()!.HitTest = _ => World.Clock.Time - shownAt >= MinReadSeconds;
        m_nameLb.Text = task.p_taskname;
        m_desLb.Text = task.p_taskdes;
        m_iconSp.SpriteName = task.p_IconSp;
        m_iconBgSp.SpriteName = TaskManager.GradeFrame(task);
        Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset(nameof(AchieveTips));
        // Restarts the timer, so that the new achievement is shown for the full time, even if the banner was still showing the previous one.
        StopDelayCall();
        DelayCall(DisplaySeconds, CloseItem);
    }

    protected override void OnUpdate()
    {
        if (TipsManager.IsBannerBlocked)
        {
            if (World.Clock.Time - shownAt < MinReadSeconds) TipsManager.Instance.PostponeAchieveTip(quest);
            else CloseItem();
            return;
        }
        if (!hasPlayedSound) SoundManager.Instance.playUIEffectSound(SoundDefine.SOUND_ACHIEVE_FIN);
        hasPlayedSound = true;
    }

    void CloseItem() => TipsManager.Instance.DirectCloseAchieveTip();
}
