namespace Engine;

/// <summary>
/// Renders images immediately, between frames, such as frozen backgrounds behind windows and scene transitions. A service of the world. Without a
/// window it does nothing, and targets stay empty.
/// </summary>
public class Graphics
{
    /// <summary>
    /// Renders a camera's view into its target. If the camera sees the layer UI, the interface is shown, too. If the camera only clears the depth, it
    /// draws over the target's content.
    /// </summary>
    public virtual void Render(Camera camera) { }

    /// <summary>
    /// Draws a <see cref="Picture"/> or <see cref="RenderTarget"/> into a target of any size, optionally through a material: "Wox/ui/Blur" (pass 1
    /// blurs vertically, pass 2 horizontally, by "_Parameter" pixels) or "Wox/Unlit/Transparent GrayColored".
    /// </summary>
    public virtual void Copy(object from, RenderTarget to, Material? through = null, int pass = 0) { }

    /// <summary>Frees the memory of a target that is no longer displayed, without waiting for the next clean-up.</summary>
    public virtual void Drop(RenderTarget target) { }

    /// <summary>Frees the memory that the previous scene needed. Takes longer than a frame, so call it behind a loading screen.</summary>
    public virtual void ClearUp() { }

    public virtual bool HasWindow => false;

    /// <summary>Decodes a PNG, JPEG or WebP file. Returns null if it is not an image or too large.</summary>
    public virtual Picture? Decode(string name, byte[] file) => null;
}
