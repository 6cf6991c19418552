namespace Engine;

/// <summary>
/// Pictures made at once, between frames: stills behind windows, transfer screens. A service of the world; without a
/// window it does nothing and targets stay empty.
/// </summary>
public class Graphics
{
    /// <summary>
    /// Draws what a camera sees into its target. A camera that sees the layer UI shows the interface too, and one that
    /// clears only the depth draws over what the target holds.
    /// </summary>
    public virtual void Render(Camera camera) { }

    /// <summary>
    /// Draws a <see cref="Picture"/> or <see cref="RenderTarget"/> into a target of any size, through a material such as
    /// "Wox/ui/Blur" (pass 1 blurs up and down, pass 2 left and right, by "_Parameter" pixels) or
    /// "Wox/Unlit/Transparent GrayColored".
    /// </summary>
    public virtual void Copy(object from, RenderTarget to, Material? through = null, int pass = 0) { }

    /// <summary>Nobody shows the target any more: its picture goes now, and not when the memory is next cleared up.</summary>
    public virtual void Drop(RenderTarget target) { }

    /// <summary>Gives back what the last place has needed. It takes longer than a frame may, so a loading screen stands before it.</summary>
    public virtual void ClearUp() { }

    /// <summary>There is a window.</summary>
    public virtual bool IsSeen => false;

    /// <summary>Reads the bytes of a PNG, JPEG or WebP file; none when they are no picture of a sensible size.</summary>
    public virtual Picture? Decode(string name, byte[] file) => null;
}
