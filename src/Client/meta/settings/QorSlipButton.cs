/*
 * Turns clicks and horizontal swipes on its sprite node into an OPEN or CLOSE state. setData must
 * come first, as its first call finds the sprite and attaches the touch handlers. After that, a
 * gesture goes through SwitchTo, which stores the state, changes the sprite and reports the state
 * to p_changeAction.
 */
namespace Client;

/// <summary>An on/off switch. A tap toggles it. A swipe to the right turns it on, and a swipe to the left turns it off.</summary>
public sealed class QorSlipButton : WoxComponent
{
    const string OpenSprite = "kaiguan_kai";
    const string ClosedSprite = "kaiguan_guan";

    public Action<SettingDefine.SettingOpenTag>? p_changeAction;

    UISprite? m_slipSp;
    float m_dragdis;
    SettingDefine.SettingOpenTag m_tag;

    public void setData(SettingDefine.SettingOpenTag tag)
    {
        if (m_slipSp is null) init();
        m_tag = tag;
        setState(tag);
    }

    /// <summary>
    /// Changes only the picture: m_tag keeps its value, so the next click still toggles from the
    /// stored state.
    /// </summary>
    public void setState(SettingDefine.SettingOpenTag tag) =>
        m_slipSp!.SpriteName = tag == SettingDefine.SettingOpenTag.OPEN ? OpenSprite : ClosedSprite;

    void init()
    {
        m_slipSp = Node.Get<UISprite>() ?? throw new InvalidOperationException($"{Node.Path} needs a sprite to be a switch");
        var touched = Node.Touched;
        touched.DragStart = _ => m_dragdis = 0;
        // Adds up signed steps, so moving 50 to the right and 20 back counts as 30 to the right.
        touched.Drag = (_, delta) => m_dragdis += delta.X;
        touched.DragEnd = _ => EndSwipe();
        touched.Click = _ => SwitchTo(m_tag == SettingDefine.SettingOpenTag.CLOSE ? SettingDefine.SettingOpenTag.OPEN : SettingDefine.SettingOpenTag.CLOSE);
    }

    void EndSwipe()
    {
        // Shorter swipes count as clicks.
        if (MathF.Abs(m_dragdis) > UiTouch.DragThreshold) SwitchTo(m_dragdis > 0 ? SettingDefine.SettingOpenTag.OPEN : SettingDefine.SettingOpenTag.CLOSE);
    }

    void SwitchTo(SettingDefine.SettingOpenTag tag)
    {
        m_tag = tag;
        setState(tag);
        p_changeAction?.Invoke(tag);
    }
}
