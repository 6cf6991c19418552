namespace Client;

// The way back: a window that was closed to make room for a second one opens again when the player closes the second one.
public sealed partial class PopWindowManager
{
    sealed record Step(string Name, object?[] Arguments);

    /// <summary>The windows to return to. The last one opens first.</summary>
    readonly List<Step> m_steps = [];

    /// <summary>Closes windows to make room for what the player has opened from them.</summary>
    public void MakeRoom(params string[] wndNames)
    {
        var steps = StepsAmong(wndNames);
        foreach (var name in wndNames.Where(isOpen)) hide(name, false);
        m_steps.AddRange(steps);
    }

    /// <summary>Closes all windows for a different scene, such as a battlefield. The player can return to them in the town.</summary>
    public void MakeRoomForScene()
    {
        m_steps.AddRange(StepsAmong(m_showingWnds.Keys));
        hideAll();
    }

    /// <summary>Clears the way back. Called when the player continues from the town itself.</summary>
    public void ForgetWayBack() => m_steps.Clear();

    /// <summary>Opens the nearest window of the way back, if nothing covers the town.</summary>
    public void StepBack()
    {
        if (!SceneManager.Instance.P_IsInMainCity || !IsSceneFree || UICenterManager.Instance.p_mainWnd is { IsAtHome: false }) return;
        // Clears the way back during a tutorial, which leads the player elsewhere. Tutorials that only give hints do not count.
        if (GuideManager.Instance.IsTeaching) ForgetWayBack();
        while (m_steps is [.., var (name, arguments)])
        {
            m_steps.RemoveAt(m_steps.Count - 1);
            if (open(name, arguments)) return;
        }
    }

    Step[] StepsAmong(ICollection<string> wndNames) =>
        [.. m_showingWndsorder.Keys.Where(name => wndNames.Contains(name) && WndNameDefine.WNDS_WAY_BACK.Contains(name)).Select(name => new Step(name, getWndByname(name)?.Arguments ?? []))];

    /// <summary>Removes a window and all later ones from the way back, because the player has returned to this window.</summary>
    void EndWayBackAt(string wndName)
    {
        if (m_steps.FindIndex(step => step.Name == wndName) is >= 0 and var index) m_steps.RemoveRange(index, m_steps.Count - index);
    }
}
