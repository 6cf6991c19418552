namespace Client;

/// <summary>Shows a blurred image of what was behind a window when it opened.</summary>
[Template("Loading/Blur")]
public sealed partial class BlurWnd : WoxComponent
{
    [Node("blurTexture")] UITexture m_texture;

    /// <param name="texture">Still owned by the code that captured it.</param>
    public void setBlurTexture(RenderTarget texture)
    {
        m_texture.Source = texture;
        m_texture.SetSize(UIScreen.Instance.getScreenW(), UIScreen.Instance.getScreenH());
        m_texture.Node.Active = true;
    }

    public void closeBlur() => m_texture.Node.Active = false;
}
