namespace Client;

/// <summary>Shows an image by its name in the node's texture. The user interface's theme draws the image.</summary>
public sealed class NamedPicture : WoxComponent
{
    [Authored] public string Picture = "";

    protected override void onCreated()
    {
        if (Node.Get<UITexture>() is { } texture) Show(texture, Picture);
    }

    public static void Show(UITexture texture, string name) => texture.Source = new Picture(name, texture.Width, texture.Height);
}
