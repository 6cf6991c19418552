/*
 * Serves as a second sample window, which takes one name per call to Add and lets cheerBtn raise
 * the level in the rows added so far.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

public sealed partial class RosterWnd : WoxComponent
{
    [Node] UIButton closeBtn;
    [Node] UIButton cheerBtn;
    [Node] HeroCell heroCell;

    public List<HeroCell> Cells { get; } = [];

    protected override void onCreated()
    {
        closeBtn.Click += _ => Node.Destroy();
        cheerBtn.Click += _ => Cells.ForEach(cell => cell.LevelUp());
    }

    public void Add(string name)
    {
        var cell = heroCell.Node.Clone().Get<HeroCell>()!;
        // The row's place comes from the count before it is added: the first is at 98, the second
        // at 0.
        cell.Node.LocalPosition = new Vector3(0, 98 - 98 * Cells.Count, 0);
        cell.Node.Active = true;
        cell.Show(name);
        Cells.Add(cell);
    }
}

public sealed partial class HeroCell : WoxComponent
{
    [Node] UILabel nameLb;
    [Node] UILabel levelLb;
    int level = 1;

    /// <summary>
    /// Writes the level without raising it, so showing a name again keeps what was reached.
    /// </summary>
    public void Show(string name) => (nameLb.Text, levelLb.Text) = (name, $"Level {level}");
    public void LevelUp() => levelLb.Text = $"Level {++level}";
}
