namespace Engine;

/// <summary>
/// Renders images immediately instead of in the next frame, for example the frozen background behind a dialog. Available as a service of the world.
/// This base class does nothing. It is used if the game runs without a window on the screen.
/// </summary>
public class Graphics
{
    /// <summary>
    /// Renders a camera's view into its target. If the camera sees the layer UI, the interface is shown, too. If the camera only clears the depth, it
    /// draws over the target's content.
    /// </summary>
    public virtual void Render(Camera camera) { }

    /// <summary>
    /// Draws a <see cref="Picture"/> or <see cref="RenderTarget"/> into a target of any size. A material can change the image: "Wox/Unlit/Transparent
    /// GrayColored" draws it in greys, and "Wox/ui/Blur" blurs it by "_Parameter" pixels, vertically in pass 1 and horizontally in pass 2.
    /// </summary>
    public virtual void Copy(object from, RenderTarget to, Material? through = null, int pass = 0) { }

    /// <summary>Frees the memory of a target that is no longer displayed, without waiting for the next clean-up.</summary>
    public virtual void Drop(RenderTarget target) { }

    /// <summary>Frees the memory that the previous scene needed. Takes longer than a frame, so call it behind a loading screen.</summary>
    public virtual void CleanUp() { }

    public virtual bool HasWindow => false;

    /// <summary>Decodes a PNG, JPEG or WebP file. Returns null if it is not an image or too large.</summary>
    public virtual Picture? Decode(string name, byte[] file) => null;
}
