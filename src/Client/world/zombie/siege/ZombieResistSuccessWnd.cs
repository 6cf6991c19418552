namespace Client;

/// <summary>Announces that the town has survived an attack, or that no zombie groups are left in it.</summary>
public sealed partial class ZombieResistSuccessWnd : BaseWnd
{
    const int RowGap = 20;

    /// <summary>Null for the usual text after an attack.</summary>
    [Argument] string? message;
    [Node("infonode/infoLb")] UILabel m_tipLb;
    [Node("infonode/leftrow")] Node m_leftrownode;
    [Node("infonode/rightrow")] Node m_rightrownode;

    /// <summary>
    /// Prevents the player from closing the window before its animation has ended. The player may still be tapping zombies and could close it by
    /// accident.
    /// </summary>
    protected override void initWnd()
    {
        canClose = false;
        m_tipLb.Text = message ?? SiegeTexts.AfterAttack;
        var half = m_tipLb.Width / 2;
        m_leftrownode.LocalPosition = new(-half - RowGap, m_leftrownode.LocalPosition.Y, 0);
        m_rightrownode.LocalPosition = new(half - RowGap, m_rightrownode.LocalPosition.Y, 0);
        Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset(nameof(ZombieResistSuccessWnd), () => canClose = true);
    }
}
