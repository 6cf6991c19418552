namespace Client;

/// <summary>Lists the personalities that heroes can have, in two columns.</summary>
public sealed partial class CharacterTip : WoxComponent
{
    const int CHARACTER_COUNT = 9;
    const int Rows = 5;

    [Node("contentTipSp")] Node m_contentNode;
    [Node("contentTipSp/characterSp")] Node m_characterSp;

    int count;

    public void setData()
    {
        for (; count < CHARACTER_COUNT; count++)
        {
            var entry = m_characterSp.Clone(m_contentNode);
            entry.Active = true;
            entry.Child("nameLb").Get<UILabel>()!.Text = Text($"HERO_CHARACTER_STR_{count + 1}");
            entry.LocalPosition = new Vector3(count < Rows ? 47 : 250, -109 * (count % Rows) - 54, 0);
        }
    }
}
