namespace Client;

/// <summary>The tip panels beside what they explain.</summary>
public sealed class TipsManager : BaseManager<TipsManager>
{
    public TipsManager() => regist<ExplainWnd>(WndNameDefine.EXPLAIN_WND, (window, templates) => window.setBgGo(templates[1]));

    /// <summary>The panels that are shown, the first on top.</summary>
    public List<Node> Tips { get; } = [];

    public bool GetIsHadTip() => Tips.Count > 0;

    public void HideCurTip()
    {
        if (Tips.Count == 0) return;
        Tips[0].Destroy();
        Tips.RemoveAt(0);
    }
}
