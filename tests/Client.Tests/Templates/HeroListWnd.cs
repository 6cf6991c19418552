/*
 * Serves as a sample window: Show makes a row for each name by copying the cell, and the buttons
 * remove the window or raise the level in each row.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>A list whose rows are copies of one hidden cell, and a button.</summary>
public sealed partial class HeroListWnd : WoxComponent
{
    [Node] UIButton closeBtn;
    [Node] UIButton cheerBtn;
    [Node("list/heroCell")] HeroCell cell;

    public List<HeroCell> Cells { get; } = [];

    protected override void onCreated()
    {
        closeBtn.Click += _ => Node.Destroy();
        cheerBtn.Click += _ => Cells.ForEach(c => c.LevelUp());
    }

    public void Show(params string[] names)
    {
        foreach (var name in names)
        {
            var node = cell.Node.Clone();
            // Cells.Count is still the index of the new row here, so the rows stand at 98, 0, -98
            // and so on. Adding to the list first would shift them by one.
            node.LocalPosition = new Vector3(0, 98 - 98 * Cells.Count, 0);
            node.Active = true;
            Cells.Add(node.Get<HeroCell>()!);
            Cells[^1].Show(name);
        }
    }
}

public sealed partial class HeroCell : WoxComponent
{
    [Node] UILabel nameLb;
    [Node] UILabel levelLb;
    int level;

    public void Show(string name)
    {
        nameLb.Text = name;
        // The level starts at zero, so this first rise writes Level 1.
        LevelUp();
    }

    public void LevelUp() => levelLb.Text = $"Level {++level}";
}
