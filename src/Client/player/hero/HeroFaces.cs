using Client;

namespace Proto;

public sealed partial class model_configItem
{
    string? tileFace, halfPicture;

    /// <summary>The head without the medal around it, for tiles that bring a frame of their own.</summary>
    public string TileFace => tileFace ??= head_icon.Length > 0 ? head_icon + "_tile" : "";

    /// <summary>The path of the picture for cards.</summary>
    public string HalfPicture => halfPicture ??= role_path.Length > 0 ? PathManager.Instance.getHeroHalfMat(role_path) : "";
}
