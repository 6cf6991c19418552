using Client;

namespace Proto;

public sealed partial class model_configItem
{
    string? tileFace, halfPicture;

    /// <summary>The face without the medal around it, for tiles that have their own frame.</summary>
    public string TileFace => tileFace ??= head_icon.Length > 0 ? head_icon + "_tile" : "";

    /// <summary>The path of the portrait on the hero's card.</summary>
    public string HalfPicture => halfPicture ??= role_path.Length > 0 ? PathManager.Instance.getHeroHalfMat(role_path) : "";
}
