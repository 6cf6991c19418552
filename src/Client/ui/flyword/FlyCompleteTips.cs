namespace Client;

/// <summary>Shows the result of a completed action for two seconds. Only scripts use it. They must call <see cref="start"/> first.</summary>
public sealed class FlyCompleteTips : BaseFlyer
{
    const float DisplayTime = 2;

    readonly ReleasableTemplate m_tipsTemplate = new("CompleteTips");
    Node? m_tips;

    public void Show(string kind, string added)
    {
        if (!m_tipsTemplate.IsReady) return;
        if (!m_tips.Exists()) _init();
        m_tips!.Child("kindLb").Get<UILabel>()!.Text = kind;
        m_tips.Child("addLb").Get<UILabel>()!.Text = added;
        m_tips.Active = true;
        UIUtils.addResultTween(m_tips, 0, DisplayTime, () => m_tips?.Active = false, 1.4f);
    }

    void _init()
    {
        m_tips = m_tipsTemplate.Create(UIManager.Instance.tipsLayer);
        m_tips.Active = false;
    }

    public override void start() => m_tipsTemplate.Load();

    public override void destoryAll()
    {
        m_tips?.Destroy();
        m_tips = null;
    }

    public override void Release() => m_tipsTemplate.Release();
}
