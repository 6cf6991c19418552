/*
 * Shows three pairs of titles and descriptions, and closes on a tap.
 */
namespace Client;

/// <summary>Explains the strengths of the three classes of heroes.</summary>
public sealed partial class RestrainTips : NewQorBaseCell
{
    [Node] Node ClickArea;
    [Node("bg/{0..2}/TitleLb")] UILabel[] titleLbs;
    [Node("bg/{0..2}/desLb")] UILabel[] desLbs;

    protected override void initFixLb()
    {
        // The index links both arrays to the text keys: 0 uses RESTRAIN_TITLE_STR_0 and
        // RESTRAIN_DES_STR_0.
        for (var i = 0; i < titleLbs.Length; i++)
            (titleLbs[i].Text, desLbs[i].Text) = (Text($"RESTRAIN_TITLE_STR_{i}"), Text($"RESTRAIN_DES_STR_{i}"));
    }

    protected override void registEvent() => ClickArea.OnClick(TipsManager.Instance.DirectCloseTrendTips);
}
