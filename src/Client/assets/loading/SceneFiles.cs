namespace Client;

public static class SceneFiles
{
    public const string Login = "Scenes/LoginScene";

    /// <summary>
    /// Adds the top-level nodes of a scene to the world. Nodes that still exist from an earlier visit to the scene are not replaced.
    /// </summary>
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
