namespace Client;

/// <summary>The buttons of the activities that go on now. There are none yet.</summary>
public sealed class ActiveListUI : WoxComponent
{
    /// <param name="list">The button to copy.</param>
    public void setData(object?[] list) { }

    /// <summary>Looks anew which of them have news.</summary>
    public void UpdateTips() { }

    /// <summary>What the tutorial points at.</summary>
    public UIWidget? GetTopActivityUI(int type) => null;
}
