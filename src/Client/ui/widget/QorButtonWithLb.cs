/*
 * Fades a label to the colour of the button's current state when that state changes, through one
 * colour tween that is reused.
 */
namespace Client;

/// <summary>A button whose label has a different colour in each state of the button.</summary>
public sealed class QorButtonWithLb : UIButton
{
    [Authored] public Node? LbTarget;
    [Authored] public Color Lbhover = Color.White;
    [Authored] public Color Lbpressed = new(183, 163, 123);
    [Authored] public Color LbdisabledColor = new(128, 128, 128);

    UILabel? m_btnLb;
    Color mLbDefaultColor;

    protected override void OnStateChanged(ButtonState state, bool immediate) => UpdateLbColor(immediate);

    /// <param name="instant">Whether the colour changes immediately, without a transition.</param>
    public void UpdateLbColor(bool instant)
    {
        if (m_btnLb is null)
        {
            m_btnLb = LbTarget?.Get<UILabel>();
            if (m_btnLb is null) return;
            // Read only once, before this method's first tween changes it, and then used for
            // states that have no colour of their own.
            mLbDefaultColor = m_btnLb.Color;
        }
        var tween = m_btnLb.Node.GetOrAdd<UITweenColor>();
        // Starts from the colour shown now, so that a state change during a transition causes no
        // jump.
        tween.From = m_btnLb.Color;
        tween.To = ColorOf(State);
        tween.Duration = Duration;
        if (instant) tween.Complete();
        else tween.Restart();
    }

    Color ColorOf(ButtonState state) => state switch
    {
        ButtonState.Disabled => LbdisabledColor,
        ButtonState.Pressed => Lbpressed,
        ButtonState.Hover => Lbhover,
        _ => mLbDefaultColor,
    };
}
