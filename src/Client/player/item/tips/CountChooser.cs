namespace Client;

/// <summary>A control for choosing an amount. The player can type the amount, or use the buttons for less, more and the maximum.</summary>
[Template("SnackBar/SnackInfoWnd", "BuyNumNode")]
public sealed partial class CountChooser : WoxComponent
{
    [Node("bg")] UIInput m_input;
    [Node("leftBtn")] UISprite m_less;
    [Node("rightBtn")] UISprite m_more;
    [Node("maxSp")] UISprite m_most;

    int max;
    Action? changed;

    public int Count { get; private set; }

    protected override void onCreated()
    {
        m_less.Node.OnClick(() => Choose(Count - 1));
        m_more.Node.OnClick(() => Choose(Count + 1));
        m_most.Node.OnClick(() => Choose(max));
        m_input.SelectionChanged += isSelected =>
        {
            if (!isSelected) Choose(ParseInput());
        };
        m_input.Submitted += _ => m_input.Deselect();
    }

    /// <summary>
    /// Sets the maximum and the amount. If the player is typing an amount, only sets the maximum. Can be called again when the maximum changes.
    /// </summary>
    /// <param name="change">Called now and whenever the amount changes.</param>
    public void Begin(int count, int of, Action? change = null)
    {
        (max, changed) = (of, change);
        if (!m_input.IsSelected) Choose(count);
    }

    /// <summary>Returns the amount, including one that is still being typed.</summary>
    public int Take()
    {
        if (m_input.IsSelected) m_input.Deselect();
        return Count;
    }

    void Choose(int count)
    {
        Count = count;
        m_input.Value = count.ToString(CultureInfo.InvariantCulture);
        UIUtils.SetClickable(m_less, count >= 2);
        UIUtils.SetClickable(m_more, count < max);
        UIUtils.SetClickable(m_most, count < max);
        changed?.Invoke();
    }

    /// <summary>Returns the typed amount. If the text is not a number, returns 1. If the number is out of range, returns the maximum.</summary>
    int ParseInput()
    {
        if (!int.TryParse(m_input.Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)) return 1;
        return number < 1 || number > max ? max : number;
    }
}
