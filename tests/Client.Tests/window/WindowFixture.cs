using Engine;

namespace Client.Tests.Windows;

/// <summary>A game whose interface stands, with its layers, its masks and the parts that windows share.</summary>
public abstract class WindowFixture : GameFixture
{
    readonly string[] heldAtStart;

    protected WindowFixture()
    {
        LoadGameTables();
        Interface.Build();
        Hand = new Hand(World);
        heldAtStart = [.. Assets.Held];
    }

    protected static PopWindowManager Windows => PopWindowManager.Instance;

    protected Hand Hand { get; }

    /// <summary>Assets that somebody has taken since the interface stands, and not given back.</summary>
    protected IEnumerable<string> Held => Assets.Held.Except(heldAtStart);

    /// <summary>Long enough for a window to come or to go.</summary>
    protected void Settle() => World.Run(20);
}
