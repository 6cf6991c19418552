using System.Globalization;

namespace Client;

/// <summary>A row that asks how many: one less, one more, all of them, or a number that the player types.</summary>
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
        base.onCreated();
        m_less.Node.OnClick(() => Choose(Count - 1));
        m_more.Node.OnClick(() => Choose(Count + 1));
        m_most.Node.OnClick(() => Choose(max));
        m_input.SelectionChanged += isSelected =>
        {
            if (!isSelected) Choose(Typed());
        };
        m_input.Submitted += _ => m_input.Deselect();
    }

    /// <summary>A number that is just being typed stays: there may be more or fewer of the thing meanwhile.</summary>
    /// <param name="change">Runs now and at each new choice.</param>
    public void Begin(int count, int of, Action? change = null)
    {
        (max, changed) = (of, change);
        if (!m_input.IsSelected) Choose(count);
    }

    /// <summary>A number that is still being typed counts, too.</summary>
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

    /// <summary>One where there is no number, all where it is out of range.</summary>
    int Typed()
    {
        if (!int.TryParse(m_input.Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)) return 1;
        return number < 1 || number > max ? max : number;
    }
}
