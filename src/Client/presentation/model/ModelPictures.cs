using Client;

namespace Proto;

public sealed partial class model_configItem
{
    string? tileFace, halfPicture;

    /// <summary>The name of the sprite that shows the hero's face without the medal around it, for tiles that have their own frame.</summary>
    public string TileFace => tileFace ??= head_icon.Length > 0 ? head_icon + "_tile" : "";

    public string HalfPicture => halfPicture ??= role_path.Length > 0 ? PathManager.Instance.getHeroHalfMat(role_path) : "";
}
