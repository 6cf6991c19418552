namespace Client;

/// <summary>Shows a named image, drawn by the theme, in the node's texture.</summary>
public sealed class NamedPicture : WoxComponent
{
    [Authored] public string Picture = "";

    protected override void onCreated()
    {
        if (Node.Get<UITexture>() is { } texture) Show(texture, Picture);
    }

    public static void Show(UITexture texture, string name) => texture.Source = new Picture(name, texture.Width, texture.Height);
}
