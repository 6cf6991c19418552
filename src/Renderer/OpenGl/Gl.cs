using System.Runtime.InteropServices;
using SkiaSharp;
using static Renderer.GlFunctions;

namespace Renderer;

/// <summary>
/// How new colours mix with existing ones. Premultiplied is for colours that are already multiplied by their alpha, as in textures.
/// </summary>
enum Blending { Premultiplied, Straight, Additive }

/// <summary>The parts of OpenGL 3.3 that the renderer needs. The context of a <see cref="NativeWindow"/> must be current.</summary>
static unsafe class Gl
{
    public const int Float = 0x1406, Byte = 0x1401;
    public const int Always = 0x0207, LessOrEqual = 0x0203;
    const int DepthTest = 0x0B71, CullFace = 0x0B44, Blend = 0x0BE2, ScissorTest = 0x0C11;
    const int Texture2D = 0x0DE1, Rgba = 0x1908, Rgba8 = 0x8058, DepthComponent = 0x1902, DepthComponent24 = 0x81A6, UnsignedInt = 0x1405, UnsignedShort = 0x1403;
    const int FramebufferTarget = 0x8D40, ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9, DrawFramebufferBinding = 0x8CA6;
    const int ColorAttachment = 0x8CE0, DepthAttachment = 0x8D00, FramebufferComplete = 0x8CD5;
    const int ColorBit = 0x4000, DepthBit = 0x0100;
    const int VertexTarget = 0x8892, IndexTarget = 0x8893, StaticDraw = 0x88E4, DynamicDraw = 0x88E8;
    const int Triangles = 4, RendererName = 0x1F01;

    /// <summary>Parts of the names of drivers that draw with the processor. The last two belong to macOS and Windows.</summary>
    static readonly string[] softwareDrivers = ["llvmpipe", "softpipe", "Apple Software Renderer", "Microsoft Basic Render Driver"];

    /// <summary>Whether there is no graphics card, so that the processor does all the drawing.</summary>
    public static bool IsSoftware => IsSoftwareDriver(CardName);

    public static bool IsSoftwareDriver(string name) => Array.Exists(softwareDrivers, name.Contains);

    public static string CardName => Marshal.PtrToStringUTF8(getString(RendererName)) ?? "";

    /// <summary>A texture slot that no shader reads. Loading a texture there does not replace one that the next draw call needs.</summary>
    const int SpareSlot = 15;

    public static void Finish() => finish();

    public static void EnableDepthTest() => enable(DepthTest);
    public static void DisableDepthTest() => disable(DepthTest);
    public static void EnableDepthMask() => depthMask(1);
    public static void DisableDepthMask() => depthMask(0);
    public static void SetDepthFunction(int passes) => depthFunc(passes);
    public static void EnableCulling() => enable(CullFace);
    public static void DisableCulling() => disable(CullFace);
    public static void CullFront() => cullFace(0x0404);
    public static void CullBack() => cullFace(0x0405);
    public static void EnableBlending() => enable(Blend);
    public static void DisableBlending() => disable(Blend);

    public static void SetBlending(Blending blending)
    {
        const int zero = 0, one = 1, alpha = 0x0302, rest = 0x0303;
        if (blending == Blending.Premultiplied) blendFuncSeparate(one, rest, one, rest);
        else if (blending == Blending.Straight) blendFuncSeparate(alpha, rest, one, rest);
        else blendFuncSeparate(alpha, one, zero, one);
    }

    public static void EnableScissor(int left, int bottom, int width, int height)
    {
        enable(ScissorTest);
        scissor(left, bottom, width, height);
    }

    public static void DisableScissor() => disable(ScissorTest);
    public static void SetViewport(int width, int height) => viewport(0, 0, width, height);

    public static void SetColorMask(bool hasColors, bool hasAlpha)
    {
        var (colors, alpha) = ((byte)(hasColors ? 1 : 0), (byte)(hasAlpha ? 1 : 0));
        colorMask(colors, colors, colors, alpha);
    }

    /// <summary>Clears the colours and the depth. The colour mask and the depth mask also apply to this.</summary>
    public static void Clear() => clear(ColorBit | DepthBit);

    public static void Clear(byte red, byte green, byte blue, byte alpha)
    {
        clearColor(red / 255f, green / 255f, blue / 255f, alpha / 255f);
        Clear();
    }

    public static uint LoadTexture(int width, int height) => LoadTexture(width, height, null);

    public static uint LoadTexture(int width, int height, void* pixels) => LoadTexture(width, height, pixels, Rgba8, Rgba, Byte);

    /// <summary>
    /// Creates a depth texture with 24 bits. If the number of bits were left to the driver, it could choose 16. The ground would then cover everything
    /// that lies flat on it, such as the paths of the town.
    /// </summary>
    public static uint LoadDepthTexture(int width, int height) => LoadTexture(width, height, null, DepthComponent24, DepthComponent, UnsignedInt);

    static uint LoadTexture(int width, int height, void* pixels, int held, int given, int type)
    {
        const int smaller = 0x2801, larger = 0x2800, linear = 0x2601, wrapX = 0x2802, wrapY = 0x2803, clamp = 0x812F;
        uint texture;
        genTextures(1, &texture);
        BindTexture(SpareSlot, texture);
        texImage2D(Texture2D, 0, held, width, height, 0, given, type, pixels);
        texParameteri(Texture2D, smaller, linear);
        texParameteri(Texture2D, larger, linear);
        texParameteri(Texture2D, wrapX, clamp);
        texParameteri(Texture2D, wrapY, clamp);
        return texture;
    }

