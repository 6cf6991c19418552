using System.Runtime.InteropServices;

namespace Renderer;

[StructLayout(LayoutKind.Sequential)]
record struct MaterialLook
{
    public Vector4 Tint;
    /// <summary>A colour that is mixed into the whole body. Its strength is in w.</summary>
    public Vector4 Flash;
    /// <summary>
    /// x: the opacity, from 0 to 1. y: the alpha below which pixels are left out. z: whether the tint replaces the colours. w: whether there is a
    /// texture.
    /// </summary>
    public Vector4 Fade;

    public static readonly MaterialLook Plain = new() { Tint = Vector4.One, Fade = Vector4.UnitX };
}
