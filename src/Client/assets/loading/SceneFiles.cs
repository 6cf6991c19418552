namespace Client;

/// <summary>The levels: trees whose top nodes stand free in the world.</summary>
public static class SceneFiles
{
    public const string Login = "Scenes/LoginScene";

    /// <summary>Adds the nodes of a level. Those that an earlier visit kept stay as they are.</summary>
    public static void Open(string path)
    {
        var level = GameTemplates.Shared.Create(path, active: false);
        foreach (var top in level.Children.ToArray())
        {
            if (World.Current.Find(top.Name) is null) top.SetParent(null);
        }
        level.DestroyNow();
    }
}
