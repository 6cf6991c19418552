namespace Proto;

public sealed partial class model_configItem
{
    string? tileFace;

    /// <summary>The path of the client's picture of the upper body. Stored here, since lists of heroes need it in every frame while they scroll.</summary>
    internal string? HalfPicturePath;

    /// <summary>The name of the sprite that shows the hero's face without the medal around it, for tiles that have their own frame.</summary>
    public string TileFace => tileFace ??= head_icon.Length > 0 ? head_icon + "_tile" : "";
}
