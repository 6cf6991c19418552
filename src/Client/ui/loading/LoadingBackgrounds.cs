namespace Client;

/// <summary>The pictures of the loading screen. One is shown while the next one is loaded already.</summary>
sealed class LoadingBackgrounds(Node shown, Node next)
{
    SelfLoadTexTure current = shown.GetOrAdd<SelfLoadTexTure>();
    SelfLoadTexTure waiting = next.GetOrAdd<SelfLoadTexTure>();

    static string[] Names => PlatformManager.Instance.CurPlatform?.ChannelType == PlatformChannelType.Brindle ? StringDefine.LOADING_TEX_BRINDLE : StringDefine.LOADING_TEX;

    public void Show()
    {
        if (waiting.IsLoaded) (current, waiting) = (waiting, current);
        // A node that was never on would not give back its picture when it goes.
        current.Node.Active = waiting.Node.Active = true;
        waiting.Node.Active = false;
        Prepare();
    }

    /// <summary>Loads the picture that comes next time.</summary>
    public void Prepare()
    {
        var path = PathManager.Instance.getCodeLoadTexturePath("loading", Names[GameUtils.getRandom(Names.Length - 1)]);
        if (waiting.LoadedPath != path && ResourceManager.Instance.checkBundleExistByResName(path)) waiting.LoadTeatureMat(path, null);
    }

    public void Hide() => current.Node.Active = waiting.Node.Active = false;
}
