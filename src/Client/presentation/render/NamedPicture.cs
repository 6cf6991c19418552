namespace Client;

/// <summary>Shows the image with the given name in the node's texture widget. The user interface's theme draws the image.</summary>
public sealed class NamedPicture : WoxComponent
{
    [Authored] public string Picture = "";

    protected override void onCreated()
    {
        if (Node.Get<UITexture>() is { } texture) Show(texture, Picture);
    }

    public static void Show(UITexture texture, string name) => texture.Source = new Picture(name, texture.Width, texture.Height);
}
