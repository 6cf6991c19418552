using System.Numerics;
using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>What a shader reads of a material.</summary>
[StructLayout(LayoutKind.Sequential)]
record struct MaterialLook
{
    public Vector4 Tint;
    /// <summary>A colour laid over the whole body; strength in w.</summary>
    public Vector4 Flash;
    /// <summary>How much of it is left, the alpha below which pixels are left out, whether the tint replaces the colours, and whether there is a picture.</summary>
    public Vector4 Fade;

    public static readonly MaterialLook Plain = new() { Tint = Vector4.One, Fade = Vector4.UnitX };
}
