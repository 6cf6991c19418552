using static Client.ResourceTypeDefine;

namespace Client;

/// <summary>The player's amounts of the city's four resources.</summary>
public sealed partial class MainUIResUI : WoxComponent
{
    static readonly int[] shown = [PHYSICAL, GOLD, ELECTOR, ESSENCE];

    readonly List<MainUIResCell> m_rescells = [];

    public void InitUI()
    {
        if (m_rescells.Count > 0) return;
        for (var i = 0; i < shown.Length; i++)
        {
            var cell = Node.Child($"resnode{i + 1}").Add<MainUIResCell>();
            cell.setResType(shown[i]);
            m_rescells.Add(cell);
        }
    }
}
