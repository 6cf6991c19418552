namespace Client;

/// <summary>The images of the loading screen. While one is shown, the next one is already loading.</summary>
sealed class LoadingBackgrounds(Node shown, Node next)
{
    SelfLoadTexTure current = shown.GetOrAdd<SelfLoadTexTure>();
    SelfLoadTexTure waiting = next.GetOrAdd<SelfLoadTexTure>();

    static string[] Names => PlatformManager.Instance.CurPlatform?.ChannelType == PlatformChannelType.Brindle ? StringDefine.LOADING_TEX_BRINDLE : StringDefine.LOADING_TEX;

    public void Show()
    {
        if (waiting.IsLoaded) (current, waiting) = (waiting, current);
        // Activates both nodes for a moment. A node that was never active would not release its image when it is destroyed.
        current.Node.Active = waiting.Node.Active = true;
        waiting.Node.Active = false;
        Prepare();
    }

    /// <summary>Loads a random image for the next loading screen.</summary>
    public void Prepare()
    {
        var path = PathManager.Instance.getCodeLoadTexturePath("loading", Names[GameUtils.getRandom(Names.Length - 1)]);
        if (waiting.LoadedPath != path && ResourceManager.Instance.checkBundleExistByResName(path)) waiting.LoadTeatureMat(path, null);
    }

    public void Hide() => current.Node.Active = waiting.Node.Active = false;
}
