namespace Client;

/// <summary>The images of the loading screen. While one is shown, the next one is already loading.</summary>
sealed class LoadingBackgrounds(Node shown, Node next)
{
    SelfLoadTexTure current = shown.GetOrAdd<SelfLoadTexTure>();
    SelfLoadTexTure nextTexture = next.GetOrAdd<SelfLoadTexTure>();

    static string[] ImageNames =>
        PlatformManager.Instance.CurPlatform?.ChannelType == PlatformChannelType.Brindle ? StringDefine.LOADING_TEX_BRINDLE : StringDefine.LOADING_TEX;

    public void Show()
    {
        if (nextTexture.IsLoaded) (current, nextTexture) = (nextTexture, current);
        // Activates both nodes for a moment. A node that was never active would not release its image when it is destroyed.
        current.Node.Active = nextTexture.Node.Active = true;
        nextTexture.Node.Active = false;
        Prepare();
    }

    /// <summary>Loads a random image for the next loading screen.</summary>
    public void Prepare()
    {
        var path = PathManager.Instance.getCodeLoadTexturePath("loading", ImageNames[GameUtils.getRandom(ImageNames.Length - 1)]);
        if (nextTexture.LoadedPath != path && ResourceManager.Instance.checkBundleExistByResName(path)) nextTexture.LoadTeatureMat(path, null);
    }

    public void Hide() => current.Node.Active = nextTexture.Node.Active = false;
}
