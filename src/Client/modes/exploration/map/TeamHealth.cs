namespace Client;

/// <summary>The total health of a team, as a bar and a percentage.</summary>
[Template("Explore/ExploreEnterSectionWnd", "toppanel/leftbottom/hpnode/hpbarbgsp")]
public sealed partial class TeamHealth : WoxComponent
{
    const float ChangeTime = 1;

    [Node] UILabel hpstrLb;
    [Node] UILabel hpLb;

    Func<(long Now, long Max)> m_health = null!;

    UIProgressBar Bar => Node.Get<UIProgressBar>()!;

    float HealthFraction => m_health() is ( > 0, > 0) health ? (float)health.Now / health.Max : 0;

    /// <param name="health">Returns the team's current and maximum health.</param>
    public void Show(Func<(long Now, long Max)> health)
    {
        m_health = health;
        hpstrLb.Text = Text("EXPLORE_ALL_TEAM_HP_STR");
        ShowNow();
    }

    public void Change()
    {
        var tween = Node.GetOrAdd<QorTweenBar>();
        tween.SetChangeUI(Bar, hpLb, null, null, null, false, true);
        tween.Play(Bar.Value, HealthFraction, ChangeTime, ShowNow);
    }

    void ShowNow()
    {
        var (now, max) = m_health();
        Bar.Value = HealthFraction;
        hpLb.Text = Text("COMMON_PERCENT_STR", max == 0 ? 0 : now * 100 / max);
    }
}
