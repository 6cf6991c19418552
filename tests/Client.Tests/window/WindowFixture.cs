using Engine;

namespace Client.Tests.Windows;

/// <summary>Base class for tests of windows. Creates the interface with its layers, masks and shared parts.</summary>
public abstract class WindowFixture : GameFixture
{
    readonly string[] initialAssets;

    protected WindowFixture()
    {
        LoadGameTables();
        Interface.Build();
        Hand = new Hand(World);
        initialAssets = [.. Assets.Held];
    }

    protected static PopWindowManager Windows => PopWindowManager.Instance;

    protected Hand Hand { get; }

    /// <summary>Assets that were loaded after the interface was created, and not released.</summary>
    protected IEnumerable<string> LoadedAssets => Assets.Held.Except(initialAssets);

    /// <summary>Runs long enough for a window to open or close.</summary>
    protected void Settle() => World.Run(20);
}