    public static void UpdateTexture(uint texture, int left, int top, int width, int height, void* pixels)
    {
        BindTexture(SpareSlot, texture);
        texSubImage2D(Texture2D, 0, left, top, width, height, Rgba, Byte, pixels);
    }

    public static void ReadTexture(uint texture, void* pixels)
    {
        BindTexture(SpareSlot, texture);
        getTexImage(Texture2D, 0, Rgba, Byte, pixels);
    }

    public static void BindTexture(int slot, uint texture)
    {
        const int first = 0x84C0;
        activeTexture(first + slot);
        bindTexture(Texture2D, texture);
    }

    public static void DeleteTexture(uint texture) => deleteTextures(1, &texture);

    /// <summary>The framebuffer that is drawn into. 0 is the window.</summary>
    public static uint CurrentFramebuffer
    {
        get
        {
            int current;
            getIntegerv(DrawFramebufferBinding, &current);
            return (uint)current;
        }
    }

    /// <summary>Creates a framebuffer from textures and binds it.</summary>
    /// <param name="depth">The texture for the depth, or 0 for none.</param>
    public static uint MakeFramebuffer(uint colors, uint depth = 0)
    {
        uint framebuffer;
        genFramebuffers(1, &framebuffer);
        BindFramebuffer(framebuffer);
        framebufferTexture2D(FramebufferTarget, ColorAttachment, Texture2D, colors, 0);
        if (depth != 0) framebufferTexture2D(FramebufferTarget, DepthAttachment, Texture2D, depth, 0);
        return framebuffer;
    }

    public static void BindFramebuffer(uint framebuffer) => bindFramebuffer(FramebufferTarget, framebuffer);

    public static bool IsComplete(uint framebuffer)
    {
        BindFramebuffer(framebuffer);
        return checkFramebufferStatus(FramebufferTarget) == FramebufferComplete;
    }

    /// <summary>Copies a part of a framebuffer to another one. The target stays bound for drawing.</summary>
    /// <param name="withDepth">Only possible if both parts have the same size.</param>
    public static void CopyFramebuffer(uint from, SKRectI source, uint to, SKRectI target, bool withDepth = false)
    {
        const int nearest = 0x2600, linear = 0x2601;
        bindFramebuffer(ReadFramebuffer, from);
        bindFramebuffer(DrawFramebuffer, to);
        blitFramebuffer(source.Left, source.Top, source.Right, source.Bottom, target.Left, target.Top, target.Right, target.Bottom,
            withDepth ? ColorBit | DepthBit : ColorBit, source.Size == target.Size ? nearest : linear);
    }

    /// <summary>Reads the bound framebuffer, from the bottom row up.</summary>
    public static void ReadPixels(int width, int height, void* pixels) => readPixels(0, 0, width, height, Rgba, Byte, pixels);

    public static void DeleteFramebuffer(uint framebuffer) => deleteFramebuffers(1, &framebuffer);

    public static uint MakeVertexArray()
    {
        uint array;
        genVertexArrays(1, &array);
        return array;
    }

    public static void BindVertexArray(uint array) => bindVertexArray(array);
    public static void DeleteVertexArray(uint array) => deleteVertexArrays(1, &array);

    public static uint LoadVertices(void* data, int size, bool isDynamic) => LoadBuffer(VertexTarget, data, size, isDynamic);

    public static uint LoadIndices(void* data, int size, bool isDynamic) => LoadBuffer(IndexTarget, data, size, isDynamic);

    static uint LoadBuffer(int target, void* data, int size, bool isDynamic)
    {
        uint buffer;
        genBuffers(1, &buffer);
        bindBuffer(target, buffer);
        bufferData(target, size, data, isDynamic ? DynamicDraw : StaticDraw);
        return buffer;
    }

    public static void UpdateVertices(uint buffer, void* data, int size, int capacity) => UpdateBuffer(VertexTarget, buffer, data, size, capacity);
    public static void UpdateIndices(uint buffer, void* data, int size, int capacity) => UpdateBuffer(IndexTarget, buffer, data, size, capacity);

    /// <summary>
    /// Replaces the content of a dynamic buffer. The buffer first gets new memory. Otherwise, some drivers, such as those of macOS, would wait until
    /// the graphics card no longer needs the old content.
    /// </summary>
    /// <param name="capacity">The size of the whole buffer, in bytes.</param>
    static void UpdateBuffer(int target, uint buffer, void* data, int size, int capacity)
    {
        bindBuffer(target, buffer);
        bufferData(target, capacity, null, DynamicDraw);
        bufferSubData(target, 0, size, data);
    }

    public static void BindVertices(uint buffer) => bindBuffer(VertexTarget, buffer);
    public static void BindIndices(uint buffer) => bindBuffer(IndexTarget, buffer);
    public static void DeleteBuffer(uint buffer) => deleteBuffers(1, &buffer);

    /// <summary>Connects a shader input to a field in the bound vertex buffer. Bytes from 0 to 255 become values from 0 to 1.</summary>
    public static void SetAttribute(uint slot, int parts, int type, int stride, int offset)
    {
        vertexAttribPointer(slot, parts, type, (byte)(type == Byte ? 1 : 0), stride, offset);
        enableVertexAttribArray(slot);
    }

    /// <summary>Makes a shader input change with each instance instead of each vertex.</summary>
    public static void SetPerInstance(uint slot) => vertexAttribDivisor(slot, 1);

    public static void DrawTriangles(int vertices) => drawArrays(Triangles, 0, vertices);
    public static void DrawIndexed(int indices) => drawElements(Triangles, indices, UnsignedShort, 0);
    public static void DrawInstances(int indices, int instances) => drawElementsInstanced(Triangles, indices, UnsignedShort, 0, instances);
}
