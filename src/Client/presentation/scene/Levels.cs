namespace Client;

/// <summary>The levels: trees of nodes whose top nodes stand free in the world.</summary>
public static class Levels
{
    public const string Login = "Scenes/LoginScene";

    /// <summary>Makes the nodes of a level. Those that were kept from its last time stay as they are.</summary>
    public static void Open(string path)
    {
        var level = GameTemplates.Shared.Create(path);
        foreach (var top in level.Children.ToArray())
        {
            if (World.Current.Find(top.Name) is null) top.SetParent(null);
        }
        level.DestroyNow();
    }
}
