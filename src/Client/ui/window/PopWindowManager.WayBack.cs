namespace Client;

// One step back: a window that has made room for what was opened from it comes again when the player closes that.
public sealed partial class PopWindowManager
{
    sealed record Step(string Name, object?[] Arguments);

    /// <summary>Where "back" leads, the nearest last.</summary>
    readonly List<Step> m_steps = [];

    /// <summary>Windows that the player closes, until they are gone.</summary>
    readonly HashSet<string> m_leftWnds = [];

    /// <summary>Closes windows for what the player has opened from them.</summary>
    public void MakeRoom(params string[] wndNames)
    {
        var steps = StepsAmong(wndNames);
        foreach (var name in wndNames.Where(isOpen)) hide(name, false);
        m_steps.AddRange(steps);
    }

    /// <summary>Clears the screen for another place, such as a battlefield. The way back leads through the town.</summary>
    public void MakeRoomForPlace()
    {
        m_steps.AddRange(StepsAmong(m_showingWnds.Keys));
        hideAll();
    }

    /// <summary>The player has gone on from the town itself.</summary>
    public void ForgetWayBack() => m_steps.Clear();

    /// <summary>Nothing is left above the town: the nearest step comes again.</summary>
    public void StepBack()
    {
        if (!SceneManager.Instance.P_IsInMainCity || !IsSceneFree || UICenterManager.Instance.p_mainWnd is { IsAtHome: false }) return;
        // A lesson knows where it leads. A finger that only shows the way on can wait.
        if (GuideManager.Instance.IsTeaching) ForgetWayBack();
        while (m_steps is [.., var (name, arguments)])
        {
            m_steps.RemoveAt(m_steps.Count - 1);
            if (open(name, arguments)) return;
        }
    }

    Step[] StepsAmong(ICollection<string> wndNames) =>
        [.. m_showingWndsorder.Keys.Where(name => wndNames.Contains(name) && WndNameDefine.WNDS_WAY_BACK.Contains(name)).Select(name => new Step(name, getWndByname(name)?.Arguments ?? []))];

    /// <summary>The player stands there again, whichever way he has come.</summary>
    void EndWayBackAt(string wndName)
    {
        if (m_steps.FindIndex(step => step.Name == wndName) is >= 0 and var index) m_steps.RemoveRange(index, m_steps.Count - index);
    }
}
