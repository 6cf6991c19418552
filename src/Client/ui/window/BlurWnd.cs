namespace Client;

/// <summary>Shows a blurred image of the screen behind a window. The image is captured when the window opens.</summary>
[Template("Loading/Blur")]
public sealed partial class BlurWnd : WoxComponent
{
    [Node("blurTexture")] UITexture m_texture;

    /// <param name="texture">The image. The caller remains responsible for releasing it.</param>
    public void setBlurTexture(RenderTarget texture)
    {
        m_texture.Source = texture;
        m_texture.SetSize(UIScreen.Instance.getScreenW(), UIScreen.Instance.getScreenH());
        m_texture.Node.Active = true;
    }

    public void closeBlur() => m_texture.Node.Active = false;
}
