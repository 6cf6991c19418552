namespace Client;

// If the team is the same as before, the battle starts automatically after a few seconds. Any touch stops the countdown.
public partial class BattlePrepareWnd
{
    const int CountdownSeconds = 3;

    /// <summary>Below this share of health, a hero's health bar is red.</summary>
    const double BadlyHurt = 0.25;

    /// <summary>The real time at which the battle starts automatically. Null if it waits for the button.</summary>
    double? startsAt;

    void BeginCountdown() => startsAt = m_data.Mode.StartsByItself && IsSameTeam && !MayNeedHealing ? World.Clock.RealTime + CountdownSeconds : null;

    /// <summary>Whether the player may want to heal the team first.</summary>
    bool MayNeedHealing => m_data.GetDifficultyType() == ModeStages.BossStage
        || m_hadchoosedheros.Exists(static hero => hero.p_herodata is { } data && TreatManager.HealthOf(data) < BadlyHurt);

    /// <summary>Whether another window is open above this one. The tutorial's finger does not count.</summary>
    bool IsCovered => PopWindowManager.Instance.Showing.LastOrDefault(static name => name != WndNameDefine.GUIDE_WND_NAME) != MyWndname;

    /// <summary>Whether the line-up is that of the last battle, or contains all heroes to choose from.</summary>
    bool IsSameTeam => m_hadchoosedheros.Count > 0
        && (m_hadchoosedheros.Count == m_data.GetAllHeroDatas().Count || m_hadchoosedheros.Select(static hero => hero.p_heroid).SequenceEqual(m_data.Mode.LastTeam));

    void OnAnyPress(Node? touched, bool isPressed) => StopCountdown();

    void StopCountdown()
    {
        if (startsAt is null) return;
        startsAt = null;
        ShowChallengeLabel();
    }

    void ShowChallengeLabel(int seconds = 0)
    {
        var label = Text(m_data.GetIsPveBattle() ? "BATTLE_PREPARE_GO_BTN" : "BATTLE_PVP_PREPARE_GO_BTN");
        m_challengeBtnLb.Text = seconds > 0 ? $"{label} {seconds}" : label;
    }

    protected override void OnUpdate()
    {
        if (startsAt is not { } start) return;
        var left = start - World.Clock.RealTime;
        if (GuideManager.Instance.IsTeaching || IsCovered) StopCountdown();
        else if (left > 0) ShowChallengeLabel((int)Math.Ceiling(left));
        else
        {
            StopCountdown();
            OnClickChallenge();
        }
    }
}
